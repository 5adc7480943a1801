#pragma once

#include <optional>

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
  /// One of the game's own: `AudioManager::PlayEffect(&AudioClipSO::Button)`. Silent before there is
  /// a manager.
  static void PlayEffect(AudioClipData AudioClipSO::*effect);
  /// A button is being tapped: it clicks, unless another effect begins in this frame.
  void ClickUnlessHeard() { mayClick_ = true; }

  // What sounds already fades out first.
  void PlayAreaBGM();
  void PlayInMergeBGM(bool inLevel);
  void ChangeBGM(AudioClipData data);
  void PlayAccompaniment();

  // At once. Nothing plays for a missing entry, which is told in the log.
  void PlayBGM(const AudioClipData* background, const AudioClipData* accompaniment);
  void PlayAccompaniment(const AudioClipData* data);
  void StopBGM();
  /// Also keeps one from beginning that is still to come.
  void StopAccompaniment();

  /// After the player has switched the music on or off: it goes on silently.
  void ChangeActivePlayBGM();
  /// Around an ad.
  void pauseBGM();
  void resumeBGM();

  void OnCreate() override;
  void OnLateFrame() override;

 private:
  /// One layer of the music.
  struct Layer {
    Ref<AudioSource> source;
    /// What plays or is paused; none from a stop on, so that no switch brings it back.
    std::optional<AudioClipData> data;
    bool isStopping = false;
  };

  static bool IsMusicOn();
  void Play(Layer& layer, const AudioClipData* data);
  void FadeOut(Layer& layer);
  void FadeToSwitch(Layer& layer);
  /// Waits for what still fades out, or lets what plays fade out, and then plays.
  Routine SwitchMusic(bool looksAtBoth, AudioClipData background, bool withAccompaniment);
  Routine SwitchAccompaniment();

  bool mayClick_ = false;
  Layer bgm_;
  Layer accompaniment_;
  RoutineHandle comingAccompaniment_;
  /// How often the accompaniment was told to stop.
  int accompanimentStops_ = 0;

  static inline RunState<std::shared_ptr<const AudioClipSO>> clips_;
};

}  // namespace tansy
