#include "sdk/foundation/core/EventManager.h"

#include "engine/core/Engine.h"

namespace tansy::Osprey::EventManager {

void EventManager::Call(const std::string& eventName, const std::function<void()>& raise) {
  try {
    raise();
  } catch (...) {
    Engine::ReportError("[EventManager.ExecuteEvent] " + eventName);
  }
}

}  // namespace tansy::Osprey::EventManager
