#pragma once

#include <functional>

#include "base/Delegate.h"
#include "engine/input/BoxCollider.h"
#include "engine/ui/Image.h"

namespace tansy {

/// Covers all of its parent with one colour and lets no touch through, neither to the
/// interface beneath nor to the world. A clear colour only catches touches. What stands
/// below it in the hierarchy lies on top and can be used.
class ModalOverlay : public Component {
 public:
  /// Set before the overlay's first frame.
  Color color = Color::Clear;
  bool addCollider = true;
  /// Called when the overlay is tapped.
  Delegate<> clickHandler;

  /// Switches the picture and the collider too.
  void SetEnabled(bool enabled);

  void CreateView();
  void CreateCollider();
  void OnClick(Ref<SceneObject> go);

  void OnBegin() override;
  void OnDispose() override;

  HAS_MEMBERS(ModalOverlay)

 private:
  Ref<Image> _view;
  /// Whether it came with the overlay and goes with it; the same for the collider.
  bool _isNewView = false;
  Ref<BoxCollider> _collider;
  bool _isNewCollider = false;
};

}  // namespace tansy
