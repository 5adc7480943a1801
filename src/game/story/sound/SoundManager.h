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

/// Clips that a template carries, found by their names.
class AudioClipsHolder : public Component {
 public:
  std::vector<std::shared_ptr<const AudioClip>> soundList;
  std::shared_ptr<const AudioClip> TryGetAudioClip(const std::string& name) const;

  void OnBegin() override;

  HAS_MEMBERS(AudioClipsHolder)

 private:
  std::unordered_map<std::string, std::shared_ptr<const AudioClip>> audioPool;
};

/// The older player of background tracks, beside the audio manager. It fades tracks that
/// lie in "Musics", and follows the music switch of the user model. Its sounds were taken out:
/// who asks for one hears nothing.
class SoundManager : public Component {
 public:
  static Ref<SoundManager> Instance() { return *instance_; }
  static void InitInstance();

  Ref<AudioSource> bgMusic;
  Ref<AudioSource> sound;
  Ref<AudioClipsHolder> common;
  /// The clips of the scene that is open.
  Ref<AudioClipsHolder> sceneBased;
  /// Seconds from silence to full volume.
  float fadeInOutTimeMax = 1;

  /// The track that plays goes on. With `overrideMode` a sequence of tracks ends.
  void PlayBGMusic(const std::string& name, bool loop, bool overrideMode);
  void StopBGMusic();
  void ResumeBGMusic();
  /// One after another; the last one again and again.
  void PlayOrderedBgm(std::vector<std::string> names);
  void StopOrderedBgm() { Stop(orderBgm); }
  void PlayMapBGM(MapType mapType);
  void OnSceneSwitched(SceneType scene);
  void OnMusicChanged(const std::any& value);

  static std::shared_ptr<const AudioClip> LoadMusicClip(const std::string& namePath);
  void SetBGVol(float volume) { bgMusic->SetVolume(volume); }
  float GetBGVol() const { return bgMusic ? bgMusic->Volume() : 0; }
  // Silent, all of them.
  void WindowOpen() {}
  void WindowClose() {}
  void GainCoins() {}

  void OnCreate() override;
  void OnDispose() override;
  void OnFrame() override;

  // --- What only an earlier game asked of it; SoundManager.Legacy.cpp ---------------------------

  // The tracks of a level and of its ends. Those that come back to the level's own music are
  // silent after the first one, since no level has any.
  void PlayLevelContinue() { PlayOrderedBgm({"Extra Moves Ver 1", _currLevelBgMusic}); }
  void PlayOpeningMelody() { PlayOrderedBgm({"Opening Melody Ver 1", "Nature_Ambience"}); }
  void PlayPurchaseCoins() { PlayOrderedBgm({"Purchase_Coins", "BGM_map"}); }
  void PlayPurchaseCoinsInLevel() { PlayOrderedBgm({"Purchase_Coins", _currLevelBgMusic}); }
  void PlayJammingTimeBGM() { PlayBGMusic("VictoryLoopVer1", false, true); }
  void PlayLevelWinBGM() { PlayBGMusic("VictoryLoopEndVer1", false, true); }
  void PlayLevelFailBGM() { PlayBGMusic("Defeat", false, true); }
  void PlayAdd5MovesBGM() { PlayBGMusic("Out_Of_Moves", false, true); }

  std::shared_ptr<const AudioClip> GetCatchedAudioClip(const std::string& name) const;
  Ref<AudioClipsHolder> LoadAudioHolder(const std::string& name);
  /// False for what began less than a tenth of a second ago.
  bool SetStartTime(int id);

  // Silent as well.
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
