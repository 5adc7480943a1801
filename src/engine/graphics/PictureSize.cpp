#include "engine/graphics/PictureSize.h"

#include <cstdint>

namespace tansy {

namespace {

using namespace std::string_view_literals;

/// Returns the byte at this position, or 0 past the end.
uint32_t Byte(std::string_view bytes, size_t at) {
  return at < bytes.size() ? static_cast<unsigned char>(bytes[at]) : 0;
}
int HighFirst(std::string_view bytes, size_t at, int count) {
  uint32_t value = 0;
  for (int i = 0; i < count; ++i) value = value << 8 | Byte(bytes, at++);
  return static_cast<int>(value & 0x7FFFFFFF);
}
int LowFirst(std::string_view bytes, size_t at, int count) {
  uint32_t value = 0;
  for (int i = 0; i < count; ++i) value |= Byte(bytes, at++) << 8 * i;
  return static_cast<int>(value);
}

/// Returns the size of the picture in a JPEG file. The size is stored in one of the segments before the
/// pixels.
std::optional<PictureSize> InJpeg(std::string_view bytes) {
  for (size_t at = 2; at < bytes.size();) {
    at = bytes.find('\xFF', at);
    at = bytes.find_first_not_of('\xFF', at);
    if (at >= bytes.size()) break;
    const uint32_t marker = Byte(bytes, at++);
    const bool stands = marker <= 0x01 || (marker >= 0xD0 && marker <= 0xD7);
    // Files with arithmetic coding are refused: hardly any program writes them, and they take many times as
    // long to decode as others.
    const bool isArithmetic = marker >= 0xC9 && marker <= 0xCF && marker != 0xCC;
    if (isArithmetic) break;
    const bool begins = marker >= 0xC0 && marker <= 0xC7 && marker != 0xC4;
    if (begins)
      return PictureSize{HighFirst(bytes, at + 5, 2), HighFirst(bytes, at + 3, 2), PictureKind::Jpeg};
    if (!stands) at += static_cast<size_t>(HighFirst(bytes, at, 2));
  }
  return std::nullopt;
}

std::optional<PictureSize> InWebP(std::string_view bytes) {
  const std::string_view chunk = bytes.substr(12, 4);
  const auto size = [](int width, int height) { return PictureSize{width, height, PictureKind::WebP}; };
  if (chunk == "VP8X") return size(LowFirst(bytes, 24, 3) + 1, LowFirst(bytes, 27, 3) + 1);
  if (chunk == "VP8 ") return size(LowFirst(bytes, 26, 2) & 0x3FFF, LowFirst(bytes, 28, 2) & 0x3FFF);
  if (chunk != "VP8L") return std::nullopt;
  const int both = LowFirst(bytes, 21, 4);
  return size((both & 0x3FFF) + 1, (both >> 14 & 0x3FFF) + 1);
}

}  // namespace

std::optional<PictureSize> ReadPictureSize(std::string_view bytes) {
  // A PNG file has its size in the chunk IHDR, which has to be the first chunk.
  if (bytes.starts_with("\x89PNG\r\n\x1A\n\0\0\0\x0DIHDR"sv))
    return PictureSize{HighFirst(bytes, 16, 4), HighFirst(bytes, 20, 4), PictureKind::Png};
  if (bytes.starts_with("\xFF\xD8\xFF"sv)) return InJpeg(bytes);
  if (bytes.size() > 30 && bytes.starts_with("RIFF"sv) && bytes.substr(8, 4) == "WEBP") return InWebP(bytes);
  return std::nullopt;
}

}  // namespace tansy
