#include "sdk/online/activities/ActivitySystem.h"

#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

using Osprey::Timer::TimerSystem;

void ActivitySystem::InitSystemAsync(const ActivitySystemConfig& config, Callback success, Callback failure) {
  configured_ = config.Configs();
  const auto call = [](Callback callback) {
    return [callback] {
      if (callback) callback();
    };
  };
  TimerSystem::TryExcuteWithServerUtc(call(std::move(success)), call(std::move(failure)));
}

void ActivitySystem::UploadLocalDataToCloudAsync(const Callback& /*success*/, const Callback& failure) {
  if (failure) failure();
}

}  // namespace tansy
