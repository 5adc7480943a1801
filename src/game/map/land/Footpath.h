#pragma once

#include <vector>

#include "game/map/land/AreaGround.h"

namespace tansy {

/// Sandy paths with a darker edge, and round places where they meet.
class Footpath : public LandPart {
 public:
  /// Returns whether the point lies on a path or a round place, or at most `margin` away from one.
  bool Covers(Vec2 point, float margin) const;

  void OnCreate() override;

  HAS_MEMBERS(Footpath)

 protected:
  void Draw(Sketch& sketch) const override;

 private:
  struct Step {
    Vec2 place;
    float width;
  };

  /// The points of each path: x, y, and the width of the path there.
  std::vector<std::vector<Vec3>> ways_;
  /// The round places: x and y of the middle, width, height.
  std::vector<Vec4> places_;

  std::vector<Step> steps_;
};

}  // namespace tansy
