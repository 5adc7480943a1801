#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/Vectors.h"

namespace tansy {

class PackedPicture;
class TextureLevels;

/// One pixel, colours not multiplied by alpha.
struct Pixel {
  uint8_t r = 0, g = 0, b = 0, a = 0;
  friend constexpr bool operator==(const Pixel&, const Pixel&) = default;
};

/// A picture in memory, with 8 bits each of red, green, blue and alpha. Row 0 is the lowest. All
/// objects that show a picture share its texture.
class Texture {
 public:
  static constexpr int LongestSide = 8192;

  Texture(int width, int height, Pixel fill = {});
  ~Texture();
  Texture(const Texture&) = delete;
  Texture& operator=(const Texture&) = delete;

  /// Decodes a PNG, JPEG or WebP file. Returns nullptr for other data, and for a picture that
  /// claims to be larger than the game allows.
  static std::shared_ptr<Texture> Decode(std::string_view bytes);
  static std::shared_ptr<Texture> Load(const std::string& path);
  /// When LoadLater unpacks a picture. `WhenNeeded`: when its pixels are first read. `Ahead`:
  /// immediately, on a background thread; painters wait for it. `Beside`: like `Ahead`, but painters leave
  /// the picture out until it is unpacked.
  enum class Unpacking { WhenNeeded, Ahead, Beside };
  /// Returns a texture that already has the size of the picture file, but whose pixels are unpacked later.
  /// Returns nullptr if the file is missing, too large, or not a PNG, JPEG or WebP picture. A damaged picture
  /// stays transparent.
  static std::shared_ptr<Texture> LoadLater(const std::string& path, Unpacking unpacking);
  /// Whether a picture with Unpacking::Beside is still being unpacked. Painters leave such a
  /// texture out, so that no frame waits for it. Reading its pixels does wait.
  bool IsComing() const;
  std::string EncodePng() const;

  const std::string& Name() const { return name_; }
  void SetName(std::string name) { name_ = std::move(name); }
  int Width() const { return width_; }
  int Height() const { return height_; }

  /// Returns a pixel. For a position outside the texture, returns the nearest pixel inside.
  Pixel Get(int x, int y) const;
  /// Changes a pixel. Painters show the change after the next call of MarkChanged.
  void Set(int x, int y, Pixel pixel);
  Pixel* Row(int y) { return const_cast<Pixel*>(std::as_const(*this).Row(y)); }
  const Pixel* Row(int y) const {
    if (packed_) TakePixels();
    return pixels_.data() + static_cast<size_t>(y) * static_cast<size_t>(width_);
  }

  /// Tells painters that pixels have changed.
  void MarkChanged() { ++version_; }
  uint32_t Version() const { return version_; }
  /// Returns a number that identifies the texture: no other texture ever has the same.
  uint64_t Id() const { return id_; }
  /// Returns the resized copies of this texture that painters have made. They are freed with the texture.
  TextureLevels& Levels() const { return *levels_; }

 private:
  /// Creates a texture whose pixels are unpacked later from `packed`. If `packed` is nullptr, the caller sets
  /// the pixels.
  Texture(int width, int height, std::shared_ptr<PackedPicture> packed);
  void TakePixels() const;

  std::string name_;
  int width_;
  int height_;
  mutable std::vector<Pixel> pixels_;
  /// The compressed file, until its pixels are unpacked; then nullptr.
  mutable std::shared_ptr<PackedPicture> packed_;
  uint32_t version_ = 0;
  uint64_t id_;
  std::unique_ptr<TextureLevels> levels_;
};

}  // namespace tansy
