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
  /// The colour of the overlay. Changes after the overlay's first frame have no effect.
  Color color = Color::Clear;
  /// Whether to add a collider, which blocks touches on the world. Changes after the overlay's first frame
  /// have no effect.
  bool addCollider = true;
  /// Called when the overlay is tapped.
  Delegate<> clickHandler;

  /// Enables or disables the overlay, together with its image and its collider.
  void SetEnabled(bool enabled);

  void CreateView();
  void CreateCollider();
  void OnClick(Ref<SceneObject> go);

  void OnBegin() override;
  void OnDispose() override;

  HAS_MEMBERS(ModalOverlay)

 private:
  Ref<Image> _view;
  /// Whether the overlay has added the image in `_view` itself. If so, the image is removed together with the
  /// overlay.
  bool _isNewView = false;
  Ref<BoxCollider> _collider;
  /// Whether the overlay has added the collider in `_collider` itself. If so, the collider is removed
  /// together with the overlay.
  bool _isNewCollider = false;
};

}  // namespace tansy
