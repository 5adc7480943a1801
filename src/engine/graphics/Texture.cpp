#include "engine/graphics/Texture.h"

#include <SDL_image.h>

#include <algorithm>
#include <atomic>
#include <fstream>
#include <iterator>

#include "base/Errors.h"

namespace tansy {

namespace {

constexpr int LongestSide = 8192;

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

uint64_t NextId() {
  static std::atomic<uint64_t> last{0};
  return ++last;
}

/// Reads the picture's size before its pixels are unpacked: a few bytes can claim
/// to be a picture that fills the memory.
bool IsTooLarge(const SDL_Surface& surface) { return surface.w > LongestSide || surface.h > LongestSide; }

bool ClaimsTooMuch(std::string_view bytes) {
  const auto big32 = [bytes](size_t at) {
    uint32_t value = 0;
    for (size_t i = 0; i < 4; ++i) value = value << 8 | static_cast<unsigned char>(bytes[at + i]);
    return value;
  };
  return bytes.starts_with("\x89PNG") && bytes.size() > 24 && (big32(16) > LongestSide || big32(20) > LongestSide);
}

}  // namespace

Texture::Texture(int width, int height, Pixel fill)
    : width_(width), height_(height), pixels_(static_cast<size_t>(std::max(width, 0)) * static_cast<size_t>(std::max(height, 0)), fill), id_(NextId()) {
  if (width < 1 || height < 1 || width > LongestSide || height > LongestSide) throw RangeError("There is no texture of this size.");
}

std::shared_ptr<Texture> Texture::Decode(std::string_view bytes) {
  if (bytes.empty() || ClaimsTooMuch(bytes)) return nullptr;
  const Surface read(IMG_Load_RW(SDL_RWFromConstMem(bytes.data(), static_cast<int>(bytes.size())), 1), &SDL_FreeSurface);
  if (!read || read->w < 1 || read->h < 1 || IsTooLarge(*read)) return nullptr;
  const Surface plain(SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_RGBA32, 0), &SDL_FreeSurface);
  if (!plain) return nullptr;
  auto texture = std::make_shared<Texture>(plain->w, plain->h);
  for (int y = 0; y < plain->h; ++y) {
    const auto* const row = reinterpret_cast<const Pixel*>(static_cast<const char*>(plain->pixels) + y * plain->pitch);
    std::copy_n(row, plain->w, texture->Row(plain->h - 1 - y));
  }
  return texture;
}

std::shared_ptr<Texture> Texture::Load(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  const std::string bytes((std::istreambuf_iterator<char>(file)), {});
  const std::shared_ptr<Texture> texture = Decode(bytes);
  if (texture) texture->SetName(path.substr(path.rfind('/') + 1));
  return texture;
}

std::string Texture::EncodePng() const {
  std::vector<Pixel> upright(pixels_.size());
  for (int y = 0; y < height_; ++y) std::copy_n(Row(y), width_, upright.begin() + static_cast<std::ptrdiff_t>(height_ - 1 - y) * width_);
  const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(upright.data(), width_, height_, 32, width_ * 4, SDL_PIXELFORMAT_RGBA32), &SDL_FreeSurface);
  std::string bytes(pixels_.size() * 4 + 65'536, '\0');
  SDL_RWops* const out = SDL_RWFromMem(bytes.data(), static_cast<int>(bytes.size()));
  if (!surface || !out || IMG_SavePNG_RW(surface.get(), out, 0) != 0) {
    if (out) SDL_RWclose(out);
    return {};
  }
  bytes.resize(static_cast<size_t>(SDL_RWtell(out)));
  SDL_RWclose(out);
  return bytes;
}

Pixel Texture::Get(int x, int y) const { return Row(std::clamp(y, 0, height_ - 1))[std::clamp(x, 0, width_ - 1)]; }

void Texture::Set(int x, int y, Pixel pixel) {
  if (x >= 0 && y >= 0 && x < width_ && y < height_) Row(y)[x] = pixel;
}

}  // namespace tansy
