/*
 * Fits the outermost canvas of the interface to the screen, once on creation and again whenever
 * the screen is resized. Nested canvases keep their own rectangle.
 */
#include "engine/ui/Canvas.h"

#include "engine/core/SceneObject.h"
#include "engine/core/Screen.h"

namespace tansy {

COMPONENT(Canvas)
MEMBERS_OF(Canvas, sortingLayer_, sortingOrder_, overrideSorting_, inWorld_)
COMPONENT(CanvasGroup)
MEMBERS_OF(CanvasGroup, alpha_, color_, saturation_, blocksHits_, interactable_, ignoreParents_)

float Canvas::ScaleFactor() const { return Screen::PixelsPerUnit(); }

bool Canvas::IsRoot() const { return Root() == this; }

Ref<Canvas> Canvas::Root() const {
  Ref<Canvas> root(const_cast<Canvas*>(this));
  // Goes on to the top instead of stopping at the first canvas found, so the outermost one wins.
  for (const Node* node = GetNode().ParentPointer(); node; node = node->ParentPointer())
    if (const Ref<Canvas> above = node->Object().Get<Canvas>()) root = above;
  return root;
}

void Canvas::OnCreate() {
  // The canvas may be added to an object that already has children. Make them part of the interface, too.
  VisitBranch(Object(), Search::All, [](const SceneObject& object) {
    const_cast<SceneObject&>(object).MakeRect();
    return true;
  });
  if (inWorld_) return;
  Screen::Resized().Add(this, &Canvas::FillScreen);
  FillScreen();
}

void Canvas::FillScreen() {
  if (!IsRoot()) return;
  Rect& rect = *GetRect();
  rect.SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  rect.SetPivot({0.5f, 0.5f});
  rect.SetSizeDelta({Screen::CanvasWidth, Screen::CanvasHeight()});
  rect.SetRotation({1, 0, 0, 0});
  const Vec3 above = rect.Parent() ? rect.Parent()->WorldScale() : Vec3(1, 1, 1);
  // Cancels the parent's scale: if UnitsPerWorld were 100 and the parent's scale 2, the local
  // scale would be 0.005, and 2 * 0.005 = 1 / 100.
  rect.SetLocalScale(1.0f / (Screen::UnitsPerWorld * above));
  rect.SetPosition({0, 0, 0});
}

}  // namespace tansy
