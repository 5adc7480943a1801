#pragma once

#include "engine/core/ReferenceFields.h"
#include "engine/tween/Tween.h"

namespace tansy::Osprey::UIExtension {

/// Shrinks a button under the finger and lets it spring back. Can also let it
/// breathe until it is first pressed, and widen the area that a small one is hit in.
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

  /// What shrinks; the component's own node unless another is named.
  Ref<Node> tweenTarget;
  /// The resting scale stands in the template and is not read from the node.
  bool _manualTag = false;
  Vec3 saveScale{1, 1, 1};
  bool needBreath = false;
  bool needRaycastPadding = false;
  Tween anim;
};

}  // namespace tansy::Osprey::UIExtension
