#pragma once

#include <cstdint>
#include <memory>

namespace tansy {

class AudioClip;

/// The sound device. Each running sound has a channel of its own in the mixer; a
/// sound that has run out, or found no free channel, simply takes no more orders.
class Speaker {
 public:
  /// Without a device everything stays silent, with one line in the log.
  Speaker();
  ~Speaker();

  /// Once a frame: long clips are decoded beside the game and begin when they are ready.
  void Advance();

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
