#pragma once

#include <any>
#include <string>
#include <unordered_map>
#include <vector>

#include "base/RunState.h"
#include "engine/audio/AudioSource.h"

namespace tansy {

enum class MapType : int32_t;
enum class SceneType;

/// A set of audio clips in a template, which are found by name. Unused by this game.
class AudioClipsHolder : public Component {
 public:
  std::vector<std::shared_ptr<const AudioClip>> soundList;
  std::shared_ptr<const AudioClip> TryGetAudioClip(const std::string& name) const;

  void OnBegin() override;

  HAS_MEMBERS(AudioClipsHolder)

 private:
  std::unordered_map<std::string, std::shared_ptr<const AudioClip>> audioPool;
};

/// An older class that plays background music from the folder "Musics/". This game has no such folder, so the
/// class is silent. Use `AudioManager` for music and sounds.
class SoundManager : public Component {
 public:
  static Ref<SoundManager> Instance() { return *instance_; }
  static void InitInstance();

  Ref<AudioSource> bgMusic;
  Ref<AudioSource> sound;
  Ref<AudioClipsHolder> common;
  /// The audio clips that belong to the current scene (map or level).
  Ref<AudioClipsHolder> sceneBased;
  /// Seconds that a track takes to fade in or out.
  float fadeInOutTimeMax = 1;

  /// Plays a track. If it is already playing, it continues. If `overrideMode` is true, a sequence started by
  /// `PlayOrderedBgm` ends.
  void PlayBGMusic(const std::string& name, bool loop, bool overrideMode);
  void StopBGMusic();
  void ResumeBGMusic();
  /// Plays tracks one after another, and repeats the last one.
  void PlayOrderedBgm(std::vector<std::string> names);
  void StopOrderedBgm() { Stop(orderBgm); }
  void PlayMapBGM(MapType mapType);
  void OnSceneSwitched(SceneType scene);
  void OnMusicChanged(const std::any& value);

  static std::shared_ptr<const AudioClip> LoadMusicClip(const std::string& namePath);
  void SetBGVol(float volume) { bgMusic->SetVolume(volume); }
  float GetBGVol() const { return bgMusic ? bgMusic->Volume() : 0; }
  // Sound effects. These functions do nothing.
  void WindowOpen() {}
  void WindowClose() {}
  void GainCoins() {}

  void OnCreate() override;
  void OnDispose() override;
  void OnFrame() override;

  // --- Legacy, in SoundManager.Legacy.cpp. Unused by this game. ---------------------------------

  // Background music for the levels and purchases of an earlier game. `_currLevelBgMusic`, the level's own
  // track, is always empty. Sequences that end with it therefore play only their first track.
  void PlayLevelContinue() { PlayOrderedBgm({"Extra Moves Ver 1", _currLevelBgMusic}); }
  void PlayOpeningMelody() { PlayOrderedBgm({"Opening Melody Ver 1", "Nature_Ambience"}); }
  void PlayPurchaseCoins() { PlayOrderedBgm({"Purchase_Coins", "BGM_map"}); }
  void PlayPurchaseCoinsInLevel() { PlayOrderedBgm({"Purchase_Coins", _currLevelBgMusic}); }
  void PlayJammingTimeBGM() { PlayBGMusic("VictoryLoopVer1", /*loop=*/false, /*overrideMode=*/true); }
  void PlayLevelWinBGM() { PlayBGMusic("VictoryLoopEndVer1", /*loop=*/false, /*overrideMode=*/true); }
  void PlayLevelFailBGM() { PlayBGMusic("Defeat", /*loop=*/false, /*overrideMode=*/true); }
  void PlayAdd5MovesBGM() { PlayBGMusic("Out_Of_Moves", /*loop=*/false, /*overrideMode=*/true); }

  std::shared_ptr<const AudioClip> GetCatchedAudioClip(const std::string& name) const;
  Ref<AudioClipsHolder> LoadAudioHolder(const std::string& name);
  /// Stores that the sound `id` starts now. Returns false if it already started less than 0.1 seconds ago, so
  /// that the caller doesn't play it again.
  bool SetStartTime(int id);

  // Sound effects. These functions do nothing.
  void PlaySound(const std::string& /*name*/, float /*delay*/ = 0, float /*volumeScale*/ = 1) {}
  void PlaySound(const std::shared_ptr<const AudioClip>& /*clip*/, float /*delay*/ = 0,
                 float /*volumeScale*/ = 1) {}
  void PlaySoundBundle(const std::string& /*path*/, float /*delay*/ = 0, float /*volumeScale*/ = 1) {}
  void ButtonOn() {}
  void ButtonOff() {}
  void SpendCoins() {}
  void GainLife() {}
  void GainStar() {}
  void SpendStar() {}

  HAS_MEMBERS(SoundManager)

 private:
  enum class Fade { None, In, Out };
  Routine PlayInOrder(std::vector<std::string> names);

  std::string bgMusicName;
  std::unordered_map<int, double> _startTimes;
  Fade fade_ = Fade::None;
  float fadeInOutTime = 0;
  RoutineHandle orderBgm;
  std::string _currLevelBgMusic;

  static inline RunState<Ref<SoundManager>> instance_;
};

}  // namespace tansy
