#pragma once

#include <istream>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace tansy {

/// A sound of the game: a WAV or Ogg Vorbis file. It is decoded only when the sound device plays it.
class AudioClip {
 public:
  /// Reads a sound file. Returns nullptr if it is missing or not a sound. The name of the clip is the file
  /// name without its extension.
  static std::shared_ptr<AudioClip> Load(const std::string& path);
  /// Creates a clip from the content of a sound file. Returns nullptr if the data is not a sound.
  static std::shared_ptr<AudioClip> Decode(std::string bytes, std::string name = "");

  const std::string& Name() const { return name_; }
  /// Returns the length in seconds; 0 if the sound is damaged. The first call reads it from the sound.
  float Length() const;
  /// Opens the encoded sound for reading, from its first byte.
  std::unique_ptr<std::istream> Open() const;

 private:
  explicit AudioClip(std::string name) : name_(std::move(name)) {}

  std::string name_;
  /// Path of the sound file; empty if `bytes_` holds the sound.
  std::string path_;
  std::string bytes_;
  mutable std::optional<float> length_;
};

}  // namespace tansy
