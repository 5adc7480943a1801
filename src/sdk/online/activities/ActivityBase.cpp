#include "sdk/online/activities/ActivityBase.h"

#include "sdk/online/activities/ActivitySystem.h"

namespace tansy {

ActivityModuleState ActivityBase::InitState() const {
  const ActivityModuleState system = ActivitySystem::Instance().InitState;
  return system == ActivityModuleState::Success ? _initState : system;
}

void ActivityBase::SetInitState(ActivityModuleState state) {
  _initState = state;
  OnActivityStateChanged.RaiseGuarded("An activity's new state");
}

void ActivityBase::BeginAnew() {
  SetInitState(ActivityModuleState::NeedRefresh);
  ActivitySystem::Instance().RefreshActivity(false);
}

}  // namespace tansy
