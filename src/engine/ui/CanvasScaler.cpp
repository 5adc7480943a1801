#include "engine/ui/CanvasScaler.h"

#include "engine/core/SceneObject.h"

namespace tansy {

COMPONENT(CanvasScaler)

}  // namespace tansy
