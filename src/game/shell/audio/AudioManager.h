#pragma once

#include <optional>

#include "engine/audio/AudioSource.h"
#include "game/shell/audio/AudioClipSO.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// Plays the game's music and effects. The music has two layers, which fade in and out. The second layer, the
/// accompaniment, plays in town and is silent while the board is open.
class AudioManager : public SceneSingleton<AudioManager> {
 public:
  /// Returns the game's sounds. If the asset is missing, all entries are silent.
  static const AudioClipSO& audioClipSO();

  /// Plays an effect, unless the player has switched effects off.
  void PlayEffect(const AudioClipData& data);
  /// Plays an effect of the game, such as `AudioManager::PlayEffect(&AudioClipSO::Button)`. Does nothing if
  /// the manager doesn't exist yet.
  static void PlayEffect(AudioClipData AudioClipSO::*effect);
  /// Called when a button is tapped. Plays the default click at the end of the frame, unless another effect
  /// has started by then.
  void ClickUnlessHeard() { mayClick_ = true; }

  // Fade out the current music, then start the new music.
  void PlayAreaBGM();
  void PlayInMergeBGM(bool inLevel);
  void ChangeBGM(AudioClipData data);
  void PlayAccompaniment();

  // Take effect immediately. If an argument is nullptr, an error is logged and that layer of the music stays
  // as it is.
  void PlayBGM(const AudioClipData* background, const AudioClipData* accompaniment);
  void PlayAccompaniment(const AudioClipData* data);
  void StopBGM();
  /// Stops the accompaniment, including one that is waiting to start.
  void StopAccompaniment();

  /// Called after the player has switched the music on or off. When it is off, the music continues silently.
  void ChangeActivePlayBGM();
  /// Called before an ad.
  void pauseBGM();
  /// Called after an ad.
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
  /// Fades out the current music, or waits for a fade that is already running, then plays the new music. If
  /// `looksAtBoth` is set, also waits if only the accompaniment is fading out.
  Routine SwitchMusic(bool looksAtBoth, AudioClipData background, bool withAccompaniment);
  Routine SwitchAccompaniment();

  bool mayClick_ = false;
  Layer bgm_;
  Layer accompaniment_;
  RoutineHandle comingAccompaniment_;
  /// Number of times that the accompaniment was stopped. Shows `SwitchMusic` whether it was stopped during
  /// the wait.
  int accompanimentStops_ = 0;

  static inline RunState<std::shared_ptr<const AudioClipSO>> clips_;
};

}  // namespace tansy
