#pragma once

#include <memory>

#include "engine/graphics/PixelArea.h"
#include "engine/graphics/SmallPicture.h"

namespace tansy {

class Painter;

/// What a window shows beside a picture that has another shape: the colours of its edges go on
/// there, blurred and darker. It follows the picture slowly, so that nothing
/// beside the game draws the eye.
class Surroundings {
 public:
  /// Of a window with so many pixels, which shows the picture in this part of it.
  Surroundings(int width, int height, const PixelArea& view);

  /// Once a frame. The first one shows at once.
  void Follow(const Painter& picture);
  /// To be stretched over the whole window, below the picture.
  std::shared_ptr<Texture> ToTexture() const { return shown_.ToTexture(); }

 private:
  /// What the picture wants them to be.
  SmallPicture Look(const Painter& picture) const;

  PixelArea view_;
  /// So many pixels of the window are one of these.
  float step_;
  SmallPicture shown_, wanted_;
  int frames_ = 0;
};

}  // namespace tansy
