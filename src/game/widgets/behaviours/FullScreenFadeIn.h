#pragma once

#include "engine/core/Component.h"
#include "engine/tween/Curve.h"

namespace tansy {

class Image;

/// A cover over the first scene of the game. It fades out and is then destroyed, and doesn't appear in later
/// scenes. Unused by this game.
class FullScreenFadeIn : public Component {
 public:
  /// The cover's alpha over time. Time is counted in seconds from the appearance of the cover.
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
