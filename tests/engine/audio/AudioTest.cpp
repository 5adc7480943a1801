#include <SDL_mixer.h>
#include <chrono>
#include <gmock/gmock.h>

#include "engine/audio/AudioSource.h"
#include "engine/audio/Speaker.h"
#include "engine/audio/VideoPlayer.h"
#include "engine/audio/Wav.h"
#include "engine/core/Clock.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/graphics/Texture.h"
#include "support/EngineTest.h"

namespace tansy {

using testing::ElementsAre;
using namespace std::string_literals;

namespace {

std::shared_ptr<AudioClip> Clip(double seconds) { return AudioClip::Decode(Wav(seconds)); }

}  // namespace

class AudioTest : public EngineTest {
 protected:
  Ref<AudioSource> NewSource(std::shared_ptr<AudioClip> clip) {
    const Ref<AudioSource> source = Scene::Create("Source")->Add<AudioSource>();
    source->SetClip(std::move(clip));
    return source;
  }
  /// Seconds until the source is silent, to a tenth.
  float PlaysFor(AudioSource& source) {
    int tenths = 0;
    for (; source.IsPlaying() && tenths < 100; ++tenths) Run(0.1f);
    return static_cast<float>(tenths) / 10;
  }
};

TEST_F(AudioTest, ClipsKnowTheirLengthWithoutADevice) {
  EXPECT_FLOAT_EQ(Clip(1.5)->Length(), 1.5f);
  for (const std::string& name : Files::List(Folders::Data() + "/audio", "*.ogg")) {
    const auto clip = AudioClip::Load(Folders::Data() + "/audio/" + name);
    ASSERT_TRUE(clip) << name;
    EXPECT_EQ(clip->Name() + ".ogg", name);
    EXPECT_GT(clip->Length(), 0.02f) << name;
    EXPECT_LT(clip->Length(), 120) << name;
  }
  for (const std::string& broken :
       {std::string(), std::string("RIFF"), std::string("OggS"), Wav(1).substr(0, 40), std::string(100, 'x')})
    EXPECT_EQ(AudioClip::Decode(broken), nullptr) << broken.size();
  EXPECT_EQ(AudioClip::Load("missing.ogg"), nullptr);
}

TEST_F(AudioTest, AClipRunsForItsLength) {
  const Ref<AudioSource> source = NewSource(Clip(1));
  EXPECT_FALSE(source->IsPlaying());
  source->Play();
  EXPECT_FLOAT_EQ(PlaysFor(*source), 1);

  // A pause keeps the place, and slow motion changes nothing.
  Clock::SetTimeScale(0.1f);
  source->Play();
  Run(0.7f);
  source->Pause();
  EXPECT_FALSE(source->IsPlaying());
  Run(5);
  source->UnPause();
  EXPECT_FLOAT_EQ(PlaysFor(*source), 0.3f);

  source->SetLoop(true);
  source->Play();
  EXPECT_FLOAT_EQ(PlaysFor(*source), 10);
  source->Stop();
  EXPECT_FALSE(source->IsPlaying());
}

TEST_F(AudioTest, SourcesOfOneObjectPlayApart) {
  const Ref<AudioSource> music = NewSource(Clip(2));
  const Ref<AudioSource> effects = music->Object().Add<AudioSource>();
  music->Play();
  effects->PlayOneShot(Clip(1));
  EXPECT_FALSE(effects->IsPlaying());
  effects->Stop();
  EXPECT_TRUE(music->IsPlaying());
  music->PlayOneShot(Clip(1));
  music->SetClip(Clip(1));
  EXPECT_FALSE(music->IsPlaying()) << "another clip ends the one that runs";
}

TEST_F(AudioTest, AnInactiveSourceIsSilent) {
  const Ref<AudioSource> source = NewSource(Clip(1));
  source->Play();
  source->Object().SetActive(false);
  EXPECT_FALSE(source->IsPlaying());
  source->Play();
  source->Object().SetActive(true);
  EXPECT_FALSE(source->IsPlaying());

  source->Object().SetActive(false);
  source->SetPlayOnStart(true);
  source->Object().SetActive(true);
  EXPECT_TRUE(source->IsPlaying());
  source->Object().Destroy();
  Run(0.1f);
}

TEST_F(AudioTest, MusicIsDecodedBesideTheGame) {
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  Speaker speaker;
  const auto music = AudioClip::Load(Folders::Data() + "/audio/BGM_Scenes.ogg");
  const Speaker::Sound stopped = speaker.Start(music, 1, true), held = speaker.Start(music, 1, true);
  speaker.Start(music, 0.5f, true);
  EXPECT_EQ(Mix_Playing(-1), 0) << "it begins once it is decoded";
  speaker.Stop(stopped);
  speaker.SetPaused(held, true);
  const auto latest = std::chrono::steady_clock::now() + std::chrono::seconds(30);
  while (!Mix_Playing(-1) && std::chrono::steady_clock::now() < latest) speaker.Advance();
  EXPECT_EQ(Mix_Playing(-1), 2);
  EXPECT_EQ(Mix_Paused(-1), 1);

  speaker.Start(Clip(1), 1, false);
  EXPECT_EQ(Mix_Playing(-1), 3) << "a short sound is heard at once";
  unsetenv("SDL_AUDIODRIVER");
}

class VideoPlayerTest : public EngineTest {
 protected:
  VideoPlayerTest() : EngineTest(MakeContent()) {}
  ~VideoPlayerTest() override { Files::Delete(MakeContent()); }

  static std::string MakeContent() {
    static const std::string folder = testing::TempDir() + "/tansy-video-" + std::to_string(getpid());
    for (const char* video : {"intro", "empty", "broken"}) Files::MakeFolder(folder + "/shipped/" + video);
    Files::Write(folder + "/shipped/intro/video.json", R"({"frameRate": 2, "sound": "sound.wav"})");
    Files::Write(folder + "/shipped/intro/sound.wav", Wav(5));
    Files::Write(folder + "/shipped/intro/1.png", Texture(1, 1, Pixel{255, 0, 0, 255}).EncodePng());
    Files::Write(folder + "/shipped/intro/2.png", "no picture");
    Files::Write(folder + "/shipped/intro/3.png", Texture(2, 1, Pixel{0, 0, 255, 255}).EncodePng());
    Files::Write(folder + "/shipped/empty/video.json", R"({"frameRate": 2})");
    Files::Write(folder + "/shipped/broken/video.json", R"({"frameRate":)");
    Files::Write(folder + "/shipped/film.mp4", "bytes");
    return folder;
  }
};

TEST_F(VideoPlayerTest, ShowsThePicturesInTime) {
  const Ref<VideoPlayer> player = Scene::Create("Video")->Add<VideoPlayer>();
  const auto target = std::make_shared<Texture>(4, 2);
  player->SetTarget(target);
  player->SetFile("intro");
  player->Ended.Add(&*player, [this] { Note("ended"); });
  player->Play();
  Frame();
  EXPECT_EQ(target->Get(3, 1), (Pixel{255, 0, 0, 255}));
  Run(0.75f);
  EXPECT_EQ(target->Get(3, 1), (Pixel{255, 0, 0, 255})) << "a broken picture is left out";
  EXPECT_TRUE(player->Get<AudioSource>()->IsPlaying());
  Run(0.5f);
  EXPECT_EQ(target->Get(0, 0), (Pixel{0, 0, 255, 255}));
  EXPECT_TRUE(happened.empty());
  Run(0.5f);
  EXPECT_THAT(happened, ElementsAre("ended"));
  EXPECT_FALSE(player->Get<AudioSource>()->IsPlaying());

  player->Play();
  Run(0.5f);
  player->Stop();
  Run(2);
  EXPECT_THAT(happened, ElementsAre("ended"));
}

TEST_F(VideoPlayerTest, WhatIsNoVideoEndsInTheNextFrame) {
  const Ref<VideoPlayer> player = Scene::Create("Video")->Add<VideoPlayer>();
  player->Ended.Add(&*player, [this] { Note("ended"); });
  size_t ended = 0;
  for (const char* file : {"film.mp4", "missing", "empty", "broken", "../shipped/intro", ""}) {
    player->SetFile(file);
    player->Play();
    EXPECT_EQ(happened.size(), ended) << file;
    Frame();
    EXPECT_EQ(happened.size(), ++ended) << file;
  }
}

}  // namespace tansy
