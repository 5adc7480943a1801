#pragma once

#include "engine/core/ReferenceFields.h"
#include "engine/tween/Tween.h"

namespace tansy::Osprey::UIExtension {

/// Shrinks a button while it is pressed. Can also make it pulse until it is first pressed, and enlarge the
/// area in which it can be touched.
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

  /// The node that shrinks; by default that of the component.
  Ref<Node> tweenTarget;
  /// Whether `saveScale` is the resting scale that the template sets. If not, it is read from the node.
  bool _manualTag = false;
  Vec3 saveScale{1, 1, 1};
  bool needBreath = false;
  bool needRaycastPadding = false;
  Tween anim;
};

}  // namespace tansy::Osprey::UIExtension
