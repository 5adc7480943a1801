#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// Shows its children only inside this object's rectangle or, where the object
/// has a graphic with a picture or round corners, inside that shape. Touches
/// outside pass through them.
class Mask final : public Component {
 public:
  /// Off: the graphic only gives its shape and is not drawn itself.
  bool ShowsGraphic() const { return showGraphic_; }
  void SetShowGraphic(bool on) { showGraphic_ = on; }

  HAS_MEMBERS(Mask)

 private:
  bool showGraphic_ = true;
};

}  // namespace tansy
