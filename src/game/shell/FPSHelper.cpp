/*
 * Forwards the end of a recording to event handlers, passing the recording's name.
 */
#include "game/shell/FPSHelper.h"

#include "sdk/foundation/core/EventManager.h"

namespace tansy {

COMPONENT(FPSHelper)

void FPSHelper::OnRecordFinished(const std::string& eventType) {
  Osprey::EventManager::EventManager::ExecuteEvent(EVENT_RECORD_FINISH, eventType);
}

}  // namespace tansy
