#pragma once

#include "engine/ui/Renderer.h"
#include "game/map/land/Sketch.h"

namespace tansy {

/// Water that runs endlessly out of a stone mouth in a wall. The node's position is the lower end of the
/// fall.
class Waterfall : public Renderer {
 public:
  void OnCreate() override { Draw(); }
  void Paint(Painter& painter) override;

  HAS_MEMBERS(Waterfall)

 private:
  void Draw();
  void PaintStreaks(Painter& painter) const;

  float height_ = 2;
  float width_ = 1;

  Sketch mouth_, foam_;
};

}  // namespace tansy
