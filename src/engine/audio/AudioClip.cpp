#include "engine/audio/AudioClip.h"

#include <algorithm>
#include <cstdint>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <sstream>

#include "base/Log.h"
#include "engine/audio/VorbisReader.h"
#include "engine/files/Files.h"

namespace tansy {

namespace {

/// Reads a little-endian number of `size` bytes; returns 0 if it would reach past the end.
uint64_t NumberAt(std::string_view bytes, size_t position, size_t size) {
  uint64_t number = 0;
  if (position + size > bytes.size()) return 0;
  for (size_t i = size; i-- > 0;) number = number << 8 | static_cast<unsigned char>(bytes[position + i]);
  return number;
}

/// Returns the content of the chunk with this name of four letters; empty if there is no such chunk.
std::string_view WavChunk(std::string_view bytes, std::string_view name) {
  for (size_t at = 12; at + 8 <= bytes.size();) {
    const size_t size = NumberAt(bytes, at + 4, 4);
    if (bytes.substr(at, 4) == name) return bytes.substr(at + 8, size);
    at += 8 + size + size % 2;
  }
  return {};
}

constexpr std::string_view VorbisPage = "OggS", VorbisFormat = "\x01vorbis";
/// Number of bytes at the start of a file that are enough to recognise a sound.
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

/// Returns the length in seconds; nullopt if the data is not a sound.
std::optional<float> LengthOf(const AudioClip& clip) {
  if (const auto vorbis = VorbisReader::Open(clip.Open())) return vorbis->Length();
  const std::string bytes(std::istreambuf_iterator<char>(*clip.Open()), {});
  return IsWav(bytes) ? WavLength(bytes) : std::nullopt;
}

}  // namespace

std::shared_ptr<AudioClip> AudioClip::Decode(std::string bytes, std::string name) {
  const std::shared_ptr<AudioClip> clip(new AudioClip(std::move(name)));
  clip->bytes_ = std::move(bytes);
  clip->length_ = LengthOf(*clip);
  return clip->length_ ? clip : nullptr;
}

std::shared_ptr<AudioClip> AudioClip::Load(const std::string& path) {
  const std::string start = Files::ReadStart(path, SoundsBeginning);
  if (!IsWav(start) && !IsVorbis(start)) return nullptr;
  const std::shared_ptr<AudioClip> clip(new AudioClip(std::filesystem::path(path).stem().string()));
  clip->path_ = path;
  return clip;
}

float AudioClip::Length() const {
  if (!length_) {
    length_ = LengthOf(*this);
    if (!length_) Log::Warning("[Audio] " + name_ + " is damaged: it stays silent.");
  }
  return *(length_ ? length_ : length_.emplace(0));
}

std::unique_ptr<std::istream> AudioClip::Open() const {
  if (path_.empty()) return std::make_unique<std::istringstream>(bytes_);
  return std::make_unique<std::ifstream>(path_, std::ios::binary);
}

}  // namespace tansy
