#pragma once

#include "engine/ui/controls/RecyclingList.h"

namespace tansy {

/// Makes each swipe over a list move it by one slide, whatever the length of the swipe. Unused by this game.
class BottomFlickSnap : public Component {
 public:
  Ref<RecyclingList> scroller;
  Ease snapTweenType = Ease::OutQuad;
  float snapTweenTime = 0.3f;
  /// The number of slides.
  int MaxDataElements = 0;

  /// Ignores a swipe that begins while the slides are moving by themselves.
  void OnDragBegin(PointerEvent& event) override;
  void OnDragEnd(PointerEvent& event) override;

  HAS_MEMBERS(BottomFlickSnap)

 private:
  bool _isDragging = false;
  Vec2 _dragStartPosition{0, 0};
  int _currentIndex = -1;
};

}  // namespace tansy
