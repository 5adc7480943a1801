#pragma once

#include <cstdint>
#include <memory>

namespace tansy {

class AudioClip;

/// The sound device. Short sounds are decoded as a whole, cached for as long as their clip exists, and played
/// on one mixer channel each; longer ones are streamed. Calls for a sound that has ended, or that found no
/// free channel, do nothing.
class Speaker {
 public:
  /// Opens the sound device. If there is none, logs a warning, and nothing is played.
  Speaker();
  ~Speaker();

  using Sound = uint64_t;
  Sound Start(const std::shared_ptr<const AudioClip>& clip, float volume, bool loop);
  void SetVolume(Sound sound, float volume);
  void SetPaused(Sound sound, bool paused);
  void Stop(Sound sound);

 private:
  struct Mixer;
  std::unique_ptr<Mixer> mixer_;
};

}  // namespace tansy
