#pragma once

#include "engine/ui/controls/RecyclingList.h"

namespace tansy {

/// Stands on a list and turns each swipe into a move by one slide, however far the finger went.
class BottomFlickSnap : public Component {
 public:
  Ref<RecyclingList> scroller;
  Ease snapTweenType = Ease::OutQuad;
  float snapTweenTime = 0.3f;
  /// The number of slides.
  int MaxDataElements = 0;

  /// Nothing comes of a swipe that begins while the slides move by themselves.
  void OnDragBegin(PointerEvent& event) override;
  void OnDragEnd(PointerEvent& event) override;

  HAS_MEMBERS(BottomFlickSnap)

 private:
  bool _isDragging = false;
  Vec2 _dragStartPosition{0, 0};
  int _currentIndex = -1;
};

}  // namespace tansy
