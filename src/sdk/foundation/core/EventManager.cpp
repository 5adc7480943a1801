#include "sdk/foundation/core/EventManager.h"

#include "engine/core/Engine.h"

namespace tansy::Osprey::EventManager {

void EventManager::ReportError(const std::string& eventName) {
  Engine::ReportError("[EventManager.ExecuteEvent] " + eventName);
}

}  // namespace tansy::Osprey::EventManager
