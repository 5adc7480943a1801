#pragma once

#include "engine/ui/controls/RecyclingList.h"

namespace tansy {

/// Moves a list by exactly one slide for each swipe, however long the swipe is. Unused by this game.
class BottomFlickSnap : public Component {
 public:
  Ref<RecyclingList> scroller;
  Ease snapTweenType = Ease::OutQuad;
  float snapTweenTime = 0.3f;
  /// The number of slides in the list.
  int MaxDataElements = 0;

  /// Starts a swipe. Ignores the swipe if the list is still moving to a slide.
  void OnDragBegin(PointerEvent& event) override;
  void OnDragEnd(PointerEvent& event) override;
  void OnDragCancel() override { _isDragging = false; }

  HAS_MEMBERS(BottomFlickSnap)

 private:
  bool _isDragging = false;
  Vec2 _dragStartPosition{0, 0};
  int _currentIndex = -1;
};

}  // namespace tansy
