#pragma once

#include <cstdint>
#include <string>

#include "engine/core/SceneObject.h"

namespace tansy {

class Rect;

/// Shows a look of something in town within a panel, as large as the place allows, instead of what the place
/// held before. Returns false if the town has no such object or look.
bool ShowSmallLook(const Ref<Rect>& place, const std::string& objectId, int32_t index);

}  // namespace tansy
