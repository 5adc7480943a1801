#pragma once

#include "engine/audio/AudioSource.h"
#include "game/shell/audio/AudioClipSO.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// Plays the game's music and effects. The music has two layers, which fade in and out; the
/// second one belongs to the town's map and is silent over the board.
class AudioManager : public SceneSingleton<AudioManager> {
 public:
  /// Without the asset every entry is silent.
  static const AudioClipSO& audioClipSO();

  /// While the player's sounds are on.
  void PlayEffect(const AudioClipData& data);

  // What sounds already fades out first.
  void PlayAreaBGM();
  void PlayInMergeBGM(bool inLevel);
  void ChangeBGM(const AudioClipData& data);
  void PlayAccompaniment();

  // At once. Nothing plays for a missing entry, which is told in the log.
  void PlayBGM(const AudioClipData* background, const AudioClipData* accompaniment);
  void PlayAccompaniment(const AudioClipData* data);
  void StopBGM();
  /// Also ends an accompaniment that is still to come.
  void StopAccompaniment();

  /// After the player has switched the music on or off: it goes on silently.
  void ChangeActivePlayBGM();
  /// Around an ad.
  void pauseBGM();
  void resumeBGM();

  void OnCreate() override;

 private:
  /// One layer of the music.
  struct Layer {
    Ref<AudioSource> source;
    const AudioClipData* data = nullptr;
    bool isStopping = false;
  };
  using Switch = std::function<void(AudioManager&)>;

  static bool IsMusicOn();
  void Play(Layer& layer, const AudioClipData* data);
  void FadeOut(Layer& layer);
  void FadeToSwitch(Layer& layer);
  /// Waits for what still fades out, or lets what plays fade out, and then plays.
  Routine SwitchMusic(bool looksAtBoth, Switch play);
  Routine SwitchAccompaniment();

  Layer bgm_;
  Layer accompaniment_;
  RoutineHandle comingAccompaniment_;

  static inline RunState<std::shared_ptr<const AudioClipSO>> clips_;
};

}  // namespace tansy
