#pragma once

#include <memory>

namespace tansy {

class AudioClip;
class AudioSource;

/// Everything that sounds at the moment. Sources begin and end it; the engine
/// moves it on once a frame. With a window it is also heard.
class Audio {
 public:
  /// The engine's audio pass: clips run for their length, heard or not.
  static void Advance(float seconds);

 private:
  friend class AudioSource;
  enum class Kind { Clip, OneShot };
  static void Start(AudioSource& source, std::shared_ptr<const AudioClip> clip, Kind kind, float volume);
  static void Stop(const AudioSource& source);
  static void StopClip(const AudioSource& source);
  static void SetPaused(const AudioSource& source, bool paused);
  static bool IsPlaying(const AudioSource& source);
  /// While the app is in the background the device is silent, and no frame moves the clips.
  static void Suspend(bool suspended);
};

}  // namespace tansy
