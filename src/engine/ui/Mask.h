#pragma once

#include "engine/core/Node.h"

namespace tansy {

/// Shows the children of its object only inside the object's rectangle or, if the object has a graphic with
/// a sprite or round corners, inside that shape. Touches outside the rectangle don't hit the children.
class Mask final : public Component {
 public:
  /// Whether the object's graphic is drawn. If not, it only gives the mask its shape.
  bool ShowsGraphic() const { return showGraphic_; }
  void SetShowGraphic(bool on) { GetNode().SetLook(showGraphic_, on); }

  HAS_MEMBERS(Mask)

 private:
  bool showGraphic_ = true;
};

}  // namespace tansy
