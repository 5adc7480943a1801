#pragma once

#include "engine/tween/Curve.h"
#include "engine/ui/Image.h"
#include "game/widgets/overlays/ContentUIBase.h"

namespace tansy {

/// A dark screen with a round opening that closes on the middle of the picture, or opens
/// from there, for changes of scene within a story.
class BlackScreen : public ContentUIBase<BlackScreen> {
 public:
  static constexpr const char* MaskTex = "_MaskTex";

  /// The overlay hides again when the curve is over. A call on the way begins anew.
  void ZoomIn() { Zoom(_scaleInCurve); }
  void ZoomOut() { Zoom(_scaleOutCurve); }
  void ZoomInOut() { Zoom(_scaleInOutCurve); }
  /// The opening is so many times as high as the screen, and round on any of them.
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
  /// True while the opening changes.
  RoutineHandle _isScaling;
};

}  // namespace tansy
