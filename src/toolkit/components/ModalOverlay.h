#pragma once

#include <functional>

#include "base/Delegate.h"
#include "engine/input/BoxCollider.h"
#include "engine/ui/Image.h"

namespace tansy {

/// Covers its parent with one colour and blocks all touches on the interface and the world beneath it.
/// A transparent overlay only blocks touches. Children of the overlay lie on top of it and can be used.
class ModalOverlay : public Component {
 public:
  /// Must be set before the overlay's first frame; so must `addCollider`.
  Color color = Color::Clear;
  bool addCollider = true;
  /// Called when the overlay is tapped.
  Delegate<> clickHandler;

  /// Also switches the picture and the collider.
  void SetEnabled(bool enabled);

  void CreateView();
  void CreateCollider();
  void OnClick(Ref<SceneObject> go);

  void OnBegin() override;
  void OnDispose() override;

  HAS_MEMBERS(ModalOverlay)

 private:
  Ref<Image> _view;
  /// Whether the overlay has added the picture itself and has to remove it.
  /// `_isNewCollider` tells this for the collider.
  bool _isNewView = false;
  Ref<BoxCollider> _collider;
  bool _isNewCollider = false;
};

}  // namespace tansy
