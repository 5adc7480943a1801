#pragma once

#include <string>
#include <vector>

#include "base/Members.h"
#include "base/RunState.h"
#include "engine/routines/Routine.h"

namespace tansy {

/// Shows the player the publisher's other games, when the phone's services ask for it. Gets their list from a
/// web service and downloads their pictures in advance.
class CrossPromotionADCore {
 public:
  struct CrossPromotionADInfo {
    /// An address on the web.
    std::string image;
    std::string package_name;
    MEMBERS(CrossPromotionADInfo, image, package_name)
  };
  virtual ~CrossPromotionADCore() = default;

  /// The address of the web service. If it is empty, there are no games to show.
  static inline std::string ServiceAddress;

  /// Called at the game's start.
  void InitSystem();
  /// Whether all pictures were downloaded.
  bool initSuccess = false;
  std::vector<CrossPromotionADInfo> CrossPromotionADInfos;
  /// Must be called once after the games were shown, even if that failed.
  void ShowFinish();

 protected:
  /// Returns the package name of the running game.
  virtual std::string PackageName() const;
  virtual void ShowAD() = 0;

 private:
  Routine RequestFromURL(std::string packageName);
  void ParseConfig(const std::string& text);
  void OnPictureReady();

  bool hasAddListener_ = false;
  /// The number of pictures that are still missing.
  size_t pending_ = 0;
};

/// The base of the class that shows the other games.
template <class T>
class CrossPromotionADBase : public CrossPromotionADCore {
 public:
  static T& Instance() { return *instance_; }

 private:
  static inline RunState<T> instance_;
};

}  // namespace tansy
