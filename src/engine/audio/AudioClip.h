#pragma once

#include <memory>
#include <string>
#include <string_view>

namespace tansy {

/// One sound of the game: a WAV or Ogg Vorbis file, kept as it is. It becomes a wave only
/// when the sound device first plays it; its length is known without one.
class AudioClip {
 public:
  /// None for a file that is missing or no sound. Named like the file, without
  /// its extension.
  static std::shared_ptr<AudioClip> Load(const std::string& path);
  /// None for data that is no sound.
  static std::shared_ptr<AudioClip> Decode(std::string bytes, std::string name = "");

  const std::string& Name() const { return name_; }
  /// In seconds.
  float Length() const { return length_; }
  const std::string& Bytes() const { return bytes_; }

 private:
  AudioClip(std::string bytes, std::string name, float length);

  std::string name_;
  std::string bytes_;
  float length_;
};

}  // namespace tansy
