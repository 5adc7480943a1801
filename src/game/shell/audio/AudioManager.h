#pragma once

#include <optional>

#include "engine/audio/AudioSource.h"
#include "game/shell/audio/AudioClipSO.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// Plays the game's music and effects. The music has two layers, which fade in and out. The second layer, the
/// accompaniment, belongs to the town and is silent over the board.
class AudioManager : public SceneSingleton<AudioManager> {
 public:
  /// If the asset is missing, all entries are silent.
  static const AudioClipSO& audioClipSO();

  /// Plays an effect if the player's effects are on.
  void PlayEffect(const AudioClipData& data);
  /// Plays an effect of the game, such as `AudioManager::PlayEffect(&AudioClipSO::Button)`. Does nothing
  /// before the manager exists.
  static void PlayEffect(AudioClipData AudioClipSO::*effect);
  /// Called when a button is tapped. Plays the default click at the end of
  /// the frame, unless another effect starts before.
  void ClickUnlessHeard() { mayClick_ = true; }

  // These let the current music fade out first.
  void PlayAreaBGM();
  void PlayInMergeBGM(bool inLevel);
  void ChangeBGM(AudioClipData data);
  void PlayAccompaniment();

  // These start at once. For nullptr nothing plays, and an error is logged.
  void PlayBGM(const AudioClipData* background, const AudioClipData* accompaniment);
  void PlayAccompaniment(const AudioClipData* data);
  void StopBGM();
  /// Also cancels an accompaniment that is about to start.
  void StopAccompaniment();

  /// Called after the player has switched the music on or off. When it is off, the music continues silently.
  void ChangeActivePlayBGM();
  /// Called before and after an ad.
  void pauseBGM();
  void resumeBGM();

  void OnCreate() override;
  void OnLateFrame() override;

 private:
  /// One layer of the music.
  struct Layer {
    Ref<AudioSource> source;
    /// The entry that is playing or paused. Empty after a stop, so that
    /// switching the music on doesn't bring it back.
    std::optional<AudioClipData> data;
    bool isStopping = false;
  };

  static bool IsMusicOn();
  void Play(Layer& layer, const AudioClipData* data);
  void FadeOut(Layer& layer);
  void FadeToSwitch(Layer& layer);
  /// Lets the current music fade out, or waits for a fade that is already running, then plays the new music.
  /// If `looksAtBoth` is set, also waits for an accompaniment that is fading out.
  Routine SwitchMusic(bool looksAtBoth, AudioClipData background, bool withAccompaniment);
  Routine SwitchAccompaniment();

  bool mayClick_ = false;
  Layer bgm_;
  Layer accompaniment_;
  RoutineHandle comingAccompaniment_;
  /// Number of times that the accompaniment was stopped.
  int accompanimentStops_ = 0;

  static inline RunState<std::shared_ptr<const AudioClipSO>> clips_;
};

}  // namespace tansy
