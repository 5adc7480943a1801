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
  /// Plays an effect of the game, such as `AudioManager::PlayEffect(&AudioClipSO::Button)`, unless the player
  /// has switched effects off.
  static void PlayEffect(AudioClipData AudioClipSO::*effect);
  /// Called when a button is tapped. Plays the default click at the end of the frame, unless another effect
  /// has started by then.
  void ClickUnlessHeard() { mayClick_ = true; }

  /// Fades out the current music, then plays the game's background music with its accompaniment.
  void PlayAreaBGM();
  /// Like `PlayAreaBGM`, but without the accompaniment if `inLevel` is true. Unused by this game.
  void PlayInMergeBGM(bool inLevel);
  /// Fades out the current music, then plays `data` without an accompaniment. Unused by this game.
  void ChangeBGM(AudioClipData data);
  /// Plays the accompaniment from its beginning, while the background music continues.
  void PlayAccompaniment();

  // These functions start new music without fading out the current music first. If a clip is nullptr, an
  // error is logged, and that layer of the music doesn't change. If `background` is nullptr, neither layer
  // changes.
  void PlayBGM(const AudioClipData* background, const AudioClipData* accompaniment);
  void PlayAccompaniment(const AudioClipData* data);
  /// Fades out both layers of the music.
  void StopBGM();
  /// Stops the accompaniment, which is the second layer of the music. If the accompaniment is still waiting
  /// to start, it no longer starts.
  void StopAccompaniment();

  /// Called after the player has switched the music on or off. When it is off, the music continues silently.
  void ChangeActivePlayBGM();
  /// Pauses the music. Called before an ad is shown.
  void pauseBGM();
  /// Resumes the music. Called after an ad was shown.
  void resumeBGM();

  void OnCreate() override;
  void OnLateFrame() override;

 private:
  /// One layer of the music.
  struct Layer {
    Ref<AudioSource> source;
    /// The music that this layer is playing or has paused. Empty after a stop, so that the music isn't heard
    /// again when the player switches music on.
    std::optional<AudioClipData> data;
    bool isStopping = false;
  };

  static bool IsMusicOn();
  void Play(Layer& layer, const AudioClipData* data);
  void FadeOut(Layer& layer);
  void FadeToSwitch(Layer& layer);
  /// Fades out the current music, then plays `background`, with the accompaniment if `withAccompaniment` is
  /// true. If the background music is already fading out, the new music starts after half a second. If
  /// `checksAccompaniment` is true, this also applies if only the accompaniment is fading out.
  Routine SwitchMusic(bool checksAccompaniment, AudioClipData background, bool withAccompaniment);
  Routine SwitchAccompaniment();

  bool mayClick_ = false;
  Layer bgm_;
  Layer accompaniment_;
  RoutineHandle accompanimentRoutine_;
  /// Number of calls of `StopAccompaniment`. If the number changes while `SwitchMusic` waits for a fade,
  /// `SwitchMusic` starts only the background music.
  int accompanimentStops_ = 0;

  static inline RunState<std::shared_ptr<const AudioClipSO>> clips_;
};

}  // namespace tansy
