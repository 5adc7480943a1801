#pragma once

#include <functional>
#include <string>

#include "base/Delegate.h"
#include "base/RunState.h"
#include "engine/core/Component.h"

namespace tansy::Osprey {

/// Reports to the service SDK how long the player has played. Also regularly asks the support service whether
/// it has replied to the player's messages.
class SDKHelper : public Component {
 public:
  /// Called with each response of the support service. Arguments: whether the request succeeded, whether the
  /// service has replied to the player, and the text of that reply.
  using ReplyCallback = std::function<void(bool success, bool hasnew, const std::string& content)>;

  static Ref<SDKHelper> Instance();

  /// Reports to the service SDK how many whole seconds the player has played since the last report. Does
  /// nothing if that is less than five seconds.
  void TrackEngagementTime();
  static inline RunState<Multicast<int>> OnEngagementTime;

  /// Starts to ask the support service regularly whether it has replied to the player. A later call replaces
  /// the previous one. Does nothing if `projectId`, `uid` or `userInfoJson` is empty.
  static void HelpEngagement(const std::string& projectId, const std::string& uid,
                             const std::string& userInfoJson, ReplyCallback callBack);
  /// The URL of the support service. If it is empty, every request fails immediately.
  static inline RunState<std::string> ServiceAddress;

  void OnCreate() override;
  void OnAppPause(bool paused) override;

 private:
  struct Answer {
    bool success = false;
    bool hasNewMsg = false;
    std::string msgContent;
  };
  static Answer ReadAnswer(const std::string& text);
  Routine AskForReplies(std::string projectId, std::string uid, ReplyCallback callBack);
  int GetSACheckInterval(int current);

  double lastSavePlayGameTime = 0;
  RoutineHandle askRoutine_;
  int checkTimes = 0;
  int noSolutionTimes = 0;

  static inline RunState<Ref<SDKHelper>> _instance;
};

}  // namespace tansy::Osprey
