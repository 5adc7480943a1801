/*
 * Turns a horizontal swipe over a list into a jump to the slide next to the one that was visible
 * when the swipe began.
 */
#include "sdk/online/promotion/resume/BottomFlickSnap.h"

#include "engine/input/Pointer.h"

namespace tansy {

COMPONENT(BottomFlickSnap)
MEMBERS_OF(BottomFlickSnap, scroller, snapTweenType, snapTweenTime)

void BottomFlickSnap::OnDragBegin(PointerEvent& event) {
  if (scroller->IsJumping()) return;
  _isDragging = true;
  _dragStartPosition = event.position;
  _currentIndex = scroller->FirstVisible();
}

void BottomFlickSnap::OnDragEnd(PointerEvent& event) {
  const float way = event.position.x - _dragStartPosition.x;
  if (!std::exchange(_isDragging, false) || way == 0 || MaxDataElements == 0) return;
  // Wraps at both ends. With 5 slides, a swipe to the left from slide 4 leads to (4 + 1) % 5 = 0,
  // and a swipe to the right from slide 0 leads to (0 + 4) % 5 = 4.
  const int aim = (_currentIndex + (way < 0 ? 1 : MaxDataElements - 1)) % MaxDataElements;
  scroller->JumpTo(aim, {{.seconds = snapTweenTime, .ease = snapTweenType}});
}

}  // namespace tansy
