/*
 * Holds the one table behind all conversions between directions and vectors: a direction is an
 * index into it, and a vector is found by searching it.
 */
#include "toolkit/utils/DirectionUtil.h"

namespace tansy {

const Vec2 DirectionUtil::v2None(0, 0);
const Vec2 DirectionUtil::v2LeftUp(-1, 1);
const Vec2 DirectionUtil::v2RightUp(1, 1);
const Vec2 DirectionUtil::v2LeftDown(-1, -1);
const Vec2 DirectionUtil::v2RightDown(1, -1);

const std::array<Vec2, 9>& DirectionUtil::Vectors() {
  // The order must match the Direction enumeration, whose values are the indices: LeftUp is 5, and
  // entry 5 is (-1, 1).
  static const std::array<Vec2, 9> vectors{Vec2(0, 0),  Vec2(0, 1), Vec2(0, -1),  Vec2(-1, 0), Vec2(1, 0),
                                           Vec2(-1, 1), Vec2(1, 1), Vec2(-1, -1), Vec2(1, -1)};
  return vectors;
}

Direction DirectionUtil::v2ToDir(Vec2 v) {
  for (int dir = 1; dir <= 8; ++dir)
    if (Near(Vectors()[static_cast<size_t>(dir)], v)) return static_cast<Direction>(dir);
  return Direction::None;
}

}  // namespace tansy
