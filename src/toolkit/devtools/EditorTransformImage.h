#pragma once

#include <array>
#include <vector>

#include "engine/ui/Text.h"

namespace tansy {

/// Shows how a square changes when it is projected from its own plane onto another, in the direction of the
/// view. If Q is pressed while developer keys are on, draws both outlines, and shows the angles and side
/// lengths of the projected one. Unused by this game.
class EditorTransformImage : public Component {
 public:
  using Corners = std::array<Vec3, 4>;

  void OnFrame() override;

  /// Sets the rotation of the square.
  Ref<Node> PrimitiveTransform;
  /// Sets the direction that the other plane faces.
  Ref<Node> TargetTransform;
  /// The side length of the other plane.
  float planeSize = 0;
  /// The outlines that were drawn last.
  Ref<SceneObject> resultGo;
  std::vector<Ref<Text>> pointInfoArr;
  std::vector<Ref<Text>> LengthInfoArr;
  std::vector<Ref<Text>> ChuiLengthInfoArr;
  Ref<Text> WholeAngle;

  HAS_MEMBERS(EditorTransformImage)

 private:
  /// Calculates the corners of the square and of its projection. Returns false if a corner misses the other
  /// plane. Both outlines are turned to face the camera.
  bool Project(Corners& source, Corners& projected) const;
  void Draw(const Corners& source, const Corners& projected) const;
  void Measure(const Corners& source, const Corners& projected) const;
};

}  // namespace tansy
