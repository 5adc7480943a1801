#include "engine/graphics/Texture.h"

#include <SDL_image.h>
#include <algorithm>
#include <atomic>
#include <mutex>

#include "base/Background.h"
#include "base/Errors.h"
#include "base/Log.h"
#include "engine/files/Files.h"
#include "engine/graphics/PictureSize.h"
#include "engine/graphics/Png.h"
#include "engine/graphics/TextureLevels.h"

namespace tansy {

namespace {

/// The largest number of pixels in a picture. Without this limit, a file of a few bytes could claim a size
/// that fills the memory.
constexpr int64_t MostPixels = 4096 * 8192;
/// Limits for the scans of a JPEG file. Each scan goes over the whole picture, and a malicious file can have
/// any number of them, so that decoding takes minutes. Cameras and programs write about ten. A file with more
/// than `UsualScans` is refused if its scans together go over more than `MostScannedPixels`, and a file with
/// more than `MostScans` is always refused.
constexpr int64_t UsualScans = 12, MostScans = 100, MostScannedPixels = MostPixels * 4;

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

uint64_t NextId() {
  static std::atomic<uint64_t> last{0};
  return ++last;
}

bool IsSound(int width, int height) {
  return std::min(width, height) > 0 && std::max(width, height) <= Texture::LongestSide;
}

std::optional<PictureSize> SoundSize(std::string_view bytes) {
  const std::optional<PictureSize> size = ReadPictureSize(bytes);
  const bool isSound =
      size && IsSound(size->width, size->height) && int64_t{size->width} * size->height <= MostPixels;
  return isSound ? size : std::nullopt;
}

bool HasTooManyScans(std::string_view jpeg, const PictureSize& size) {
  int64_t scans = 0;
  for (size_t at = 0; (at = jpeg.find("\xFF\xDA", at)) != std::string_view::npos; ++at) ++scans;
  return scans > MostScans || (scans > UsualScans && scans * size.width * size.height > MostScannedPixels);
}

/// Decodes a picture file in the format `size.kind`. SDL_image must not detect the format itself, because it
/// would also decode formats that the game does not support.
Surface ReadSurface(std::string_view bytes, const PictureSize& size) {
  const auto read = [](std::string_view file, auto* load) {
    SDL_RWops* const source = SDL_RWFromConstMem(file.data(), static_cast<int>(file.size()));
    Surface surface(load(source), &SDL_FreeSurface);
    SDL_RWclose(source);
    return surface;
  };
  if (size.kind == PictureKind::WebP) return read(bytes, &IMG_LoadWEBP_RW);
  if (size.kind == PictureKind::Jpeg && !HasTooManyScans(bytes, size)) return read(bytes, &IMG_LoadJPG_RW);
  const std::optional<std::string> png = size.kind == PictureKind::Png ? PlainPng(bytes) : std::nullopt;
  return png ? read(*png, &IMG_LoadPNG_RW) : Surface(nullptr, &SDL_FreeSurface);
}

std::string ReadFile(const std::string& path) { return Files::Read(path).value_or(""); }

}  // namespace

/// A picture file that is not unpacked yet. It is unpacked by the background thread or by the first
/// caller that needs its pixels, whichever comes first.
class PackedPicture {
 public:
  PackedPicture(std::string path, Texture::Unpacking unpacking)
      : path_(std::move(path)), isComing_(unpacking == Texture::Unpacking::Beside) {}

  const std::shared_ptr<Texture>& Unpack() {
    std::call_once(begun_, [this] {
      unpacked_ = Texture::Decode(ReadFile(path_));
      isComing_ = false;
    });
    return unpacked_;
  }
  bool IsComing() const { return isComing_; }

 private:
  const std::string path_;
  std::once_flag begun_;
  std::shared_ptr<Texture> unpacked_;
  std::atomic<bool> isComing_;
};

Texture::Texture(int width, int height, std::shared_ptr<PackedPicture> packed)
    : width_(width),
      height_(height),
      packed_(std::move(packed)),
      id_(NextId()),
      levels_(std::make_unique<TextureLevels>()) {
  if (!IsSound(width, height)) throw RangeError("There is no texture of this size.");
}

Texture::Texture(int width, int height, Pixel fill) : Texture(width, height, nullptr) {
  pixels_.assign(static_cast<size_t>(width) * static_cast<size_t>(height), fill);
}

Texture::~Texture() = default;

std::shared_ptr<Texture> Texture::Decode(std::string_view bytes) {
  const std::optional<PictureSize> size = SoundSize(bytes);
  if (!size) return nullptr;
  const Surface read = ReadSurface(bytes, *size);
  if (!read || read->w != size->width || read->h != size->height) return nullptr;
  const bool isPlain = read->format->format == SDL_PIXELFORMAT_RGBA32;
  const Surface converted(isPlain ? nullptr : SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_RGBA32, 0),
                          &SDL_FreeSurface);
  const SDL_Surface* const plain = isPlain ? read.get() : converted.get();
  if (!plain) return nullptr;
  auto texture = std::make_shared<Texture>(plain->w, plain->h);
  for (int y = 0; y < plain->h; ++y) {
    const auto* const row =
        reinterpret_cast<const Pixel*>(static_cast<const char*>(plain->pixels) + y * plain->pitch);
    std::copy_n(row, plain->w, texture->Row(plain->h - 1 - y));
  }
  return texture;
}

std::shared_ptr<Texture> Texture::LoadLater(const std::string& path, Unpacking unpacking) {
  // Nearly every picture file contains the picture's size within this number of bytes.
  constexpr size_t Beginning = 1024;
  std::optional<PictureSize> size = SoundSize(Files::ReadStart(path, Beginning));
  if (!size) size = SoundSize(ReadFile(path));
  if (!size) return nullptr;
  auto packed = std::make_shared<PackedPicture>(path, unpacking);
  if (unpacking != Unpacking::WhenNeeded) {
    // SDL_image would initialise its decoders when they are first needed, but two threads must not do that at
    // the same time.
    IMG_Init(IMG_INIT_JPG | IMG_INIT_PNG | IMG_INIT_WEBP);
    Background::Run([packed] { packed->Unpack(); });
  }
  return std::shared_ptr<Texture>(new Texture(size->width, size->height, std::move(packed)));
}

bool Texture::IsComing() const { return packed_ && packed_->IsComing(); }

void Texture::TakePixels() const {
  const std::shared_ptr<PackedPicture> packed = std::exchange(packed_, nullptr);
  if (const std::shared_ptr<Texture>& unpacked = packed->Unpack())
    pixels_.swap(unpacked->pixels_);
  else
    Log::Warning("The picture " + name_ + " is damaged: it stays clear.");
  pixels_.resize(static_cast<size_t>(width_) * static_cast<size_t>(height_));
}

std::shared_ptr<Texture> Texture::Load(const std::string& path) {
  const std::shared_ptr<Texture> texture = Decode(ReadFile(path));
  if (texture) texture->SetName(path.substr(path.rfind('/') + 1));
  return texture;
}

std::string Texture::EncodePng() const {
  const size_t size = static_cast<size_t>(width_) * static_cast<size_t>(height_);
  std::vector<Pixel> upright(size);
  for (int y = 0; y < height_; ++y)
    std::copy_n(Row(y), width_, upright.begin() + static_cast<std::ptrdiff_t>(height_ - 1 - y) * width_);
  const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(upright.data(), width_, height_, 32, width_ * 4,
                                                           SDL_PIXELFORMAT_RGBA32),
                        &SDL_FreeSurface);
  // Leave room for the PNG file to be a little larger than the pixels, in case they can not be compressed.
  std::string bytes(size * 4 + size / 8 + 65'536, '\0');
  SDL_RWops* const out = SDL_RWFromMem(bytes.data(), static_cast<int>(bytes.size()));
  const bool isWritten = surface && out && IMG_SavePNG_RW(surface.get(), out, 0) == 0;
  bytes.resize(isWritten ? static_cast<size_t>(SDL_RWtell(out)) : 0);
  if (out) SDL_RWclose(out);
  return bytes;
}

Pixel Texture::Get(int x, int y) const {
  return Row(std::clamp(y, 0, height_ - 1))[std::clamp(x, 0, width_ - 1)];
}

void Texture::Set(int x, int y, Pixel pixel) {
  if (x >= 0 && y >= 0 && x < width_ && y < height_) Row(y)[x] = pixel;
}

}  // namespace tansy
