#pragma once

#include "engine/tween/Curve.h"
#include "engine/ui/Image.h"
#include "game/widgets/overlays/ContentUIBase.h"

namespace tansy {

/// A dark screen with a round opening, through which the player sees the scene. The opening closes towards
/// the middle of the screen, or grows from there. Cutscenes use the screen to hide changes of the scene.
class BlackScreen : public ContentUIBase<BlackScreen> {
 public:
  static constexpr const char* MaskTex = "_MaskTex";

  // `ZoomIn` closes the round opening, `ZoomOut` opens it, and `ZoomInOut` closes and opens it. Each of them
  // hides the dark screen at the end. If an animation is already playing, the new one replaces it.
  void ZoomIn() { Zoom(_scaleInCurve); }
  void ZoomOut() { Zoom(_scaleOutCurve); }
  void ZoomInOut() { Zoom(_scaleInOutCurve); }
  /// Sets the height of the round opening as a multiple of the screen's height.
  void UpdateMaskTex(float scale);

  void OnCreate() override { Hide(); }

  HAS_MEMBERS(BlackScreen)

 private:
  void Zoom(const Curve& curve);
  Routine Scale();

  Curve _scaleInOutCurve, _scaleOutCurve, _scaleInCurve;
  Ref<Image> _image;
  Curve _scaleCurve;
  float _time = 0;
  /// The running animation of the round opening; empty if no animation is running.
  RoutineHandle _isScaling;
};

}  // namespace tansy
