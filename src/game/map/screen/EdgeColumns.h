#pragma once

#include "engine/ui/layout/LayoutGroup.h"

namespace tansy {

/// Places the buttons at an edge of the screen in a column. If many events and offers are running, not all
/// buttons fit into it; the rest form another column, farther from the edge.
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
