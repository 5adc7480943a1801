#pragma once

#include "game/map/land/AreaGround.h"

namespace tansy {

/// One of the terraces on the round hill of the town: grass above a stone wall. The node's position is the
/// middle of the terrace's front edge, which bends back on both sides.
class Terrace : public LandPart {
 public:
  /// Returns how far the terrace's front edge has bent back at `x`; 0 in the middle, where `x` is 0.
  static float EdgeBendAt(float x);

  HAS_MEMBERS(Terrace)

 protected:
  void Draw(Sketch& sketch) const override;

 private:
  void DrawWall(Sketch& sketch, Scatter& scatter) const;
  void DrawGrass(Sketch& sketch, Scatter& scatter) const;

  /// Distance from the front edge to the back.
  float depth_ = 10;
  /// Height of the wall.
  float wall_ = 1.5f;
  float halfWidth_ = 9.6f;
  /// Radius of the corners at the back.
  float crest_ = 3;
  int32_t seed_ = 1;
};

}  // namespace tansy
