#pragma once

#include <cstdint>
#include <string>

#include "engine/core/SceneObject.h"

namespace tansy {

class Rect;

/// Shows an object of the town in a panel, with one of its looks and as large as `place` allows. Replaces
/// what `place` showed before. Returns false if the town has no such object or look.
bool ShowSmallLook(const Ref<Rect>& place, const std::string& objectId, int32_t index);

}  // namespace tansy
