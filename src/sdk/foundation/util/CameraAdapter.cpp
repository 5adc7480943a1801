/*
 * Hands the fitted camera to the event manager, so listeners need only the event's name.
 */
#include "sdk/foundation/util/CameraAdapter.h"

#include "sdk/foundation/core/EventManager.h"

namespace tansy {

COMPONENT(CameraAdapter)

void CameraAdapter::OnFitted(Ref<Camera> camera) {
  Osprey::EventManager::EventManager::ExecuteEvent(CAMERA_ADAPTOR_SIZE_CHANGED, camera);
}

}  // namespace tansy
