/*
 * Plays single effects and two looping layers of music, each with its own source. Public music
 * calls start routines that fade out what is playing, wait, and then call `Play`, which fades the
 * new clip in. The layers share this state: `data` tells whether a layer has music to restore, and
 * `isStopping` tells waiting routines that a fade-out is already running. `StopAccompaniment` also
 * cancels starts that are still waiting.
 */
#include "game/shell/audio/AudioManager.h"

#include "base/Log.h"
#include "engine/tween/Tween.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/manager/GameManager.h"
#include "sdk/foundation/services/AudioSystem.h"

namespace tansy {

COMPONENT(AudioManager)

namespace {

constexpr float FadeSeconds = 1;
/// Seconds to wait before new music starts, if the previous music is already fading out.
constexpr float HalfFade = 0.5f;

}  // namespace

// Loads the sounds on first use. After a failure, an empty set is stored, so later calls neither
// load again nor repeat the error.
const AudioClipSO& AudioManager::audioClipSO() {
  if (!*clips_) {
    AssetSystem::Instance().LoadAsset<AudioClipSO>("SO_AudioClip",
                                                   [](const auto& asset) { *clips_ = asset; });
    if (!*clips_) {
      Log::Error("AudioClipSO 无法找到！！！ (there is no data/SO_AudioClip.json; the game stays silent)");
      *clips_ = std::make_shared<AudioClipSO>();
    }
  }
  return **clips_;
}

void AudioManager::OnCreate() {
  for (Layer* const layer : {&bgm_, &accompaniment_}) {
    layer->source = Object().Add<AudioSource>();
    layer->source->SetPlayOnStart(false);
    layer->source->SetLoop(true);
    layer->source->SetVolume(0);
  }
  // Loads the sounds now, so that the first effect doesn't have to.
  audioClipSO();
}

// Without a game manager, music counts as on, whereas `PlayEffect` stays silent.
bool AudioManager::IsMusicOn() {
  const Ref<GameManager> game = GameManager::Instance();
  return !game || game->IsMusicOn();
}

void AudioManager::PlayEffect(const AudioClipData& data) {
  const Ref<GameManager> game = GameManager::Instance();
  if (!data.audioClip || !game || !game->AreEffectsOn()) return;
  // Reached only if the effect is really played. An effect without a clip leaves the default click
  // pending.
  mayClick_ = false;
  Osprey::Audio::AudioSystem::PlayOnce(data.audioClip, data.volumn);
}

void AudioManager::OnLateFrame() {
  // Clears the flag before playing, so several taps in one frame give one click.
  if (std::exchange(mayClick_, false)) PlayEffect(&AudioClipSO::Button);
}

void AudioManager::PlayEffect(AudioClipData AudioClipSO::*effect) {
  if (const Ref<AudioManager> audio = Instance()) audio->PlayEffect(audioClipSO().*effect);
}

void AudioManager::Play(Layer& layer, const AudioClipData* data) {
  if (!data) return Log::Error("bgm is null!");
  layer.data = *data;
  // An earlier fade must end first. Otherwise, it would keep changing the volume, and the
  // completion of a fade-out would stop the new clip.
  Tween::StopAll(layer.source);
  layer.source->SetVolume(0);
  layer.source->SetClip(data->audioClip);
  layer.source->Play();
  Tween::Volume(layer.source, IsMusicOn() ? data->volumn : 0, FadeSeconds);
}

void AudioManager::PlayBGM(const AudioClipData* background, const AudioClipData* accompaniment) {
  Play(bgm_, background);
  if (background) PlayAccompaniment(accompaniment);
}

void AudioManager::PlayAccompaniment(const AudioClipData* data) { Play(accompaniment_, data); }

void AudioManager::FadeOut(Layer& layer) {
  layer.isStopping = true;
  // Cleared at the start of the fade, so that `FadeToSwitch` can't raise the volume again while
  // the layer is fading out.
  layer.data.reset();
  Tween::StopAll(layer.source);
  Tween::Volume(layer.source, 0, FadeSeconds).OnComplete(this, [&layer] {
    layer.isStopping = false;
    layer.source->Stop();
  });
}

void AudioManager::StopBGM() {
  FadeOut(bgm_);
  FadeOut(accompaniment_);
}

void AudioManager::StopAccompaniment() {
  // The counter reaches a waiting `SwitchMusic`, whose handle isn't kept; stopping the handle ends
  // a waiting `SwitchAccompaniment`.
  ++accompanimentStops_;
  Stop(accompanimentRoutine_);
  // Fade out the accompaniment, the second layer of the music, even if it is paused for an ad. Otherwise, it
  // would resume after the ad.
  if (accompaniment_.data) FadeOut(accompaniment_);
}

// `background` is passed by value because the routine continues after its caller has returned,
// when a reference could be invalid.
Routine AudioManager::SwitchMusic(bool checksAccompaniment, AudioClipData background,
                                  bool withAccompaniment) {
  // Remembered before any wait. If it is 4 here and `StopAccompaniment` raises the counter to 5
  // during the fade, the comparison below fails and the accompaniment stays off.
  const int stops = accompanimentStops_;
  if (bgm_.isStopping || (checksAccompaniment && accompaniment_.isStopping)) {
    co_await RealSeconds(HalfFade);
  } else if (bgm_.source->IsPlaying()) {
    StopBGM();
    co_await RealSeconds(FadeSeconds);
  }
  // If `StopAccompaniment` was called while this routine waited, for example because the player has opened
  // the board, start only the background music.
  if (stops == accompanimentStops_)
    PlayBGM(&background, withAccompaniment ? &audioClipSO().BGM_Accompaniment : nullptr);
  else
    Play(bgm_, &background);
}

void AudioManager::PlayAreaBGM() {
  Start(SwitchMusic(/*checksAccompaniment=*/true, audioClipSO().BGM_Scenes, /*withAccompaniment=*/true));
}
void AudioManager::PlayInMergeBGM(bool inLevel) {
  Start(SwitchMusic(/*checksAccompaniment=*/false, audioClipSO().BGM_Scenes, /*withAccompaniment=*/!inLevel));
}
void AudioManager::ChangeBGM(AudioClipData data) {
  Start(SwitchMusic(/*checksAccompaniment=*/false, std::move(data), /*withAccompaniment=*/false));
}

void AudioManager::PlayAccompaniment() {
  // Ends an earlier start that is still waiting, so that the accompaniment doesn't begin twice.
  Stop(accompanimentRoutine_);
  accompanimentRoutine_ = Start(SwitchAccompaniment());
}

Routine AudioManager::SwitchAccompaniment() {
  if (accompaniment_.isStopping) {
    co_await RealSeconds(HalfFade);
  } else if (accompaniment_.source->IsPlaying()) {
    // Fades only this layer, so the background music isn't interrupted.
    FadeOut(accompaniment_);
    co_await RealSeconds(FadeSeconds);
  }
  PlayAccompaniment(&audioClipSO().BGM_Accompaniment);
}

void AudioManager::FadeToSwitch(Layer& layer) {
  // A stopped layer has no music to bring back.
  if (!layer.data) return;
  Tween::StopAll(layer.source);
  // Switching on fades in over one second, but switching off silences the layer at once.
  if (IsMusicOn())
    Tween::Volume(layer.source, layer.data->volumn, FadeSeconds);
  else
    layer.source->SetVolume(0);
}

void AudioManager::ChangeActivePlayBGM() {
  FadeToSwitch(bgm_);
  FadeToSwitch(accompaniment_);
}

// Leaves `data` set, so a paused layer still counts as having music for `StopAccompaniment` and
// `ChangeActivePlayBGM`.
void AudioManager::pauseBGM() {
  bgm_.source->Pause();
  accompaniment_.source->Pause();
}
void AudioManager::resumeBGM() {
  bgm_.source->UnPause();
  accompaniment_.source->UnPause();
}

}  // namespace tansy
