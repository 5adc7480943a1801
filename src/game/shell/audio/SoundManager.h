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
  std::shared_ptr<const AudioClip> GetCatchedAudioClip(const std::string& name) const;
  Ref<AudioClipsHolder> LoadAudioHolder(const std::string& name);
  /// False for what began less than a tenth of a second ago.
  bool SetStartTime(int id);

  void PlaySound(const std::string& /*name*/, float /*delay*/ = 0, float /*volumeScale*/ = 1) {}
  void WindowOpen() {}
  void WindowClose() {}
  void GainCoins() {}
  void SpendCoins() {}

  void OnCreate() override;
  void OnDispose() override;
  void OnFrame() override;

  HAS_MEMBERS(SoundManager)

 private:
  enum class Fade { None, In, Out };
  Routine PlayInOrder(std::vector<std::string> names);

  std::string bgMusicName;
  Ref<AudioClipsHolder> sceneBased;
  std::unordered_map<int, double> _startTimes;
  Fade fade_ = Fade::None;
  float fadeInOutTime = 0;
  RoutineHandle orderBgm;

  static inline RunState<Ref<SoundManager>> instance_;
};

}  // namespace tansy
