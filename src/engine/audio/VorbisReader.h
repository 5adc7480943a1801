#pragma once

#include <cstdint>
#include <istream>
#include <memory>
#include <span>

struct OggVorbis_File;

namespace tansy {

/// Decodes an Ogg Vorbis sound piece by piece.
class VorbisReader {
 public:
  /// Opens a sound for reading. Returns nullptr if the data is not an Ogg Vorbis sound.
  static std::unique_ptr<VorbisReader> Open(std::unique_ptr<std::istream> data);
  ~VorbisReader();

  int SampleRate() const;
  int Channels() const;
  /// Returns the length of the whole sound in seconds.
  float Length() const;

  /// Decodes the next samples, with the channels interleaved, and returns their number. It may be less than
  /// fits; 0 means that the sound has ended or can't be read any further. Damaged parts are skipped.
  size_t Read(std::span<int16_t> samples);
  void Restart();

 private:
  explicit VorbisReader(std::unique_ptr<std::istream> data);

  std::unique_ptr<std::istream> data_;
  std::unique_ptr<OggVorbis_File> file_;
};

}  // namespace tansy
