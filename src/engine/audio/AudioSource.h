#pragma once

#include <memory>

#include "engine/assets/AssetFields.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Component.h"

namespace tansy {

/// Plays sounds; an object may have several sources. Every clip takes its full length in real time, even
/// without a sound device and whatever the time scale of the game is. Deactivating the source stops its
/// sounds.
class AudioSource final : public Component {
 public:
  const std::shared_ptr<const AudioClip>& Clip() const { return clip_; }
  /// Sets the clip that `Play` starts, and stops the previous clip. Does nothing if `clip` is already set.
  void SetClip(std::shared_ptr<const AudioClip> clip);
  /// The volume, from 0 to 1. A change also affects sounds that are already playing, so the volume can be
  /// faded.
  float Volume() const { return volume_; }
  void SetVolume(float volume) { volume_ = volume; }
  /// Whether the clip repeats. A change takes effect at the next `Play`.
  bool Loops() const { return loop_; }
  void SetLoop(bool loop) { loop_ = loop; }
  /// Sets whether the clip starts each time the source becomes active.
  void SetPlayOnStart(bool on) { playOnStart_ = on; }

  /// Plays the clip from its beginning. Does nothing without a clip, or while the source is inactive.
  void Play();
  /// Stops the clip and all sounds that `PlayOneShot` has started.
  void Stop();
  /// Pauses the clip and all sounds that `PlayOneShot` has started.
  void Pause();
  void UnPause();
  /// Plays `clip` once, on top of all other sounds. `volume` is a fraction of the source's volume.
  void PlayOneShot(std::shared_ptr<const AudioClip> clip, float volume = 1);
  /// Whether the clip is playing and not paused. Sounds that `PlayOneShot` has started don't count.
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
