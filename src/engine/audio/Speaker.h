#pragma once

#include <cstdint>
#include <memory>

namespace tansy {

class AudioClip;

/// The sound device. Short sounds become waves, which are kept for as long as anyone holds their clip, and
/// have a channel of the mixer each; longer ones are read while they play. A sound that has run out, or
/// found no free channel, simply takes no more orders.
class Speaker {
 public:
  /// Without a device everything stays silent, with one line in the log.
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
