#pragma once

#include <memory>

#include "engine/assets/AssetFields.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Component.h"

namespace tansy {

/// Plays sounds; an object may have several. A clip runs for its length of
/// unscaled time, whether there is a sound device or not. Deactivating the source
/// ends its sounds.
class AudioSource final : public Component {
 public:
  const std::shared_ptr<const AudioClip>& Clip() const { return clip_; }
  /// Another clip ends the one that runs.
  void SetClip(std::shared_ptr<const AudioClip> clip);
  /// 0 to 1, heard at once, so that it can be faded.
  float Volume() const { return volume_; }
  void SetVolume(float volume) { volume_ = volume; }
  /// Counts from the next Play on.
  bool Loops() const { return loop_; }
  void SetLoop(bool loop) { loop_ = loop; }
  /// Plays by itself whenever the source becomes active.
  void SetPlayOnStart(bool on) { playOnStart_ = on; }

  /// From the beginning. Does nothing without a clip, or while inactive.
  void Play();
  /// Ends the clip and all one-shots.
  void Stop();
  /// Holds everything that the source plays at its place, until UnPause or Play.
  void Pause();
  void UnPause();
  /// Once, over whatever runs, at a share of the source's volume.
  void PlayOneShot(std::shared_ptr<const AudioClip> clip, float volume = 1);
  /// Whether the clip runs and is not paused; one-shots do not count.
  bool IsPlaying() const;

  void OnActivate() override;
  void OnDeactivate() override;
  void OnAppPause(bool paused) override;

  HAS_MEMBERS(AudioSource)

 private:
  std::shared_ptr<const AudioClip> clip_;
  float volume_ = 1;
  bool loop_ = false;
  bool playOnStart_ = false;
};

}  // namespace tansy
