#pragma once

#include <functional>
#include <string>
#include <vector>

#include "base/Members.h"
#include "base/RunState.h"
#include "engine/routines/Routine.h"

namespace tansy {

/// Shows the publisher's other games to the player when the phone's service SDK asks for it. Requests the
/// list of games from a web service, and downloads their pictures in advance.
class CrossPromotionADCore {
 public:
  struct CrossPromotionADInfo {
    /// The URL of the picture that advertises the game.
    std::string image;
    std::string package_name;
    MEMBERS(CrossPromotionADInfo, image, package_name)
  };
  virtual ~CrossPromotionADCore() = default;

  /// The URL of the web service. If it is empty, no games are shown.
  static inline std::string ServiceAddress;

  /// Requests the list of games. Called at the game's start.
  void InitSystem();
  /// Whether the pictures of all games have been downloaded.
  bool initSuccess = false;
  std::vector<CrossPromotionADInfo> CrossPromotionADInfos;
  /// Tells the SDK that the games are no longer shown. Call this when the panel that `ShowAD` has opened is
  /// closed.
  void ShowFinish();

 protected:
  /// Returns the package name of the running game.
  virtual std::string PackageName() const;
  virtual void ShowAD() = 0;

 private:
  using Callback = std::function<void(const std::string& text)>;
  /// Requests the list of games for the game `packageName`. Calls `done` with the response, unless the
  /// request fails.
  static void RequestConfigAsync(const std::string& packageName, Callback done);
  static Routine RequestFromURL(std::string packageName, Callback done);
  void ParseConfig(const std::string& text);
  void OnPictureReady();

  bool hasAddListener_ = false;
  /// The number of pictures that have not been downloaded yet.
  size_t pending_ = 0;
};

/// Base class with a single instance. A game derives its own class `T` from it, which implements `ShowAD`.
template <class T>
class CrossPromotionADBase : public CrossPromotionADCore {
 public:
  static T& Instance() { return *instance_; }

 private:
  static inline RunState<T> instance_;
};

}  // namespace tansy
