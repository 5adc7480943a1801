#include "engine/graphics/Png.h"

#include <algorithm>
#include <memory>
#include <zlib.h>

namespace tansy {

namespace {

constexpr size_t SignatureSize = 8;
/// Sizes in bytes. A PNG chunk consists of a head with its length and name, the data, and a checksum.
constexpr size_t HeadSize = 8, ChecksumSize = 4;

/// Calls `take` with the name and the bytes of each chunk. Returns false if the file ends before its last
/// chunk, IEND, is complete.
template <class Take>
bool VisitChunks(std::string_view png, Take take) {
  for (size_t at = SignatureSize; at + HeadSize + ChecksumSize <= png.size();) {
    size_t size = 0;
    for (const char byte : png.substr(at, 4)) size = size << 8 | static_cast<unsigned char>(byte);
    size += HeadSize + ChecksumSize;
    if (size > png.size() - at) return false;
    const std::string_view name = png.substr(at + 4, 4);
    take(name, png.substr(at, size));
    if (name == "IEND") return true;
    at += size;
  }
  return false;
}

}  // namespace

std::optional<std::string> PlainPng(std::string_view png) {
  static constexpr std::string_view Needed[] = {"IHDR", "PLTE", "tRNS", "IDAT", "IEND"};
  std::string plain(png.substr(0, SignatureSize));
  const bool isWhole = VisitChunks(png, [&plain](std::string_view name, std::string_view chunk) {
    if (std::ranges::find(Needed, name) != std::end(Needed)) plain += chunk;
  });
  return isWhole ? std::optional(std::move(plain)) : std::nullopt;
}

bool PngUnpacksTo(std::string_view png, size_t most) {
  std::string packed;
  VisitChunks(png, [&packed](std::string_view name, std::string_view chunk) {
    if (name == "IDAT") packed += chunk.substr(HeadSize, chunk.size() - HeadSize - ChecksumSize);
  });
  const auto unpacked = std::make_unique_for_overwrite<Bytef[]>(most);
  uLongf size = most;
  return uncompress(unpacked.get(), &size, reinterpret_cast<const Bytef*>(packed.data()), packed.size()) ==
         Z_OK;
}

}  // namespace tansy
