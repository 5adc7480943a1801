#pragma once

#include <memory>
#include <string>

#include "engine/graphics/Sprite.h"
#include "engine/ui/Image.h"

namespace tansy {

/// Sizes of pictures, and textures made from textures.
class ImageUtil {
 public:
  /// Gives the image the size of its sprite's pixels.
  static void SetSizeAsSpriteNativeSize(Ref<Image> image);
  static void SetImageWithSpriteNativeSize(Ref<Image> image, std::shared_ptr<const Sprite> sprite);

  /// Reads the pixel size from the head of a PNG, JPEG or GIF file. A file that is there
  /// but can't be read is an Error.
  static bool GetImageSize(const std::string& imgPath, int& width, int& height);

  /// Resampled by area averaging; the source itself when the size stays. The
  /// last three arguments concern textures in a graphics card's memory; here a
  /// texture always can be read, and `apply` shows its pixels.
  static std::shared_ptr<Texture> ScaleTexture2D(std::shared_ptr<Texture> srcTex, float wScale, float hScale,
                                                 bool mipmap, bool apply, bool makeNoLongerReadable);
  /// Without the clear columns and rows around the picture; the source itself
  /// when all of it is clear. `symmetric` cuts both sides alike.
  static std::shared_ptr<Texture> TrimTexture2D(std::shared_ptr<Texture> srcTex, bool symmetric, bool mipmap,
                                                bool apply, bool makeNoLongerReadable);
};

}  // namespace tansy
