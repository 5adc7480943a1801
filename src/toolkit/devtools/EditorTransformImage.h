#pragma once

#include <array>
#include <vector>

#include "engine/ui/Text.h"

namespace tansy {

/// Shows what becomes of a square when it is projected along the view from one plane
/// onto another: press Q, while developer keys are on, for the two outlines and for
/// the angles and lengths of the projected one. No scene of this game has one.
class EditorTransformImage : public Component {
 public:
  using Corners = std::array<Vec3, 4>;

  void OnFrame() override;

  /// How the square lies, and what the other plane faces.
  Ref<Node> PrimitiveTransform;
  Ref<Node> TargetTransform;
  /// How far the other plane reaches.
  float planeSize = 0;
  /// The outlines that were drawn last.
  Ref<SceneObject> resultGo;
  std::vector<Ref<Text>> pointInfoArr;
  std::vector<Ref<Text>> LengthInfoArr;
  std::vector<Ref<Text>> ChuiLengthInfoArr;
  Ref<Text> WholeAngle;

  HAS_MEMBERS(EditorTransformImage)

 private:
  /// False when a corner misses the other plane. Both results are turned to the camera.
  bool Project(Corners& source, Corners& projected) const;
  void Draw(const Corners& source, const Corners& projected) const;
  void Measure(const Corners& source, const Corners& projected) const;
};

}  // namespace tansy
