#include "sdk/online/activities/ActivitySystem.h"

#include "base/Guard.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/foundation/services/RemoteConfigSystem.h"
#include "sdk/online/activities/crosspromotion/Activity_CrossPromotion.h"
#include "sdk/online/activities/cyclegift2/Activity_CycleGift2.h"

namespace tansy {

using Osprey::RemoteConfig::RemoteConfigSystem;
using Osprey::Timer::TimerSystem;

namespace {

constexpr float SecondsToNextTry = 30;

struct Kind {
  ActivityType type;
  ActivityBase& (*activity)();
};
/// In the order in which they come up.
constexpr Kind Kinds[] = {
    {ActivityType::CrossPromotion, []() -> ActivityBase& { return Activity_CrossPromotion::Instance(); }},
    {ActivityType::CycleGift2, []() -> ActivityBase& { return Activity_CycleGift2::Instance(); }},
};

}  // namespace

void ActivitySystem::InitSystemAsync(const ActivitySystemConfig& config, Callback success, Callback failure) {
  ConfigKey_ByType.Clear();
  for (const ActivityConfigKey& key : config.Configs()) ConfigKey_ByType.Set(key.activityType, key);
  TimerSystem::Instance()->InitSystem();
  const Callback ready = [this, success = std::move(success)] {
    // First, or no activity would set the timer for its end.
    InitState = ActivityModuleState::Success;
    RefreshActivity(true);
    if (success) success();
  };
  TimerSystem::TryExcuteWithServerUtc(ready, [ready, failure = std::move(failure)] {
    TimerSystem::Instance()->AddTimer(
        SecondsToNextTry, [ready, failure] { TimerSystem::TryExcuteWithServerUtc(ready, failure); });
  });
}

void ActivitySystem::RefreshActivity(bool isInit) {
  for (const Kind& kind : Kinds) {
    const ActivityConfigKey* key = ConfigKey_ByType.Find(kind.type);
    if (!key || (!isInit && kind.activity().InitState() != ActivityModuleState::NeedRefresh)) continue;
    RunGuarded("The activity " + EnumText(kind.type), [&] {
      kind.activity().InitActivity(RemoteConfigSystem::GetRemoteConfig_String(key->remoteConfigKey));
    });
  }
}

void ActivitySystem::UploadLocalDataToCloudAsync(const Callback& /*success*/, const Callback& failure) {
  if (failure) failure();
}

}  // namespace tansy
