/*
 * Copies a layout from a node into this struct or back. Both directions branch on whether the node
 * has a `Rect`, so values read from one kind of node should be applied to the same kind.
 */
#include "game/widgets/bars/TransformProperties.h"

#include <utility>

#include "engine/core/SceneObject.h"

namespace tansy {

void TransformProperties::SetTransformBaseProperties(Node& node) const {
  node.SetLocalScale(localScale);
  node.SetLocalRotation(localRotation);
  const Ref<Rect> rect = node.GetRect();
  if (!rect) return node.SetLocalPosition(localPosition);
  rect->SetPivot(pivot);
  rect->SetAnchors(anchorMin, anchorMax);
  rect->SetSizeDelta(sizeDelta);
  rect->SetAnchoredPos3(anchoredPosition3D);
}

void TransformProperties::SetPropertiesBaseTransform(const Node& node) {
  localScale = node.LocalScale();
  localRotation = node.LocalRotation();
  const Ref<Rect> rect = node.GetRect();
  // Without a `Rect`, the pivot, anchors, size and anchored positions keep their earlier values.
  // With one, `localPosition` does.
  if (!rect) {
    localPosition = node.LocalPosition();
    return;
  }
  pivot = rect->Pivot();
  anchorMin = rect->AnchorMin();
  anchorMax = rect->AnchorMax();
  sizeDelta = rect->SizeDelta();
  anchoredPosition = rect->AnchoredPos();
  anchoredPosition3D = rect->AnchoredPos3();
}

void TransformProperties::SwitchTransformProperties(TransformProperties& other) { std::swap(*this, other); }

}  // namespace tansy
