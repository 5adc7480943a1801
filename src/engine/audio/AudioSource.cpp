/*
 * Passes a source's calls on to `Audio`, which holds the playing sounds and finds those of this
 * source by its address.
 */
#include "engine/audio/AudioSource.h"

#include "engine/audio/Audio.h"

namespace tansy {

COMPONENT(AudioSource)
MEMBERS_OF(AudioSource, clip_, volume_, loop_, playOnStart_)

void AudioSource::SetClip(std::shared_ptr<const AudioClip> clip) {
  if (clip == clip_) return;
  Audio::StopClip(*this);
  clip_ = std::move(clip);
}

void AudioSource::Play() {
  // A second call restarts the clip instead of layering it, while one-shots play on.
  Audio::StopClip(*this);
  if (clip_ && IsActive()) Audio::Start(*this, clip_, Audio::Kind::Clip, 1);
}

void AudioSource::Stop() { Audio::Stop(*this); }
void AudioSource::Pause() { Audio::SetPaused(*this, true); }
void AudioSource::UnPause() { Audio::SetPaused(*this, false); }

void AudioSource::PlayOneShot(std::shared_ptr<const AudioClip> clip, float volume) {
  if (clip && IsActive()) Audio::Start(*this, std::move(clip), Audio::Kind::OneShot, volume);
}

bool AudioSource::IsPlaying() const { return Audio::IsPlaying(*this); }

void AudioSource::OnActivate() {
  if (playOnStart_) Play();
}
void AudioSource::OnDeactivate() { Audio::Stop(*this); }
// This affects the sounds of all sources. Several sources may repeat it, because it sets a state
// and doesn't toggle one.
void AudioSource::OnAppPause(bool paused) { Audio::Suspend(paused); }

}  // namespace tansy
