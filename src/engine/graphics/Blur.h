#pragma once

#include <memory>

#include "engine/graphics/PaintFrame.h"
#include "engine/graphics/Texture.h"

namespace tansy {

/// Paints a frame small and softly, as if it lay behind frosted glass: `spread` pixels is
/// how far its colours run, seen at the frame's own size. About 320 rows are enough for
/// what has no edges any more.
std::shared_ptr<Texture> PaintBlurred(const PaintFrame& frame, float spread);

}  // namespace tansy
