#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace tansy {

/// One sound of the game: a WAV or Ogg Vorbis file, read when its length or its bytes are
/// first asked for, and kept as it is. It becomes a wave only when the sound device first
/// plays it.
class AudioClip {
 public:
  /// None for a file that is missing or no sound. Named like the file, without
  /// its extension.
  static std::shared_ptr<AudioClip> Load(const std::string& path);
  /// None for data that is no sound.
  static std::shared_ptr<AudioClip> Decode(std::string bytes, std::string name = "");

  const std::string& Name() const { return name_; }
  /// In seconds; 0 for a sound that turns out to be damaged.
  float Length() const { return Get().length; }
  const std::string& Bytes() const { return Get().bytes; }

 private:
  struct Sound {
    std::string bytes;
    float length;
  };
  explicit AudioClip(std::string name) : name_(std::move(name)) {}
  const Sound& Get() const;

  std::string name_;
  /// Where the sound is to come from.
  std::string path_;
  mutable std::optional<Sound> sound_;
};

}  // namespace tansy
