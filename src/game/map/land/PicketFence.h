#pragma once

#include "engine/ui/Renderer.h"
#include "game/map/land/Sketch.h"

namespace tansy {

/// A white fence along the edge of a terrace, picket by picket, or what is left of it.
class PicketFence : public Renderer {
 public:
  void OnCreate() override { Draw(); }
  void Paint(Painter& painter) override;

  HAS_MEMBERS(PicketFence)

 private:
  void Draw();
  void DrawRails(Scatter& scatter, const BoxStyle& wood, float x, float width);
  void DrawPicket(Scatter& scatter, const BoxStyle& wood, float x);

  /// On the terrace, counted from the middle of its edge.
  float from_ = -1;
  float to_ = 1;
  bool ruined_ = false;

  Sketch sketch_;
};

}  // namespace tansy
