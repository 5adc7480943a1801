#include "engine/core/Camera.h"

namespace tansy {
Ref<Camera> Camera::Interface() { return {}; }
Vec3 Camera::WorldToScreen(Vec3 point) const { return point; }
}  // namespace tansy
