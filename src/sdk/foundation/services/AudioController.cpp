/*
 * Divides the audio sources of one object into channels for effects and for music.
 * `Routine_SetUpChannels` fills both lists over several steps; until then they are empty, and
 * playing does nothing. Effects are looked up in the catalogue given to `SetConfiguration`, while
 * music arrives as a clip and moves to the other channel with each call of `PlayMusic`. The
 * volumes are stored as well as applied, so they can be set before the channels exist.
 */
#include "sdk/foundation/services/AudioController.h"

#include "engine/core/Clock.h"
#include "engine/tween/Tween.h"
#include "sdk/foundation/assets/AssetLoaderService.h"

namespace tansy::Osprey::Audio {

COMPONENT(AudioController)
MEMBERS_OF(AudioController, soundVolume, musicVolume)

namespace {

constexpr size_t SoundChannelCount = 3;
constexpr size_t MusicChannelCount = 2;

}  // namespace

Routine AudioController::Routine_SetUpChannels() {
  // Uses the sources that the object already has, and adds one per step until there are five.
  Channels channels = Object().GetAll<AudioSource>();
  while (channels.size() < SoundChannelCount + MusicChannelCount) {
    channels.push_back(Object().Add<AudioSource>());
    co_await Seconds(Clock::FixedDt);
  }
  // The first three sources are for effects and the next two for music. Any others stay unused.
  soundChannels.assign(channels.begin(), channels.begin() + SoundChannelCount);
  musicChannels.assign(channels.begin() + SoundChannelCount,
                       channels.begin() + SoundChannelCount + MusicChannelCount);
  // Applies the stored volumes, because earlier calls of the setters found no channels.
  SetSoundVolume(soundVolume);
  SetMusicVolume(musicVolume);
  initSuccess = true;
}

void AudioController::OnDeactivate() {
  StopSound();
  StopMusic();
}

void AudioController::SetVolume(const Channels& channels, float volume) {
  for (const Ref<AudioSource>& channel : channels) channel->SetVolume(volume);
}

void AudioController::StopAll(const Channels& channels) {
  for (const Ref<AudioSource>& channel : channels) {
    channel->Stop();
    channel->SetClip(nullptr);
  }
}

// --- Effects -----------------------------------------------------------------------

void AudioController::SetSoundVolume(float volume) {
  soundVolume = volume;
  SetVolume(soundChannels, volume);
}

void AudioController::SetConfiguration(const std::shared_ptr<const AudioSoundConfigAsset>& configuration) {
  // `soundsDictionary` points to a part of the configuration, but keeps the whole configuration alive.
  soundsDictionary = configuration ? std::shared_ptr<const AudioSoundSerializableDictionary>(
                                         configuration, &configuration->SoundConfiguration())
                                   : nullptr;
}

void AudioController::PlaySound(const std::string& soundName) {
  SoundClip clip;
  if (soundChannels.empty() || !soundsDictionary || !soundsDictionary->TryGetValue(soundName, clip)) return;
  const auto playing = std::find_if(soundChannels.begin(), soundChannels.end(),
                                    [](const Ref<AudioSource>& channel) { return channel->IsPlaying(); });
  (playing == soundChannels.end() ? soundChannels.front() : *playing)->PlayOneShot(clip);
}

bool AudioController::IsPlaying(const std::string& soundName) const {
  for (const Ref<AudioSource>& channel : soundChannels)
    if (channel->Clip() && channel->Clip()->Name() == soundName) return channel->IsPlaying();
  return false;
}

// --- Music -------------------------------------------------------------------------

void AudioController::SetMusicVolume(float volume) {
  musicVolume = volume;
  SetVolume(musicChannels, volume);
}

void AudioController::PlayMusic(const SoundClip& clip) {
  if (musicChannels.empty()) return;
  const Ref<AudioSource> before = musicChannels[usedMusicChannelIndex];
  // Kept before the channel is cleared, because the clip is still needed to decide whether to
  // release it.
  const SoundClip oldClip = before->Clip();
  // A tween that still runs on this channel could otherwise go on changing it after the reset
  // below.
  Tween::StopAll(before);
  before->Stop();
  before->SetClip(nullptr);
  before->SetVolume(musicVolume);
  // With the same name, the asset is about to play again on the other channel, so it must stay
  // loaded.
  if (oldClip && (!clip || oldClip->Name() != clip->Name()))
    Addressable::AssetLoaderService::ReleaseAsset(oldClip);

  // With two channels, the index goes from 0 to 1 and back to 0.
  usedMusicChannelIndex = (usedMusicChannelIndex + 1) % musicChannels.size();
  const Ref<AudioSource> now = musicChannels[usedMusicChannelIndex];
  now->SetClip(clip);
  now->SetLoop(true);
  now->SetVolume(musicVolume);
  // During a pause, the clip is only prepared. `ResumeMusic` starts it.
  if (!isMusicPausing) now->Play();
}

void AudioController::PauseMusic() {
  // A second call during a pause changes nothing.
  if (std::exchange(isMusicPausing, true)) return;
  for (const Ref<AudioSource>& channel : musicChannels) channel->Pause();
}

void AudioController::ResumeMusic() {
  if (!std::exchange(isMusicPausing, false)) return;
  for (const Ref<AudioSource>& channel : musicChannels) channel->UnPause();
  // Music that was chosen during the pause hasn't been started yet, so `UnPause` doesn't play it. Start it
  // here.
  if (musicChannels.empty()) return;
  const Ref<AudioSource> now = musicChannels[usedMusicChannelIndex];
  if (!now->IsPlaying()) now->Play();
}

}  // namespace tansy::Osprey::Audio
