#pragma once

#include <memory>
#include <string>

#include "engine/graphics/Sprite.h"
#include "engine/ui/Image.h"

namespace tansy {

/// Sets images to the size of their pictures, and creates textures from other textures.
class ImageUtil {
 public:
  /// Sets the size of the image to the original size of its sprite.
  static void SetSizeAsSpriteNativeSize(Ref<Image> image);
  static void SetImageWithSpriteNativeSize(Ref<Image> image, std::shared_ptr<const Sprite> sprite);

  /// Reads the size in pixels from the header of a PNG, JPEG or GIF file. Returns false if the file is
  /// missing or has another format. Raises an Error if it exists but can't be read. Unused by this game.
  static bool GetImageSize(const std::string& imgPath, int& width, int& height);

  /// Returns a copy of the texture in another size, resampled by area averaging. Returns the texture itself
  /// if the size stays the same. If `apply` is true, calls `MarkChanged` on the copy. `mipmap` and
  /// `makeNoLongerReadable` have no effect. Unused by this game.
  static std::shared_ptr<Texture> ScaleTexture2D(std::shared_ptr<Texture> srcTex, float wScale, float hScale,
                                                 bool mipmap, bool apply, bool makeNoLongerReadable);
  /// Returns a copy of the texture without the transparent columns and rows at its edges. Returns the texture
  /// itself if it is completely transparent. If `symmetric` is true, opposite edges are cut by the same
  /// amount. Otherwise, an edge is not cut if the whole half of the texture on its side is transparent.
  /// Unused by this game.
  static std::shared_ptr<Texture> TrimTexture2D(std::shared_ptr<Texture> srcTex, bool symmetric, bool mipmap,
                                                bool apply, bool makeNoLongerReadable);
};

}  // namespace tansy
