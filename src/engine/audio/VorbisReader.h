#pragma once

#include <cstdint>
#include <istream>
#include <memory>
#include <span>

struct OggVorbis_File;

namespace tansy {

/// Reads an Ogg Vorbis sound bit by bit.
class VorbisReader {
 public:
  /// None for data that is no such sound.
  static std::unique_ptr<VorbisReader> Open(std::unique_ptr<std::istream> data);
  ~VorbisReader();

  int Rate() const;
  int Channels() const;
  /// In seconds.
  float Length() const;

  /// The next samples, of all channels in turn. Gives their number, which may be less than what would
  /// fit; 0 at the end, or where nothing more can be read. Damaged places are left out.
  size_t Read(std::span<int16_t> samples);
  void Restart();

 private:
  explicit VorbisReader(std::unique_ptr<std::istream> data);

  std::unique_ptr<std::istream> data_;
  std::unique_ptr<OggVorbis_File> file_;
};

}  // namespace tansy
