/*
 * Listens to the background music while tracks fade, are switched off and follow each other. The
 * sound manager and its audio source sit on one object from a template, and two generated tracks
 * of different length take the place of real music. Fades last one second, so the volume in
 * `Heard` tells how far one has come.
 */
#include "engine/assets/ContentTest.h"
#include "engine/audio/Wav.h"
#include "game/story/sound/SoundManager.h"
#include "toolkit/binding/ModelBinder.h"

namespace tansy {
namespace {

class SoundManagerTest : public ContentTest {
 protected:
  SoundManagerTest()
      : ContentTest(
            {{"templates/SoundManager.json", R"({"SoundManager": {"bgMusic": "."}, "AudioSource": {}})"},
             {"audio/Musics/Short.wav", Wav(0.5)},
             {"audio/Musics/Long.wav", Wav(9)}}) {
    SoundManager::InitInstance();
  }

  /// Returns the name of the music that is playing, and its volume from 0 to 10, such as "Long 5".
  static std::string Heard() {
    const AudioSource& music = *SoundManager::Instance()->bgMusic;
    if (!music.IsPlaying()) return "nothing";
    return music.Clip()->Name() + " " + std::to_string(std::lround(music.Volume() * 10));
  }
};

TEST_F(SoundManagerTest, TrackFadesWhenMusicIsSwitchedOnOrOff) {
  const Ref<SoundManager> sounds = SoundManager::Instance();
  // Only the name of the file counts. The track is found in "audio/Musics", although the path
  // names another folder.
  sounds->PlayBGMusic("some/folder/Long.wav", true, true);
  Run(0.5f);
  EXPECT_EQ(Heard(), "Long 5");
  Run(0.6f);
  // The track is already playing. It must go on at full volume and not fade in again.
  sounds->PlayBGMusic("some/folder/Long.wav", true, true);
  EXPECT_EQ(Heard(), "Long 10");

  ModelBinder::OnPropChanged(ModelPropKey::UserMusic, false);
  Run(0.5f);
  EXPECT_EQ(Heard(), "Long 5");
  Run(0.6f);
  EXPECT_EQ(Heard(), "nothing");
  ModelBinder::OnPropChanged(ModelPropKey::UserMusic, true);
  Run(1.1f);
  EXPECT_EQ(Heard(), "Long 10");
}

TEST_F(SoundManagerTest, TracksPlayOneAfterAnother) {
  // "Short" lasts half a second and is still fading in at 0.4 seconds. "Absent" has no file and is
  // passed over.
  SoundManager::Instance()->PlayOrderedBgm({"Short", "Absent", "Long"});
  Run(0.4f);
  EXPECT_EQ(Heard(), "Short 4");
  Run(2);
  EXPECT_EQ(Heard(), "Long 10");

  SoundManager::Instance()->PlayOrderedBgm({"Short", "Short"});
  // Both tracks together last one second, so music after three seconds means that playing goes on
  // past the end of the list.
  Run(3);
  EXPECT_EQ(Heard(), "Short 10");
}

}  // namespace
}  // namespace tansy
