/*
 * Covers an object with a coloured image and, if wanted, a collider, and passes taps to
 * `clickHandler`. Both are created in `OnBegin`, which reuses components that the object already
 * has.
 */
#include "toolkit/components/ModalOverlay.h"

#include "toolkit/components/AssetManager.h"
#include "toolkit/components/EventTriggerListener.h"

namespace tansy {

COMPONENT(ModalOverlay)
MEMBERS_OF(ModalOverlay, color, addCollider)

void ModalOverlay::OnBegin() {
  CreateView();
  if (addCollider) CreateCollider();
  // `SetEnabled` may have been called before the image and the collider existed. Calling it again
  // passes the current state on to them.
  SetEnabled(Enabled());
}

void ModalOverlay::SetEnabled(bool enabled) {
  Component::SetEnabled(enabled);
  if (_view) _view->SetEnabled(enabled);
  if (_collider) _collider->SetEnabled(enabled);
}

void ModalOverlay::CreateView() {
  _view = Get<Image>();
  // Noted before an image is added, because `OnDispose` must leave an image alone that was there
  // before.
  _isNewView = !_view;
  if (!_view) _view = Object().Add<Image>();
  _view->SetSprite(Sprite::Whole(AssetManager::GetSmallTexture(color)));
  _view->SetMaterial(AssetManager::spritesDefaultMaterial());
  _view->GetRect()->Stretch();
  EventTriggerListener::Get(Object())->onClick.Add(this, &ModalOverlay::OnClick);
}

void ModalOverlay::CreateCollider() {
  _collider = Get<BoxCollider>();
  _isNewCollider = !_collider;
  if (!_collider) _collider = Object().Add<BoxCollider>();
  // The size is copied once, so `CreateView` must have stretched the rectangle before.
  _collider->SetSize(GetRect()->Size());
  _collider->SetOffset(GetRect()->LocalArea().Center());
}

void ModalOverlay::OnClick(Ref<SceneObject> /*go*/) {
  // Taps that the overlay's children don't handle also arrive here, even while the overlay is disabled. A
  // disabled overlay ignores them.
  if (Enabled()) clickHandler();
}

void ModalOverlay::OnDispose() {
  if (_isNewView && _view) _view->DestroyComponent();
  if (_isNewCollider && _collider) _collider->DestroyComponent();
}

}  // namespace tansy
