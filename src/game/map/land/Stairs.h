#pragma once

#include "game/map/land/AreaGround.h"

namespace tansy {

/// Stairs up to the next terrace, wider at the bottom. The node's position is the middle of their lower end.
class Stairs : public LandPart {
 public:
  HAS_MEMBERS(Stairs)

 protected:
  void Draw(Sketch& sketch) const override;

 private:
  float height_ = 1.6f;
  /// Width at the top.
  float width_ = 1.2f;
  int32_t steps_ = 5;
};

/// A round bush. If `flowers_` names a sprite, the bush blooms once its area has a finished task.
class Bush : public LandPart {
 public:
  HAS_MEMBERS(Bush)

 protected:
  void Draw(Sketch& sketch) const override;

 private:
  std::string flowers_;
};

}  // namespace tansy
