#pragma once

#include <string>
#include <vector>

#include "base/Members.h"
#include "base/RunState.h"
#include "engine/routines/Routine.h"

namespace tansy {

/// Shows the player the other games of the house, when the phone's services say so. Asks a service
/// of the makers which ones, and fetches their pictures beforehand.
class CrossPromotionADCore {
 public:
  struct CrossPromotionADInfo {
    /// An address on the web.
    std::string image;
    std::string package_name;
    MEMBERS(CrossPromotionADInfo, image, package_name)
  };
  virtual ~CrossPromotionADCore() = default;

  /// Where the service is; there is nothing to show without one.
  static inline std::string ServiceAddress;

  /// Once, at the start of the game.
  void InitSystem();
  /// Every picture is there.
  bool initSuccess = false;
  std::vector<CrossPromotionADInfo> CrossPromotionADInfos;
  /// Whoever showed them says so, once, however that ended.
  void ShowFinish();

 protected:
  /// The game's own.
  virtual std::string PackageName() const;
  virtual void ShowAD() = 0;

 private:
  Routine RequestFromURL(std::string packageName);
  void ParseConfig(const std::string& text);
  void OnPictureReady();

  bool hasAddListener_ = false;
  /// How many pictures are still to come.
  size_t pending_ = 0;
};

/// A game derives one class from it, which knows how to show them.
template <class T>
class CrossPromotionADBase : public CrossPromotionADCore {
 public:
  static T& Instance() { return *instance_; }

 private:
  static inline RunState<T> instance_;
};

}  // namespace tansy
