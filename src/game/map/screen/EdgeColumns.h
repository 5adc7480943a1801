#pragma once

#include "engine/ui/layout/LayoutGroup.h"

namespace tansy {

/// Places the buttons at an edge of the screen one below another. Events and offers come and go, so there may
/// be more buttons than fit the height: the rest go into another column further in.
class EdgeColumns final : public LayoutGroup {
 public:
  void Measure(Axis /*axis*/) override {}

  HAS_MEMBERS(EdgeColumns)

 protected:
  void FindPlaces(Axis axis, Places& places) const override;

 private:
  Vec2 spacing_{34, 62};
};

}  // namespace tansy
