#pragma once

#include <array>
#include <vector>

#include "engine/ui/Text.h"

namespace tansy {

/// Shows how a square changes when it is projected from its own plane onto another, in the direction of the
/// view. When Q is pressed, draws the outlines of the square and of its projection, and shows the angles and
/// side lengths of the projection. The key only works with the option --developer-keys. Unused by this game.
class EditorTransformImage : public Component {
 public:
  using Corners = std::array<Vec3, 4>;

  void OnFrame() override;

  /// The node from which the square takes its rotation.
  Ref<Node> PrimitiveTransform;
  /// The node that determines the rotation of the plane onto which the square is projected.
  Ref<Node> TargetTransform;
  /// The side length of the plane onto which the square is projected.
  float planeSize = 0;
  /// The object that contains the outlines that were drawn last.
  Ref<SceneObject> resultGo;
  /// The labels for the angles at the corners of the projection.
  std::vector<Ref<Text>> pointInfoArr;
  /// The labels for the side lengths of the projection.
  std::vector<Ref<Text>> LengthInfoArr;
  /// Has no effect.
  std::vector<Ref<Text>> ChuiLengthInfoArr;
  /// The label for 180 degrees minus the angle between a side of the square and the same side of the
  /// projection.
  Ref<Text> WholeAngle;

  HAS_MEMBERS(EditorTransformImage)

 private:
  /// Calculates the corners of the square and of its projection. Returns false if a projected corner lies
  /// outside the plane. Both results are rotated to face the camera, so that they can be drawn as outlines.
  bool Project(Corners& source, Corners& projected) const;
  void Draw(const Corners& source, const Corners& projected) const;
  void Measure(const Corners& source, const Corners& projected) const;
};

}  // namespace tansy
