/*
 * Arranges buttons in columns, all spaced by the size of the first one, and adds further columns
 * inwards from the edge when one is full.
 */
#include "game/map/screen/EdgeColumns.h"

#include <algorithm>

namespace tansy {

COMPONENT(EdgeColumns)
DERIVED_MEMBERS_OF(EdgeColumns, LayoutGroup, spacing_)

void EdgeColumns::FindPlaces(Axis axis, Places& places) const {
  const std::vector<Ref<Rect>> buttons = Members();
  if (buttons.empty()) return;
  const Vec2 size = buttons.front()->Size(), step = size + spacing_;
  // The last button in a column needs no gap after it, so one spacing is added: height 1000,
  // buttons of 100 and spacing 62 give 1062 / 162, so 6 buttons.
  const auto inColumn =
      static_cast<size_t>(std::max(1.0f, (InnerSize(Axis::Vertical) + spacing_.y) / step.y));
  const bool isRight = Alignment().x > 0.5f;
  for (size_t i = 0; i < buttons.size(); ++i) {
    const float start = axis == Axis::Horizontal ? StartOf(axis, size.x) + static_cast<float>(i / inColumn) *
                                                                               (isRight ? -step.x : step.x)
                                                 : Padding().w + static_cast<float>(i % inColumn) * step.y;
    places.push_back({buttons[i], start, size[static_cast<int>(axis)], false});
  }
}

}  // namespace tansy
