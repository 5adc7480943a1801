#pragma once

#include <string>
#include <vector>

#include "game/map/land/AreaGround.h"

namespace tansy {

class Footpath;

/// Flowers in the grass. They come with the area's first tasks, and all of them with its last.
class Meadow : public LandPart {
 public:
  HAS_MEMBERS(Meadow)

 protected:
  void Draw(Sketch& sketch) const override;

 private:
  /// Where they grow: lower left corner and size.
  Vec4 area_{0, 0, 1, 1};
  std::vector<std::string> kinds_;
  int32_t count_ = 20;
  float height_ = 0.3f;
  int32_t seed_ = 1;
  /// They leave it free.
  Ref<Footpath> path_;
};

/// Flowers in a row: along a path, or along the bent edge of a terrace.
class FlowerRow : public LandPart {
 public:
  HAS_MEMBERS(FlowerRow)

 protected:
  void Draw(Sketch& sketch) const override;

 private:
  /// Points [x, y]; two of them with `followsEdge` bend with the terrace.
  std::vector<Vec2> way_;
  bool followsEdge_ = false;
  std::vector<std::string> kinds_;
  float step_ = 0.43f;
  float height_ = 0.36f;
  /// The state of the area from which on they stand there.
  GroundState from_ = GroundState::Finished;
};

}  // namespace tansy
