#pragma once

#include <array>
#include <vector>

#include "engine/ui/Text.h"

namespace tansy {

/// Shows how a square changes when it is projected along the view from one plane
/// onto another. Pressing Q, while developer keys are on, draws both outlines and
/// shows the angles and side lengths of the projected one. Unused by this game.
class EditorTransformImage : public Component {
 public:
  using Corners = std::array<Vec3, 4>;

  void OnFrame() override;

  /// The rotation of the square, and the direction that the other plane faces.
  Ref<Node> PrimitiveTransform;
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
  /// Returns false if a corner misses the other plane. Both results are turned to face the camera.
  bool Project(Corners& source, Corners& projected) const;
  void Draw(const Corners& source, const Corners& projected) const;
  void Measure(const Corners& source, const Corners& projected) const;
};

}  // namespace tansy
