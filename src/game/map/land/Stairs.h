#pragma once

#include "game/map/land/AreaGround.h"

namespace tansy {

/// Steps up to the next terrace, wider towards the viewer. Their place is the middle of their foot.
class Stairs : public LandPart {
 public:
  HAS_MEMBERS(Stairs)

 protected:
  void Draw(Sketch& sketch) const override;

 private:
  float height_ = 1.6f;
  /// At the top.
  float width_ = 1.2f;
  int32_t steps_ = 5;
};

/// A round bush, with flowers when its area has any.
class Bush : public LandPart {
 public:
  HAS_MEMBERS(Bush)

 protected:
  void Draw(Sketch& sketch) const override;

 private:
  std::string flowers_;
};

}  // namespace tansy
