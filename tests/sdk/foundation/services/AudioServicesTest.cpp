/*
 * Checks sound playback in a simulated scene: pooled one-shot sounds, music on a controller's
 * channels, a catalogue that maps names to clips, and a button that subscribes its sound. The
 * tests trigger sounds, advance the engine with `Run` where time matters, and read the resulting
 * state back from the scene. `Named` decodes the same asset on each call, so its clips differ by
 * name but not in their audio. A controller isn't initialized at once, so `MakeController` runs
 * the engine before it hands one out.
 */
#include <gmock/gmock.h>

#include "engine/assets/Assets.h"
#include "engine/core/Clock.h"
#include "sdk/foundation/assets/AssetLoaderService.h"
#include "sdk/foundation/services/AudioButtonComponent.h"
#include "sdk/foundation/services/AudioController.h"
#include "sdk/foundation/services/AudioService.h"
#include "sdk/foundation/services/AudioSystem.h"
#include "support/EngineTest.h"

namespace tansy::Osprey::Audio {
namespace {

using ::testing::ElementsAre;
using ::testing::IsEmpty;

class AudioServicesTest : public EngineTest {
 protected:
  static SoundClip Named(const std::string& name) {
    const std::unique_ptr<std::istream> sound = Assets::Load<AudioClip>("Button")->Open();
    return AudioClip::Decode({std::istreambuf_iterator<char>(*sound), {}}, name);
  }
  /// Returns the number of audio sources in the pool, and how many of them are playing.
  std::pair<size_t, int> Pool() {
    // The pool object must already exist, so call this only after a first audible sound. An
    // inactive child counts as idle, because `ActiveSelf` adds 1 for an active one and 0
    // otherwise.
    const Ref<SceneObject> root = Object("AudioSourcePool");
    int playing = 0;
    for (const Ref<Node>& source : root->GetNode().Children()) playing += source->Object().ActiveSelf();
    return {root->GetNode().ChildCount(), playing};
  }
  Ref<AudioController> MakeController(int sources) {
    const Ref<SceneObject> object = Scene::Create("Sounds");
    // The sources are in place before the controller is added. With 2 of them, the music test
    // later finds 5 on the object.
    for (int i = 0; i < sources; ++i) object->Add<AudioSource>();
    const Ref<AudioController> controller = object->Add<AudioController>();
    EXPECT_FALSE(controller->IsInitSuccess());
    Run(0.2f);
    EXPECT_TRUE(controller->IsInitSuccess());
    return controller;
  }

  const SoundClip clip = Named("Button");
};

TEST_F(AudioServicesTest, OneShotSoundsShareAFewSources) {
  // Neither a volume of 0 nor a null clip may create the pool object, so the scene stays empty.
  AudioSystem::PlayOnce(clip, 0);
  AudioSystem::PlayOnce(nullptr, 1);
  EXPECT_THAT(Scene::Roots(), IsEmpty());

  Clock::SetTimeScale(0.1f);
  AudioSystem::PlayOnce(clip, 0.5f, {1, 2, 3});
  const Ref<AudioSource> source = Object("AudioSourcePool/AudioSource")->Get<AudioSource>();
  EXPECT_TRUE(source->IsPlaying());
  EXPECT_EQ(source->Volume(), 0.5f);
  EXPECT_EQ(source->GetNode().Position(), Vec3(1, 2, 3));
  Run(clip->Length() - 0.05f);
  // This is 0.05 s before the end of the clip. The next check is 0.05 s after it, when the source
  // must be idle but still in the pool.
  EXPECT_EQ(Pool(), std::pair(size_t{1}, 1));
  Run(0.1f);
  EXPECT_EQ(Pool(), std::pair(size_t{1}, 0)) << "The time scale has changed how long the sound plays.";

  // The idle source is reused and eleven are added, which makes 12. Once the sounds are over, 11
  // of them remain for later use.
  for (int i = 0; i < 12; ++i) AudioSystem::PlayOnce(clip, 1);
  EXPECT_EQ(Pool(), std::pair(size_t{12}, 12));
  Run(clip->Length() + 0.1f);
  EXPECT_EQ(Pool(), std::pair(size_t{11}, 0));

  // Destroy the audio source that the pool would use for the next sound.
  Object("AudioSourcePool")->GetNode().Child(10)->Object().DestroyNow();
  // Ten idle sources are left, and the sound takes one of them instead of adding another.
  AudioSystem::PlayOnce(clip, 1);
  EXPECT_EQ(Pool(), std::pair(size_t{10}, 1));
}

TEST_F(AudioServicesTest, MusicAlternatesBetweenTwoChannels) {
  const Ref<AudioController> controller = MakeController(2);
  const std::vector<Ref<AudioSource>> channels = controller->Object().GetAll<AudioSource>();
  ASSERT_EQ(channels.size(), 5u);
  EXPECT_EQ(channels[2]->Volume(), 0.2f);
  EXPECT_EQ(channels[3]->Volume(), 0.28f);
  // Describes the two music channels, which have the indexes 3 and 4. A channel that isn't playing
  // appears as "-".
  const auto playing = [&channels] {
    std::vector<std::string> names;
    for (size_t i = 3; i < 5; ++i)
      names.push_back(channels[i]->IsPlaying() ? channels[i]->Clip()->Name() : "-");
    return names;
  };

  // `PlayMusic` releases the clip that was playing before, unless the new clip has the same name.
  const AssetHandle handle = Assets::Open<AudioClip>("BGM_Scenes");
  const SoundClip music = handle->Get<AudioClip>();
  // Music starts on index 4, then moves to 3 and back to 4, so each new piece goes to the channel
  // that the last one didn't use.
  controller->PlayMusic(music);
  EXPECT_THAT(playing(), ElementsAre("-", "BGM_Scenes"));
  controller->PlayMusic(music);
  EXPECT_THAT(playing(), ElementsAre("BGM_Scenes", "-"));
  EXPECT_TRUE(handle->IsValid());
  controller->PauseMusic();
  controller->PlayMusic(clip);
  EXPECT_FALSE(handle->IsValid());
  EXPECT_THAT(playing(), ElementsAre("-", "-"));
  // The new clip is already assigned during the pause, although its channel doesn't play yet.
  EXPECT_EQ(channels[4]->Clip(), clip);

  controller->ResumeMusic();
  EXPECT_THAT(playing(), ElementsAre("-", "Button"))
      << "Music that was chosen during the pause must start afterwards.";
  controller->PlayMusic(music);
  // Index 3 is the channel in use at this point, and the new volume reaches it without another
  // `PlayMusic`.
  controller->SetMusicVolume(0.5f);
  EXPECT_EQ(channels[3]->Volume(), 0.5f);
  EXPECT_THAT(playing(), ElementsAre("BGM_Scenes", "-"));
  controller->Object().SetActive(false);
  EXPECT_EQ(channels[3]->Clip(), nullptr);
}

TEST_F(AudioServicesTest, CatalogueRemovesSpacesFromNames) {
  AudioSoundSerializableDictionary sounds;
  // Stored as "GetCoins", so adding that name afterwards is a duplicate.
  sounds.Add(" Get  Coins ", Named("Coins"));
  EXPECT_THROW(sounds.Add("GetCoins", clip), DuplicateKeyError);
  // An empty name is replaced by the name of the clip, here "Tap Button" without its space.
  sounds.Add("", Named("Tap Button"));
  sounds.Set(" Loud Bang", clip);
  const Json saved = WriteRecord(sounds);
  // The keys are saved in alphabetical order: "LoudBang" was set last but comes before
  // "TapButton".
  EXPECT_EQ(saved["keys"], Json::Parse(R"(["GetCoins", "LoudBang", "TapButton"])"));

  // " Tap " and "T a p" both become "Tap", and the later value, "Produce", wins. "Coins" has a
  // null sound but stays, while "more" has no value at all and is dropped.
  auto catalogue = ReadRecord<AudioSoundConfigAsset>(Json::Parse(
      R"({"soundConfiguration": {"keys": [" Tap ", "T a p", "Coins", "more"], "values": ["Button", "Produce", null]}})"));
  const auto names = [&catalogue] {
    std::vector<std::string> all;
    for (const auto& [name, sound] : catalogue.SoundConfiguration())
      all.push_back(name + (sound ? "=" + sound->Name() : ""));
    return all;
  };
  EXPECT_THAT(names(), ElementsAre("Tap=Produce", "Coins"));
  // Two empty entries are added, but only one "NULL" is left after `KeyTrim`.
  catalogue.AddEmptySound();
  catalogue.AddEmptySound();
  catalogue.KeyTrim();
  EXPECT_THAT(names(), ElementsAre("Tap=Produce", "Coins", "NULL"));
  // This removes entries without a clip, so "Coins" goes as well as "NULL".
  catalogue.RemoveEmptySound();
  EXPECT_THAT(names(), ElementsAre("Tap=Produce"));

  // `AudioController` plays the sound "Tap". `AudioService` doesn't, because it is switched off. Otherwise,
  // there would be a second object in the scene, which plays the sound.
  const Ref<AudioController> controller = MakeController(5);
  // No catalogue is set yet, and "Nowhere" below isn't in it. Neither call may throw.
  controller->PlaySound("Tap");
  controller->SetConfiguration(std::make_shared<AudioSoundConfigAsset>(catalogue));
  controller->PlaySound("Tap");
  controller->PlaySound("Nowhere");
  EXPECT_FALSE(controller->IsPlaying("Produce")) << "A one-shot sound must not occupy a channel.";
  *AudioModel::audioSoundConfigCollection = std::make_shared<AudioSoundConfigAsset>(catalogue);
  AudioService::PlaySound("Tap");
  EXPECT_EQ(Scene::Roots().size(), 1u);
}

TEST_F(AudioServicesTest, ButtonPlaysItsSoundWhileActive) {
  const Ref<Button> button = Scene::Create("Buy")->Add<Button>();
  button->Object().Add<AudioButtonComponent>();
  // Adding the component subscribes it to the button. Deactivating the object must take the
  // subscription away again.
  EXPECT_EQ(button->Clicked.Count(), 1u);
  button->Object().SetActive(false);
  EXPECT_EQ(button->Clicked.Count(), 0u);
}

}  // namespace
}  // namespace tansy::Osprey::Audio
