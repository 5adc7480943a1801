#pragma once

#include "engine/core/ReferenceFields.h"
#include "engine/tween/Tween.h"

namespace tansy::Osprey::UIExtension {

/// Shrinks a button while it is pressed. Can also make the button pulse until it is pressed, and enlarge its
/// touch area.
class UIButtonScale : public Component {
 public:
  void OnCreate() override;
  void OnActivate() override { TryShowBreathTween(); }
  void OnDeactivate() override;
  void OnPress(PointerEvent& event) override;
  void OnRelease(PointerEvent& event) override;

  void TryShowBreathTween();
  void KillAnimation();

  HAS_MEMBERS(UIButtonScale)

 private:
  void WidenHitArea();
  void ScaleTarget(float share);

  /// The node that shrinks while the button is pressed; the component's own node by default.
  Ref<Node> tweenTarget;
  /// Whether the template sets `saveScale`, the normal scale of the button. If false, the scale is read from
  /// the node.
  bool _manualTag = false;
  Vec3 saveScale{1, 1, 1};
  bool needBreath = false;
  bool needRaycastPadding = false;
  Tween anim;
};

}  // namespace tansy::Osprey::UIExtension
