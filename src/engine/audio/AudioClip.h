#pragma once

#include <istream>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace tansy {

/// One sound of the game: a WAV or Ogg Vorbis file. It stays where it is until the sound device plays it.
class AudioClip {
 public:
  /// None for a file that is missing or no sound. Named like the file, without
  /// its extension.
  static std::shared_ptr<AudioClip> Load(const std::string& path);
  /// None for data that is no sound.
  static std::shared_ptr<AudioClip> Decode(std::string bytes, std::string name = "");

  const std::string& Name() const { return name_; }
  /// In seconds, read when it is first asked for; 0 for a sound that turns out to be damaged.
  float Length() const;
  /// The file, from its first byte on.
  std::unique_ptr<std::istream> Open() const;

 private:
  explicit AudioClip(std::string name) : name_(std::move(name)) {}

  std::string name_;
  /// Where the sound lies: in a file, or here.
  std::string path_;
  std::string bytes_;
  mutable std::optional<float> length_;
};

}  // namespace tansy
