#pragma once

#include <memory>

#include "engine/graphics/PixelArea.h"
#include "engine/graphics/SmallPicture.h"

namespace tansy {

class Painter;

/// The background of a window whose shape differs from that of the game's picture. It continues the colours
/// at the picture's edges, blurred and darker. When the picture changes, the background changes slowly, so
/// that it doesn't distract the player.
class Surroundings {
 public:
  /// Takes the size of the window in pixels, and the part of it that shows the game's picture.
  Surroundings(int width, int height, const PixelArea& view);

  /// Brings the background's colours closer to those of the picture. Has to be called once per frame. The
  /// first call takes over the colours immediately.
  void BlendTowards(const Painter& picture);
  /// Returns the background. It has to be stretched over the whole window, and the game's picture drawn on
  /// top.
  std::shared_ptr<Texture> ToTexture() const { return shown_.ToTexture(); }

 private:
  /// Returns the background with the colours of the current picture. `BlendTowards` changes the visible
  /// background towards it, a little in each frame.
  SmallPicture MakeBackground(const Painter& picture) const;

  PixelArea view_;
  /// Number of the window's pixels per pixel of the background.
  float step_;
  SmallPicture shown_, wanted_;
  int frames_ = 0;
};

}  // namespace tansy
