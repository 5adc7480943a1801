#pragma once

#include <vector>

#include "game/map/land/AreaGround.h"

namespace tansy {

/// Paths that meet, and round places among them: sand with a darker edge.
class Footpath : public LandPart {
 public:
  /// Whether the point lies on it, or so near.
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

  /// Each a list of [x, y, width].
  std::vector<std::vector<Vec3>> ways_;
  /// Ellipses: x and y of the middle, width and height.
  std::vector<Vec4> places_;

  std::vector<Step> steps_;
};

}  // namespace tansy
