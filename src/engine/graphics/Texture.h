#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/Vectors.h"

namespace tansy {

class PackedPicture;
struct PictureSize;
class TextureLevels;

/// One pixel, colours not multiplied by alpha.
struct Pixel {
  uint8_t r = 0, g = 0, b = 0, a = 0;
  friend constexpr bool operator==(const Pixel&, const Pixel&) = default;
};

/// A picture in memory: 8 bits of red, green, blue and alpha; row 0 is the lowest. Shared
/// between whoever shows it.
class Texture {
 public:
  static constexpr int LongestSide = 8192;

  Texture(int width, int height, Pixel fill = {});
  ~Texture();
  Texture(const Texture&) = delete;
  Texture& operator=(const Texture&) = delete;

  /// A PNG, JPEG or WebP file. None for data that is no such picture, and for one that
  /// claims to be larger than a picture of the game can be.
  static std::shared_ptr<Texture> Decode(std::string_view bytes);
  static std::shared_ptr<Texture> Load(const std::string& path);
  /// The same with its size only: the picture is unpacked when its pixels are first asked for.
  /// Ahead and Beside let a thread beside the game begin at once.
  enum class Unpacking { WhenNeeded, Ahead, Beside };
  static std::shared_ptr<Texture> DecodeLater(std::string bytes, Unpacking unpacking);
  static std::shared_ptr<Texture> LoadLater(const std::string& path, Unpacking unpacking);
  /// Whether the thread has yet to bring a picture that is unpacked Beside. Painters leave such
  /// a texture out, so that no frame waits; who asks for its pixels does.
  bool IsComing() const;
  std::string EncodePng() const;

  const std::string& Name() const { return name_; }
  void SetName(std::string name) { name_ = std::move(name); }
  int Width() const { return width_; }
  int Height() const { return height_; }

  /// Positions outside take the nearest pixel inside.
  Pixel Get(int x, int y) const;
  /// Shows once Upload was called.
  void Set(int x, int y, Pixel pixel);
  Pixel* Row(int y) { return const_cast<Pixel*>(std::as_const(*this).Row(y)); }
  const Pixel* Row(int y) const {
    if (packed_) TakePixels();
    return pixels_.data() + static_cast<size_t>(y) * static_cast<size_t>(width_);
  }

  /// Tells painters that pixels have changed.
  void Upload() { ++version_; }
  uint32_t Version() const { return version_; }
  /// Stays the same for this texture and is never given to another.
  uint64_t Id() const { return id_; }
  /// What painters have made of this texture; it goes with it.
  TextureLevels& Levels() const { return *levels_; }

 private:
  static std::shared_ptr<Texture> Later(PictureSize size, std::function<std::string()> read,
                                        Unpacking unpacking);
  /// Its pixels come later.
  Texture(int width, int height, std::shared_ptr<PackedPicture> packed);
  void TakePixels() const;

  std::string name_;
  int width_;
  int height_;
  mutable std::vector<Pixel> pixels_;
  /// Where the pixels are to come from; null once they are here.
  mutable std::shared_ptr<PackedPicture> packed_;
  uint32_t version_ = 0;
  uint64_t id_;
  std::unique_ptr<TextureLevels> levels_;
};

}  // namespace tansy
