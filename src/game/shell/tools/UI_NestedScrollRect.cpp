#include "game/shell/tools/UI_NestedScrollRect.h"

#include <cmath>

#include "engine/input/Pointer.h"
#include "engine/ui/controls/ScrollView.h"

namespace tansy {

COMPONENT(UI_NestedScrollRect)
MEMBERS_OF(UI_NestedScrollRect, anotherScrollRect, thisIsUpAndDown)

void UI_NestedScrollRect::OnCreate() {
  thisScrollRect = Get<ScrollView>();
  if (const Ref<SceneObject> parent = Object().Parent(); !anotherScrollRect && parent)
    anotherScrollRect = parent->GetInParents<ScrollView>();
}

void UI_NestedScrollRect::OnDragBegin(PointerEvent& event) {
  // Choose the scroll view when the drag begins, so that the first movement already scrolls the correct view.
  Choose(event);
  anotherScrollRect->OnDragBegin(event);
}

void UI_NestedScrollRect::Choose(const PointerEvent& event) {
  const bool isSideways = std::abs(event.delta.x) > std::abs(event.delta.y);
  thisScrollRect->SetEnabled(isSideways != thisIsUpAndDown);
  anotherScrollRect->SetEnabled(isSideways == thisIsUpAndDown);
}

void UI_NestedScrollRect::OnDragMove(PointerEvent& event) {
  Choose(event);
  // Pass the movement to both scroll views; the disabled one ignores it. The engine also passes it to the
  // inner view, but not if that view was disabled until now. Receiving the same movement twice does no harm.
  anotherScrollRect->OnDragMove(event);
  thisScrollRect->OnDragMove(event);
}

void UI_NestedScrollRect::OnDragEnd(PointerEvent& event) {
  anotherScrollRect->OnDragEnd(event);
  thisScrollRect->OnDragEnd(event);
  EnableBoth();
}

void UI_NestedScrollRect::OnDragCancel() {
  if (anotherScrollRect) anotherScrollRect->OnDragCancel();
  EnableBoth();
}

void UI_NestedScrollRect::EnableBoth() {
  if (thisScrollRect) thisScrollRect->SetEnabled(true);
  if (anotherScrollRect) anotherScrollRect->SetEnabled(true);
}

}  // namespace tansy
