#pragma once

#include "engine/core/Component.h"
#include "engine/tween/Curve.h"

namespace tansy {

class Image;

/// A cover over the game's first scene that becomes transparent and is then destroyed. Later scenes start
/// without it. Unused by this game.
class FullScreenFadeIn : public Component {
 public:
  /// Alpha of the image over time, in seconds.
  Curve _curve;
  /// Seconds until the cover is destroyed.
  float changeTime = 0.8f;

  void OnCreate() override;
  void OnFrame() override;

  HAS_MEMBERS(FullScreenFadeIn)

 private:
  Ref<Image> _image;
  float passedTime = 0;
  Color _initColor = Color::White;
};

}  // namespace tansy
