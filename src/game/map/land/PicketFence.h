#pragma once

#include "engine/ui/Renderer.h"
#include "game/map/land/Sketch.h"

namespace tansy {

/// A white picket fence along the edge of a terrace; old and full of gaps if `ruined_` is true.
class PicketFence : public Renderer {
 public:
  void OnCreate() override { Draw(); }
  void Paint(Painter& painter) override;

  HAS_MEMBERS(PicketFence)

 private:
  void Draw();
  void DrawRails(Scatter& scatter, const BoxStyle& wood, float x, float width);
  void DrawPicket(Scatter& scatter, const BoxStyle& wood, float x);

  /// Left end of the fence: x on the terrace, where 0 is the middle of its edge.
  float from_ = -1;
  /// Right end of the fence: x on the terrace, where 0 is the middle of its edge.
  float to_ = 1;
  bool ruined_ = false;

  Sketch sketch_;
};

}  // namespace tansy
