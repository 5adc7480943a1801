/*
 * Keeps one background track on `bgMusic` and fades it in and out. Playing and stopping only set
 * the direction of the fade and reset its timer; `OnFrame` then changes the volume and stops the
 * source when a fade-out is complete. A sequence is a routine that calls `PlayBGMusic` for each
 * track, and the user's music setting stops or resumes the current track through `ModelBinder`.
 */
#include "game/story/sound/SoundManager.h"

#include "engine/audio/AudioClip.h"
#include "engine/core/Clock.h"
#include "game/map/scene/BraeEnvController.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/manager/GameManager.h"
#include "game/story/user/UserModel.h"
#include "toolkit/binding/ModelBinder.h"

namespace tansy {

COMPONENT(AudioClipsHolder)
MEMBERS_OF(AudioClipsHolder, soundList)
COMPONENT(SoundManager)
MEMBERS_OF(SoundManager, bgMusic, sound, common, sceneBased, fadeInOutTimeMax)

void AudioClipsHolder::OnBegin() {
  // If two clips share a name, the later one in the list replaces the earlier one.
  for (const auto& clip : soundList)
    if (clip) audioPool[clip->Name()] = clip;
}

std::shared_ptr<const AudioClip> AudioClipsHolder::TryGetAudioClip(const std::string& name) const {
  const auto found = audioPool.find(name);
  return found == audioPool.end() ? nullptr : found->second;
}

void SoundManager::InitInstance() {
  // An existing instance is kept. If the template can't be created, the instance stays null and
  // the next call tries again.
  if (*instance_) return;
  if (const Ref<SceneObject> made = AssetSystem::Instance().Instantiate("SoundManager"))
    *instance_ = made->Get<SoundManager>();
}

void SoundManager::OnCreate() {
  Object().Persist();
  ModelBinder::BindProp(ModelPropKey::UserMusic,
                        ModelBinder::PropChangedListener(this, &SoundManager::OnMusicChanged));
}
void SoundManager::OnDispose() {
  ModelBinder::UnbindProp(ModelPropKey::UserMusic, {this, &SoundManager::OnMusicChanged});
}

void SoundManager::OnMusicChanged(const std::any& value) {
  // A value that isn't a `bool` counts as off.
  const bool* const on = std::any_cast<bool>(&value);
  if (on && *on)
    ResumeBGMusic();
  else
    StopBGMusic();
}

void SoundManager::PlayBGMusic(const std::string& name, bool loop, bool overrideMode) {
  // `PlayInOrder` passes false here, because otherwise it would stop its own routine.
  if (overrideMode) StopOrderedBgm();
  const bool isOther = name != bgMusicName;
  // Start the track again if it has ended. Also start it again if it plays only once but should now repeat,
  // because a playing track can't be changed to a loop.
  const bool runsOut = !bgMusic->IsPlaying() || (loop && !bgMusic->Loops());
  // A track that is fading out counts as ended, so a request for it starts it again from silence.
  const bool begins = isOther || runsOut || fade_ == Fade::Out;
  if (isOther) bgMusic->SetClip(LoadMusicClip(name));
  if (fade_ == Fade::Out) fade_ = Fade::None;
  // The name and the loop flag are stored even if music is turned off, so that `ResumeBGMusic` can
  // start this track later.
  bgMusicName = name;
  bgMusic->SetLoop(loop);
  const std::shared_ptr<UserModel> user = GameManager::Instance()->User;
  if (!begins || (user && !user->MusicEnabled())) return;
  bgMusic->SetVolume(0);
  bgMusic->Play();
  fade_ = Fade::In;
  fadeInOutTime = 0;
}

void SoundManager::StopBGMusic() {
  // A fade-out that is already running continues, since resetting its timer would make the music
  // loud again.
  if (fade_ == Fade::Out || !bgMusic->IsPlaying()) return;
  fade_ = Fade::Out;
  fadeInOutTime = 0;
}

void SoundManager::ResumeBGMusic() {
  if (!bgMusicName.empty()) PlayBGMusic(bgMusicName, bgMusic->Loops(), true);
}

void SoundManager::OnFrame() {
  if (fade_ == Fade::None) return;
  fadeInOutTime += Clock::Dt();
  // With a maximum of 1 second, 0.25 seconds give a volume of 0.25 when fading in and 0.75 when
  // fading out. A maximum of 0 completes the fade in one frame.
  const float share = fadeInOutTimeMax > 0 ? std::min(1.0f, fadeInOutTime / fadeInOutTimeMax) : 1;
  bgMusic->SetVolume(fade_ == Fade::In ? share : 1 - share);
  if (share < 1) return;
  if (fade_ == Fade::Out) bgMusic->Stop();
  fade_ = Fade::None;
}

void SoundManager::PlayOrderedBgm(std::vector<std::string> names) {
  StopOrderedBgm();
  orderBgm = Start(PlayInOrder(std::move(names)));
}

Routine SoundManager::PlayInOrder(std::vector<std::string> names) {
  for (size_t i = 0; i < names.size(); ++i) {
    const bool isLast = i + 1 == names.size();
    // Only the last track loops. The others play once, and the routine waits for their length
    // before it goes on.
    PlayBGMusic(names[i], isLast, false);
    if (isLast) co_return;
    // Without a clip the length is 0, so the sequence doesn't wait for a track that can't be
    // heard.
    const float length = bgMusic->Clip() ? bgMusic->Clip()->Length() : 0;
    co_await Seconds(length);
  }
}

void SoundManager::PlayMapBGM(MapType mapType) {
  static const std::unordered_map<MapType, std::string> tracks = {
      {MapType::BeachParty, "BGM_social"},
      {MapType::Island,
       "Other/Addon/environment/Default/IslandDefault/Music/Tropical_BGM_Ver_6_Loopable.wav"}};
  const auto track = tracks.find(mapType);
  PlayBGMusic(track == tracks.end() ? "BGM_map" : track->second, /*loop=*/true, /*overrideMode=*/true);
}

void SoundManager::OnSceneSwitched(SceneType scene) {
  // Other scenes leave the current holder in place.
  if (scene != SceneType::AreaScene && scene != SceneType::PlayScene) return;
  const char* const expected = scene == SceneType::AreaScene ? "Map_Sounds" : "Level_Sounds";
  if (sceneBased && sceneBased->Object().Name() != expected) sceneBased->Object().Destroy();
}

std::shared_ptr<const AudioClip> SoundManager::LoadMusicClip(const std::string& namePath) {
  std::string name = namePath;
  if (name.ends_with(".wav")) {
    // Without a slash, `rfind` returns `npos`, and adding 1 wraps to 0, so the whole name is kept.
    // A path such as "a/b/Tune.wav" becomes "Tune".
    name = name.substr(name.rfind('/') + 1);
    name.resize(name.size() - 4);
  }
  const std::string key = "Musics/" + name;
  return Assets::Has(key) ? Assets::Load<AudioClip>(key) : nullptr;
}

}  // namespace tansy
