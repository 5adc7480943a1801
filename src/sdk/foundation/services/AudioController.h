#pragma once

#include "engine/audio/AudioSource.h"
#include "sdk/foundation/services/AudioSoundConfigAsset.h"
#include "sdk/foundation/util/Singleton.h"

namespace tansy::Osprey::Audio {

/// Plays sound effects by name, and music on two alternating channels. Only works in a scene that contains
/// this component, beginning a few frames after the scene's start. Unused by this game.
class AudioController : public Singleton<AudioController> {
 public:
  bool IsInitSuccess() const { return initSuccess; }
  void SetConfiguration(const std::shared_ptr<const AudioSoundConfigAsset>& configuration);

  void PlaySound(const std::string& soundName);
  /// Always returns false for sounds that `PlaySound` has started. Only notices clips that the template has
  /// set on this object's audio sources.
  bool IsPlaying(const std::string& soundName) const;
  void SetSoundVolume(float volume);
  void SetMusicVolume(float volume);

  /// Stops the current music, and plays the clip on the other channel. The previous clip is released, unless
  /// it has the same name.
  void PlayMusic(const SoundClip& clip);
  void StopSound() { StopAll(soundChannels); }
  void StopMusic() { StopAll(musicChannels); }
  void PauseMusic();
  void ResumeMusic();

  void OnBegin() override { Start(Routine_SetUpChannels()); }
  void OnDeactivate() override;

  HAS_MEMBERS(AudioController)

 private:
  using Channels = std::vector<Ref<AudioSource>>;
  Routine Routine_SetUpChannels();
  static void SetVolume(const Channels& channels, float volume);
  static void StopAll(const Channels& channels);

  Channels soundChannels;
  Channels musicChannels;
  float soundVolume = 0.2f;
  float musicVolume = 0.28f;
  size_t usedMusicChannelIndex = 0;
  bool isMusicPausing = false;
  bool initSuccess = false;
  std::shared_ptr<const AudioSoundSerializableDictionary> soundsDictionary;
};

}  // namespace tansy::Osprey::Audio
