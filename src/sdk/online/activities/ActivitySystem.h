#pragma once

#include <functional>
#include <string>
#include <vector>

#include "base/EnumNames.h"
#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "sdk/online/activities/ActivityBase.h"

namespace tansy {

/// The kinds of timed activities.
enum class ActivityType { None, SignIn, CrossPromotion, TaskPass, Jigsaw, CycleGift, CycleGift2 };
ENUM_NAMES(ActivityType, None, SignIn, CrossPromotion, TaskPass, Jigsaw, CycleGift, CycleGift2)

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

/// Brings up the timed activities of the SDK once the server's time is known. Nobody can sign in
/// yet, so the cloud mirrors nothing of them.
class ActivitySystem {
 public:
  static ActivitySystem& Instance() { return *instance_; }

  ActivityModuleState InitState = ActivityModuleState::None;
  OrderedMap<ActivityType, ActivityConfigKey> ConfigKey_ByType;

  using Callback = std::function<void()>;
  /// Calls back when the activities are up. Without the server's time it tries once more after a
  /// while, and then fails.
  void InitSystemAsync(const ActivitySystemConfig& config, Callback success, Callback failure);
  /// Brings up every configured activity, or only those whose time is over.
  void RefreshActivity(bool isInit);
  void UploadLocalDataToCloudAsync(const Callback& success = nullptr, const Callback& failure = nullptr);

 private:
  static inline RunState<ActivitySystem> instance_;
};

}  // namespace tansy
