/*
 * Only registers the scaler and its five settings, without acting on them.
 */
#include "engine/ui/CanvasScaler.h"

#include "engine/core/SceneObject.h"

namespace tansy {

COMPONENT(CanvasScaler)
MEMBERS_OF(CanvasScaler, scaleMode, screenMatchMode, referenceResolution, referencePixelsPerUnit,
           matchWidthOrHeight)

}  // namespace tansy
