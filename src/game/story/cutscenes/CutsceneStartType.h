#pragma once

#include <cstdint>

#include "base/EnumNames.h"

namespace tansy {

/// The reason why a cut scene plays, as flags. A cut scene whose flags are all contained in `Block` is called
/// a blocking cut scene: while it plays, everything on the map is paused except its own actors.
enum class CutsceneStartType : int32_t {
  None = 0,
  Task = 1,
  Event = 2,
  Tutor = 4,
  Block = Task | Event | Tutor,
  Point = 8,
  Feedback = 16,
  MapNext = 256,
  OtherNoBlock = 65536,
};
ENUM_NAMES(CutsceneStartType, None, Task, Event, Tutor, Block, Point, Feedback, MapNext, OtherNoBlock)

/// Whether `other` contains all flags of `type`.
constexpr bool IsWithin(CutsceneStartType type, CutsceneStartType other) {
  return (static_cast<int32_t>(type) & static_cast<int32_t>(other)) == static_cast<int32_t>(type);
}

}  // namespace tansy
