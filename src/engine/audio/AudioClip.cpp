#include "engine/audio/AudioClip.h"

#include <algorithm>
#include <cstdint>
#include <filesystem>
#include <optional>

#include "base/Log.h"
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

constexpr std::string_view VorbisPage = "OggS", VorbisFormat = "\x01vorbis";
/// How much of a file it takes to tell whether it is a sound.
constexpr size_t SoundsBeginning = 256;

bool IsWav(std::string_view bytes) { return bytes.starts_with("RIFF") && bytes.find("WAVE") == 8; }
bool IsVorbis(std::string_view bytes) {
  return bytes.starts_with(VorbisPage) &&
         bytes.substr(0, SoundsBeginning).find(VorbisFormat) != std::string_view::npos;
}

std::optional<float> WavLength(std::string_view bytes) {
  const uint64_t bytesPerSecond = NumberAt(WavChunk(bytes, "fmt "), 8, 4);
  if (!bytesPerSecond) return {};
  return static_cast<float>(static_cast<double>(WavChunk(bytes, "data").size()) /
                            static_cast<double>(bytesPerSecond));
}

/// The first page tells the rate, the last one the number of its last sample.
std::optional<float> VorbisLength(std::string_view bytes) {
  const size_t start = bytes.find(VorbisFormat), last = bytes.rfind(VorbisPage);
  const uint64_t rate = NumberAt(bytes, start + VorbisFormat.size() + 5, 4);
  const uint64_t samples = NumberAt(bytes, last + 6, 8);
  if (!rate || samples > rate * 24 * 3600) return {};
  return static_cast<float>(static_cast<double>(samples) / static_cast<double>(rate));
}

std::optional<float> LengthOf(std::string_view bytes) {
  if (IsWav(bytes)) return WavLength(bytes);
  return IsVorbis(bytes) ? VorbisLength(bytes) : std::nullopt;
}

}  // namespace

std::shared_ptr<AudioClip> AudioClip::Decode(std::string bytes, std::string name) {
  const std::optional<float> length = LengthOf(bytes);
  if (!length) return nullptr;
  const std::shared_ptr<AudioClip> clip(new AudioClip(std::move(name)));
  clip->sound_ = {std::move(bytes), *length};
  return clip;
}

std::shared_ptr<AudioClip> AudioClip::Load(const std::string& path) {
  const std::string start = Files::ReadStart(path, SoundsBeginning);
  if (!IsWav(start) && !IsVorbis(start)) return nullptr;
  const std::shared_ptr<AudioClip> clip(new AudioClip(std::filesystem::path(path).stem().string()));
  clip->path_ = path;
  return clip;
}

const AudioClip::Sound& AudioClip::Get() const {
  if (sound_) return *sound_;
  std::string bytes = Files::Read(path_).value_or("");
  const std::optional<float> length = LengthOf(bytes);
  if (!length) Log::Warning("[Audio] " + name_ + " is damaged: it stays silent.");
  return sound_.emplace(std::move(bytes), length.value_or(0));
}

}  // namespace tansy
