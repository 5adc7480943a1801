#include "game/widgets/overlays/BlackScreen.h"

#include "engine/core/Clock.h"
#include "engine/core/Screen.h"

namespace tansy {

COMPONENT(BlackScreen)
DERIVED_MEMBERS_OF(BlackScreen, ContentUIBase<BlackScreen>, _scaleInOutCurve, _scaleOutCurve, _scaleInCurve,
                   _image)

void BlackScreen::Zoom(const Curve& curve) {
  Show();
  _scaleCurve = curve;
  _time = 0;
  // Give the opening its first size immediately. Otherwise, it would have the last size of the previous
  // animation for one frame.
  UpdateMaskTex(_scaleCurve.Evaluate(0));
  if (!_isScaling) _isScaling = Start(Scale());
}

Routine BlackScreen::Scale() {
  while (true) {
    co_await NextFrame();
    _time += Clock::Dt();
    if (_scaleCurve.Length() <= _time) break;
    UpdateMaskTex(_scaleCurve.Evaluate(_time));
  }
  // Reset `_isScaling` before calling `Hide`, since a listener of `Hided` may start the next animation.
  _isScaling = {};
  Hide();
}

void BlackScreen::UpdateMaskTex(float scale) {
  if (!_image) return;
  const float height = 1 / scale;
  const float width = height * static_cast<float>(Screen::Width()) / static_cast<float>(Screen::Height());
  Material& material = _image->OwnMaterial();
  material.SetTextureScale({width, height}, MaskTex);
  material.SetTextureOffset({0.5f - width * 0.5f, 0.5f - height * 0.5f}, MaskTex);
}

}  // namespace tansy
