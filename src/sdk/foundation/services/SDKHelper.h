#pragma once

#include <functional>
#include <string>

#include "base/Delegate.h"
#include "base/RunState.h"
#include "engine/core/Component.h"

namespace tansy::Osprey {

/// Reports how long was played, and asks the support service again and again
/// whether an answer to the player's messages waits.
class SDKHelper : public Component {
 public:
  /// Whether the service answered, whether a reply waits, and its text.
  using ReplyCallback = std::function<void(bool success, bool hasnew, const std::string& content)>;

  static Ref<SDKHelper> Instance();

  /// The whole seconds since the last report; at most every five seconds.
  void TrackEngagementTime();
  static inline RunState<Multicast<int>> OnEngagementTime;

  /// Begins to ask for replies; an earlier round of asking ends. All three texts are needed.
  static void HelpEngagement(const std::string& projectId, const std::string& uid,
                             const std::string& userInfoJson, ReplyCallback callBack);
  /// The support service's full address. While it is empty, every question fails at once.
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
  RoutineHandle asking_;
  int checkTimes = 0;
  int noSolutionTimes = 0;

  static inline RunState<Ref<SDKHelper>> _instance;
};

}  // namespace tansy::Osprey
