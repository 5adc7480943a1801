#pragma once

#include <memory>

namespace tansy {

class AudioClip;
class AudioSource;

/// The sounds that are playing. Audio sources start and stop them, and the engine advances them once per
/// frame. Without a window nothing can be heard, but every sound still lasts as long as its clip.
class Audio {
 public:
  /// Advances all sounds and removes the ones that have ended. Called by the engine once per frame.
  static void Advance(float seconds);
  /// Continues on another sound device, because the present one was unplugged. Looping sounds begin anew,
  /// all others end.
  static void ChangeDevice();

 private:
  friend class AudioSource;
  enum class Kind { Clip, OneShot };
  static void Start(AudioSource& source, std::shared_ptr<const AudioClip> clip, Kind kind, float volume);
  static void Stop(const AudioSource& source);
  static void StopClip(const AudioSource& source);
  static void SetPaused(const AudioSource& source, bool paused);
  static bool IsPlaying(const AudioSource& source);
  /// Pauses all sounds while the app is in the background. `suspended` is true when the app goes there, and
  /// false when it returns.
  static void Suspend(bool suspended);
};

}  // namespace tansy
