#pragma once

#include "game/map/land/AreaGround.h"

namespace tansy {

/// A slice of the round hill: grass above a stone wall. Its place is the middle of the front edge,
/// which bends back on both sides.
class Terrace : public LandPart {
 public:
  /// How far the edge has bent back there.
  static float Edge(float x);

  HAS_MEMBERS(Terrace)

 protected:
  void Draw(Sketch& sketch) const override;

 private:
  void DrawWall(Sketch& sketch, Scatter& scatter) const;
  void DrawGrass(Sketch& sketch, Scatter& scatter) const;

  /// From the front edge to the back.
  float depth_ = 10;
  /// How high the wall is.
  float wall_ = 1.5f;
  float halfWidth_ = 9.6f;
  /// How round it is at the back.
  float crest_ = 3;
  int32_t seed_ = 1;
};

}  // namespace tansy
