#pragma once

#include "engine/core/Component.h"
#include "engine/tween/Curve.h"

namespace tansy {

class Image;

/// Lies over the game's first scene and clears, then takes itself away. Later scenes begin
/// without it. No scene of this game has one.
class FullScreenFadeIn : public Component {
 public:
  /// How opaque the image is, over seconds.
  Curve _curve;
  /// Seconds until it goes.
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
