#pragma once

#include <functional>
#include <string>
#include <vector>

#include "base/EnumNames.h"
#include "base/RunState.h"

namespace tansy {

/// The kinds of timed activities.
enum class ActivityType { None, SignIn, CrossPromotion, TaskPass, Jigsaw, CycleGift, CycleGift2 };
ENUM_NAMES(ActivityType, None, SignIn, CrossPromotion, TaskPass, Jigsaw, CycleGift, CycleGift2)

/// How far an activity has come up. Only with `Success` does it run.
enum class ActivityModuleState { None, Success, Error, Closed, NeedRefresh, Initializing };
ENUM_NAMES(ActivityModuleState, None, Success, Error, Closed, NeedRefresh, Initializing)

/// Where an activity is configured, and where the cloud keeps what the player did in it.
struct ActivityConfigKey {
  ActivityType activityType = ActivityType::None;
  std::string remoteConfigKey;
  std::string cloudDataCollection;
  std::string cloudDataKey;
};

/// Which activities a game runs.
class ActivitySystemConfig {
 public:
  virtual ~ActivitySystemConfig() = default;
  virtual std::vector<ActivityConfigKey> Configs() const { return {}; }
};

/// The timed activities of the SDK.
class ActivitySystem {
 public:
  static ActivitySystem& Instance() { return *instance_; }

  using Callback = std::function<void()>;
  /// Calls back once the activities know the server's time.
  void InitSystemAsync(const ActivitySystemConfig& config, Callback success, Callback failure);
  void UploadLocalDataToCloudAsync(const Callback& success = nullptr, const Callback& failure = nullptr);

 private:
  std::vector<ActivityConfigKey> configured_;

  static inline RunState<ActivitySystem> instance_;
};

}  // namespace tansy
