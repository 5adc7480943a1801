#pragma once

#include <array>

#include "base/EnumNames.h"
#include "base/Vectors.h"

namespace tansy {

enum class Direction { None, Up, Down, Left, Right, LeftUp, RightUp, LeftDown, RightDown };
ENUM_NAMES(Direction, None, Up, Down, Left, Right, LeftUp, RightUp, LeftDown, RightDown)

/// Converts directions to vectors or numbers, and back. The eight directions lead from a cell to its
/// neighbours. The vector of a diagonal direction is longer than 1. Unused by this game.
class DirectionUtil {
 public:
  static const Vec2 v2None, v2LeftUp, v2RightUp, v2LeftDown, v2RightDown;

  static Vec2 dirToV2(Direction dir) { return Vectors()[static_cast<size_t>(intToDir(dirToInt(dir)))]; }
  /// Converts a vector to a direction. Returns `None` if the vector is not one of the eight directions.
  static Direction v2ToDir(Vec2 v);
  static Direction intToDir(int dir) {
    return dir >= 1 && dir <= 8 ? static_cast<Direction>(dir) : Direction::None;
  }
  static Vec2 intToV2(int dir) { return dirToV2(intToDir(dir)); }
  static int dirToInt(Direction dir) { return static_cast<int>(dir); }
  static int v2ToInt(Vec2 v) { return dirToInt(v2ToDir(v)); }
  static bool isSameLine(Direction dir1, Direction dir2) {
    return dir1 == dir2 || dir1 == GetOppositeDiretion(dir2);
  }
  static Direction GetOppositeDiretion(Direction dir) { return v2ToDir(-dirToV2(dir)); }

 private:
  static const std::array<Vec2, 9>& Vectors();
};

}  // namespace tansy
