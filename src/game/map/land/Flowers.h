#pragma once

#include <string>
#include <vector>

#include "game/map/land/AreaGround.h"

namespace tansy {

class Footpath;

/// Flowers scattered over the grass: a third of them once the area has a finished task, all of them once the
/// area is finished.
class Meadow : public LandPart {
 public:
  HAS_MEMBERS(Meadow)

 protected:
  void Draw(Sketch& sketch) const override;

 private:
  /// The part of the grass where flowers grow: x and y of its lower left corner, width, height.
  Vec4 area_{0, 0, 1, 1};
  std::vector<std::string> kinds_;
  int32_t count_ = 20;
  float height_ = 0.3f;
  int32_t seed_ = 1;
  /// The path through the grass, which is kept free of flowers; may be null.
  Ref<Footpath> path_;
};

/// A row of flowers along a path or along the bent edge of a terrace.
class FlowerRow : public LandPart {
 public:
  HAS_MEMBERS(FlowerRow)

 protected:
  void Draw(Sketch& sketch) const override;

 private:
  /// Points [x, y] of the row. If `followsEdge_` is true, y counts from the terrace's edge, so that two
  /// points are enough for a bent row.
  std::vector<Vec2> way_;
  bool followsEdge_ = false;
  std::vector<std::string> kinds_;
  float step_ = 0.43f;
  float height_ = 0.36f;
  /// The row is hidden until the area has reached this state.
  GroundState from_ = GroundState::Finished;
};

}  // namespace tansy
