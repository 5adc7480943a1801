/*
 * Forwards the drag events of this object to a scroll view above it, which is looked up on
 * activation.
 */
#include "game/widgets/inputs/DoubleScrollView.h"

#include "engine/ui/controls/ScrollView.h"

namespace tansy {

COMPONENT(DoubleScrollView)

void DoubleScrollView::OnActivate() {
  const Ref<SceneObject> parent = Object().Parent();
  // Starting at the parent keeps a scroll view on this object itself out of the search. Without a
  // match, drags aren't forwarded.
  _outerScrollView = parent ? parent->GetInParents<ScrollView>() : Ref<ScrollView>();
}

void DoubleScrollView::OnDragBegin(PointerEvent& event) {
  if (_outerScrollView) _outerScrollView->OnDragBegin(event);
}
void DoubleScrollView::OnDragMove(PointerEvent& event) {
  if (_outerScrollView) _outerScrollView->OnDragMove(event);
}
void DoubleScrollView::OnDragEnd(PointerEvent& event) {
  if (_outerScrollView) _outerScrollView->OnDragEnd(event);
}
void DoubleScrollView::OnDragCancel() {
  if (_outerScrollView) _outerScrollView->OnDragCancel();
}

}  // namespace tansy
