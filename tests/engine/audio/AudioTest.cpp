/*
 * Follows sound from the decoding of a clip to its playback by sources, by the mixer and by
 * videos. The tests of sources and videos move time on and ask what plays, while those of `Stream`
 * fetch samples block by block and compare them with the decoded sound. One test opens a `Speaker`
 * on SDL's dummy driver to count the mixer channels in use. The video tests write their own folder
 * of files and delete it afterwards.
 */
#include <SDL_mixer.h>
#include <gmock/gmock.h>
#include <sstream>

#include "engine/audio/AudioSource.h"
#include "engine/audio/Speaker.h"
#include "engine/audio/Stream.h"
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
  /// Runs until the source is silent, for 10 seconds at most. Returns how many seconds that took, in steps of
  /// 0.1.
  float PlaysFor(AudioSource& source) {
    // Whole steps are counted, since adding 0.1 again and again would gather rounding errors. A
    // source that loops reaches the limit of 100 steps, which gives 10.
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
    EXPECT_LT(clip->Length(), 300) << name;
  }
  for (const std::string& broken :
       {std::string(), std::string("RIFF"), std::string("OggS"), Wav(1).substr(0, 40), std::string(100, 'x')})
    EXPECT_EQ(AudioClip::Decode(broken), nullptr) << broken.size();
  EXPECT_EQ(AudioClip::Load("missing.ogg"), nullptr);
}

TEST_F(AudioTest, SourcePlaysForTheLengthOfItsClip) {
  const Ref<AudioSource> source = NewSource(Clip(1));
  EXPECT_FALSE(source->IsPlaying());
  source->Play();
  source->CallLater(1, [this, source] { Note(source->IsPlaying() ? "playing" : "over"); });
  EXPECT_FLOAT_EQ(PlaysFor(*source), 1);
  EXPECT_THAT(happened, ElementsAre("over")) << "Stopping the source after this time would cut off the end.";

  // Playing continues where it was paused. The time scale has no effect.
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

TEST_F(AudioTest, SourcesOfOneObjectPlayIndependently) {
  const Ref<AudioSource> music = NewSource(Clip(2));
  const Ref<AudioSource> effects = music->Object().Add<AudioSource>();
  music->Play();
  effects->PlayOneShot(Clip(1));
  // `IsPlaying` tells about the clip that was set, not about sounds from `PlayOneShot`. The
  // one-shot sound on `music` below therefore doesn't hide that `SetClip` stopped the music.
  EXPECT_FALSE(effects->IsPlaying());
  effects->Stop();
  EXPECT_TRUE(music->IsPlaying());
  music->PlayOneShot(Clip(1));
  music->SetClip(Clip(1));
  EXPECT_FALSE(music->IsPlaying()) << "The previous clip still plays after another clip was set.";
}

TEST_F(AudioTest, DeactivatingASourceStopsIt) {
  const Ref<AudioSource> source = NewSource(Clip(1));
  source->Play();
  source->Object().SetActive(false);
  EXPECT_FALSE(source->IsPlaying());
  // `Play` has no effect on an inactive source, and activating the object later doesn't make up
  // for it.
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

TEST_F(AudioTest, MusicUsesNoChannelOfTheEffects) {
  // SDL reads this variable when the audio device is opened, so it must be set before the
  // `Speaker` is made. It is removed at the end so that later tests don't inherit it.
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  Speaker speaker;
  const Speaker::Sound music =
      speaker.Start(AudioClip::Load(Folders::Data() + "/audio/BGM_Scenes.ogg"), 1, true);
  speaker.Start(Clip(1), 1, false);
  // -1 asks about all channels. The looping music runs outside of them, so just the clip is
  // counted.
  EXPECT_EQ(Mix_Playing(-1), 1);
  speaker.SetPaused(music, true);
  speaker.Stop(music);
  EXPECT_EQ(Mix_Paused(-1), 0);
  unsetenv("SDL_AUDIODRIVER");
}

/// Tests `Stream`, which plays long sounds, with a short sound.
class StreamTest : public EngineTest {
 protected:
  static constexpr size_t MomentSize = 512;

  static std::string Sound() { return *Files::Read(Folders::Data() + "/audio/Button.ogg"); }
  static Stream NewStream(std::string sound, bool loop) {
    return {VorbisReader::Open(std::make_unique<std::istringstream>(std::move(sound))), 1, loop};
  }
  /// Returns at least `count` samples, in whole blocks, or fewer if the stream ends before.
  static std::vector<int16_t> Play(Stream& stream, size_t count) {
    std::vector<int16_t> played;
    for (bool runs = true; runs && played.size() < count;) {
      // `resize` fills the new block with zeros, and `AddTo` adds the sound to it. The block for
      // which `AddTo` returns false still belongs to the result, as it may hold the end of the
      // sound.
      played.resize(played.size() + MomentSize);
      runs = stream.AddTo(std::span(played).last(MomentSize));
    }
    return played;
  }
  static int LoudestOf(const std::vector<int16_t>& samples) {
    int loudest = 0;
    for (const int sample : samples) loudest = std::max(loudest, std::abs(sample));
    return loudest;
  }

  // The decoded sound to compare with. `Read` may deliver fewer samples than asked for, so it is
  // repeated until the 22,050 samples are complete.
  const std::vector<int16_t> whole_ = [] {
    // A quarter of a second in stereo.
    std::vector<int16_t> samples(2 * 11025);
    const auto reader = VorbisReader::Open(std::make_unique<std::istringstream>(Sound()));
    for (size_t read = 0; read < samples.size();) read += reader->Read(std::span(samples).subspan(read));
    return samples;
  }();
};

TEST_F(StreamTest, LoopRepeatsWithoutAGap) {
  EXPECT_GT(LoudestOf(whole_), 5000);
  Stream once = NewStream(Sound(), false);
  // 22,050 samples fill 43 blocks and a part of another, so the stream gives 44 blocks or 22,528
  // samples. The limit of a million isn't reached.
  EXPECT_EQ(Play(once, 1'000'000).size(), (whole_.size() / MomentSize + 1) * MomentSize);
  Stream stream = NewStream(Sound(), true);
  const std::vector<int16_t> played = Play(stream, 3 * whole_.size());
  // Leave out the first block, which fades in.
  for (size_t i = MomentSize; i < played.size(); ++i) ASSERT_EQ(played[i], whole_[i % whole_.size()]) << i;
}

TEST_F(StreamTest, PauseKeepsThePositionAndMutingDoesNot) {
  Stream stream = NewStream(Sound(), false);
  Play(stream, MomentSize);
  stream.SetPaused(true);
  // The stream doesn't stop abruptly: it fades out during the next block.
  const int before = LoudestOf(Play(stream, MomentSize));
  EXPECT_GT(before, 0);
  EXPECT_EQ(LoudestOf(Play(stream, 100 * MomentSize)), 0);
  stream.SetPaused(false);
  Play(stream, MomentSize);
  const std::vector<int16_t> next = Play(stream, MomentSize);
  // Four blocks of the sound have been used: one after the start, one fading out, one fading in
  // and this one, which begins at 3 * 512. The 100 silent blocks of the pause didn't move the
  // position.
  EXPECT_TRUE(std::equal(next.begin(), next.end(), whole_.begin() + 3 * MomentSize));

  stream.SetVolume(0);
  Play(stream, MomentSize);
  EXPECT_EQ(LoudestOf(Play(stream, 5 * MomentSize)), 0);
  stream.SetVolume(1);
  Play(stream, MomentSize);
  const std::vector<int16_t> later = Play(stream, MomentSize);
  // A muted stream runs on. Block 4 fades out, 5 to 9 are silent, 10 fades in, and so this is
  // block 11, counted from 0.
  EXPECT_TRUE(std::equal(later.begin(), later.end(), whole_.begin() + 11 * MomentSize));

  std::vector<int16_t> last(MomentSize);
  stream.Stop();
  EXPECT_FALSE(stream.AddTo(last));
  EXPECT_EQ(last.back(), 0) << "The sound doesn't fade out when it is stopped.";
}

TEST_F(StreamTest, DamagedSoundPlaysItsReadablePart) {
  // The first 60 KB of the music.
  const std::string torn = Files::ReadStart(Folders::Data() + "/audio/BGM_Scenes.ogg", 60'000);
  std::string spoiled = torn;
  std::fill_n(spoiled.begin() + 30'000, 500, 'x');
  for (const std::string& broken : {torn, spoiled}) {
    Stream once = NewStream(broken, false);
    const std::vector<int16_t> played = Play(once, 10'000'000);
    EXPECT_LT(played.size(), 10'000'000u);
    EXPECT_GT(LoudestOf(played), 500);
    Stream loop = NewStream(broken, true);
    EXPECT_GE(Play(loop, 2 * played.size()).size(), 2 * played.size());
  }
  // Only the header of this sound can be read. If such a sound is looped, it must end instead of starting
  // again for ever.
  std::string silent = Sound();
  std::fill(silent.end() - 500, silent.end(), 'x');
  Stream none = NewStream(silent, true);
  // One block is the least that `Play` returns here, so the stream ended at the first call of
  // `AddTo`.
  EXPECT_EQ(Play(none, 100'000).size(), MomentSize);
}

class VideoPlayerTest : public EngineTest {
 protected:
  VideoPlayerTest() : EngineTest(MakeContent()) {}
  ~VideoPlayerTest() override { Files::Delete(MakeContent()); }

  // Writes the videos and returns their folder. It is static because the constructor calls it
  // before the base class exists. The folder's name is made once, so the destructor gets the same
  // one, and the process id keeps simultaneous test runs apart.
  static std::string MakeContent() {
    static const std::string folder = testing::TempDir() + "/tansy-video-" + std::to_string(getpid());
    for (const char* video : {"intro", "empty", "broken", "damaged"})
      Files::MakeFolder(folder + "/shipped/" + video);
    // Two pictures a second make the three pictures last 1.5 seconds. The sound is longer, 5
    // seconds, so a test can see that the end of the video stops it.
    Files::Write(folder + "/shipped/intro/video.json", R"({"frameRate": 2, "sound": "sound.wav"})");
    Files::Write(folder + "/shipped/intro/sound.wav", Wav(5));
    Files::Write(folder + "/shipped/intro/1.png", Texture(1, 1, Pixel{255, 0, 0, 255}).EncodePng());
    Files::Write(folder + "/shipped/intro/2.png", "no picture");
    Files::Write(folder + "/shipped/intro/3.png", Texture(2, 1, Pixel{0, 0, 255, 255}).EncodePng());
    Files::Write(folder + "/shipped/empty/video.json", R"({"frameRate": 2})");
    Files::Write(folder + "/shipped/broken/video.json", R"({"frameRate":)");
    Files::Write(folder + "/shipped/damaged/video.json", R"({"frameRate": 2})");
    Files::Write(folder + "/shipped/damaged/1.png", "no picture");
    Files::Write(folder + "/shipped/film.mp4", "bytes");
    return folder;
  }
};

TEST_F(VideoPlayerTest, ShowsEachPictureAtItsTimeAndThenEnds) {
  const Ref<VideoPlayer> player = Scene::Create("Video")->Add<VideoPlayer>();
  const auto target = std::make_shared<Texture>(4, 2);
  player->SetTarget(target);
  player->SetFile("intro");
  player->Ended.Add(&*player, [this] { Note("ended"); });
  player->Play();
  Frame();
  EXPECT_EQ(target->Get(3, 1), (Pixel{255, 0, 0, 255}));
  // 0.75 seconds fall into the time of the second picture, 0.5 to 1, and 1.25 into that of the
  // third. At 1.75 the end at 1.5 has passed.
  Run(0.75f);
  EXPECT_EQ(target->Get(3, 1), (Pixel{255, 0, 0, 255}))
      << "A picture that can't be read has replaced the previous one.";
  EXPECT_TRUE(player->Get<AudioSource>()->IsPlaying());
  Run(0.5f);
  EXPECT_EQ(target->Get(0, 0), (Pixel{0, 0, 255, 255}));
  EXPECT_TRUE(happened.empty());
  Run(0.5f);
  EXPECT_THAT(happened, ElementsAre("ended"));
  EXPECT_FALSE(player->Get<AudioSource>()->IsPlaying());

  player->Play();
  // A single step of an hour counts as a break, not as an hour of video.
  Engine::Step(3600);
  EXPECT_TRUE(player->IsPlaying()) << "The video ended while the machine slept.";
  player->Stop();
  Run(2);
  EXPECT_THAT(happened, ElementsAre("ended"));
}

TEST_F(VideoPlayerTest, UnplayableVideoEndsInTheNextFrame) {
  const Ref<VideoPlayer> player = Scene::Create("Video")->Add<VideoPlayer>();
  player->Ended.Add(&*player, [this] { Note("ended"); });
  size_t ended = 0;
  // These fail in different ways, among them a plain file, a missing folder, a folder without
  // pictures, broken JSON, an unreadable picture, and a path that leaves the folder although it
  // leads to a playable video.
  for (const char* file : {"film.mp4", "missing", "empty", "broken", "damaged", "../shipped/intro", ""}) {
    player->SetFile(file);
    player->Play();
    // The event must not come from within `Play` but in the following frame, once for each file.
    EXPECT_EQ(happened.size(), ended) << file;
    Frame();
    EXPECT_EQ(happened.size(), ++ended) << file;
  }
}

}  // namespace tansy
