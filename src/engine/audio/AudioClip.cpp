#include "engine/audio/AudioClip.h"

#include <algorithm>
#include <cstdint>
#include <filesystem>
#include <optional>

#include "engine/files/Files.h"

namespace tansy {

namespace {

/// A little-endian number of `size` bytes; 0 past the end.
uint64_t NumberAt(std::string_view bytes, size_t position, size_t size) {
  uint64_t number = 0;
  if (position + size > bytes.size()) return 0;
  for (size_t i = size; i-- > 0;) number = number << 8 | static_cast<unsigned char>(bytes[position + i]);
  return number;
}

/// The bytes of a chunk: a name of four letters, the size, the content.
std::string_view WavChunk(std::string_view bytes, std::string_view name) {
  for (size_t at = 12; at + 8 <= bytes.size();) {
    const size_t size = NumberAt(bytes, at + 4, 4);
    if (bytes.substr(at, 4) == name) return bytes.substr(at + 8, size);
    at += 8 + size + size % 2;
  }
  return {};
}

std::optional<float> WavLength(std::string_view bytes) {
  if (!bytes.starts_with("RIFF") || bytes.find("WAVE") != 8) return {};
  const uint64_t bytesPerSecond = NumberAt(WavChunk(bytes, "fmt "), 8, 4);
  if (!bytesPerSecond) return {};
  return static_cast<float>(static_cast<double>(WavChunk(bytes, "data").size()) /
                            static_cast<double>(bytesPerSecond));
}

/// The first page tells the rate, the last one the number of its last sample.
std::optional<float> VorbisLength(std::string_view bytes) {
  constexpr std::string_view page = "OggS", format = "\x01vorbis";
  const size_t start = bytes.substr(0, 256).find(format), last = bytes.rfind(page);
  if (!bytes.starts_with(page) || start == std::string_view::npos) return {};
  const uint64_t rate = NumberAt(bytes, start + format.size() + 5, 4), samples = NumberAt(bytes, last + 6, 8);
  if (!rate || samples > rate * 24 * 3600) return {};
  return static_cast<float>(static_cast<double>(samples) / static_cast<double>(rate));
}

}  // namespace

AudioClip::AudioClip(std::string bytes, std::string name, float length)
    : name_(std::move(name)), bytes_(std::move(bytes)), length_(length) {}

std::shared_ptr<AudioClip> AudioClip::Decode(std::string bytes, std::string name) {
  std::optional<float> length = WavLength(bytes);
  if (!length) length = VorbisLength(bytes);
  if (!length) return nullptr;
  return std::shared_ptr<AudioClip>(new AudioClip(std::move(bytes), std::move(name), *length));
}

std::shared_ptr<AudioClip> AudioClip::Load(const std::string& path) {
  std::optional<std::string> bytes = Files::Read(path);
  return bytes ? Decode(std::move(*bytes), std::filesystem::path(path).stem().string()) : nullptr;
}

}  // namespace tansy
