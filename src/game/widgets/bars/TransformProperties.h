#pragma once

#include "base/Members.h"
#include "base/Vectors.h"

namespace tansy {

class Node;

/// The position, size, scale and rotation of a node. They can be read from one node and applied to another.
/// UI objects get all values except `localPosition`. Other objects only get `localPosition`, scale and
/// rotation. Unused by this game.
struct TransformProperties {
  Vec2 pivot{0.5f, 0.5f};
  Vec2 anchorMin{0.5f, 0.5f}, anchorMax{0.5f, 0.5f};
  Vec3 localScale{1, 1, 1};
  Vec2 sizeDelta{0, 0};
  /// Never applied, as `anchoredPosition3D` contains the same position.
  Vec2 anchoredPosition{0, 0};
  Vec3 anchoredPosition3D{0, 0, 0};
  Quaternion localRotation{1, 0, 0, 0};
  Vec3 localPosition{0, 0, 0};

  void SetTransformBaseProperties(Node& node) const;
  void SetPropertiesBaseTransform(const Node& node);
  void CopyTo(TransformProperties& other) const { other = *this; }
  void SwitchTransformProperties(TransformProperties& other);

  MEMBERS(TransformProperties, pivot, anchorMin, anchorMax, localScale, sizeDelta, anchoredPosition,
          anchoredPosition3D, localRotation, localPosition)
};

}  // namespace tansy
