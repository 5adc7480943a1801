#pragma once

#include <memory>
#include <string>

#include "engine/graphics/Sprite.h"
#include "engine/ui/Image.h"

namespace tansy {

/// Sets the size of images to that of their pictures, and makes textures from other textures.
class ImageUtil {
 public:
  /// Gives the image the original size of its sprite.
  static void SetSizeAsSpriteNativeSize(Ref<Image> image);
  static void SetImageWithSpriteNativeSize(Ref<Image> image, std::shared_ptr<const Sprite> sprite);

  /// Reads the size in pixels from the header of a PNG, JPEG or GIF file.
  /// Raises an Error if the file exists but can't be read. Unused by this game.
  static bool GetImageSize(const std::string& imgPath, int& width, int& height);

  /// Returns the texture in another size, resampled by area averaging; the
  /// source itself if the size stays the same. `apply` shows the pixels.
  /// `mipmap` and `makeNoLongerReadable` have no effect. Unused by this game.
  static std::shared_ptr<Texture> ScaleTexture2D(std::shared_ptr<Texture> srcTex, float wScale, float hScale,
                                                 bool mipmap, bool apply, bool makeNoLongerReadable);
  /// Returns the picture without the transparent columns and rows around it; the source itself if all
  /// of it is transparent. `symmetric` cuts opposite sides by the same amount. Unused by this game.
  static std::shared_ptr<Texture> TrimTexture2D(std::shared_ptr<Texture> srcTex, bool symmetric, bool mipmap,
                                                bool apply, bool makeNoLongerReadable);
};

}  // namespace tansy
