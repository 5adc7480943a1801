#include "engine/audio/AudioSource.h"
#include "game/board/player/PlayerData.h"
#include "game/shell/audio/AudioManager.h"
#include "game/shell/manager/GameManager.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

/// The town's music sounds when these tests begin.
class AudioManagerTest : public GameTest {
 protected:
  AudioManagerTest() { RunMusic(); }

  const Ref<AudioManager> music = AudioManager::Instance();

  /// Longer than any switch of the music takes.
  void RunMusic() { Run(2.2f); }
  void SwitchMusic(bool on) {
    GameManager::Instance()->playerData->IsMusicOn = on;
    music->ChangeActivePlayBGM();
  }

  /// How the music and its accompaniment are heard.
  std::string Heard() {
    const std::vector<Ref<AudioSource>> layers = music->Object().GetAll<AudioSource>();
    const AudioClipSO& clips = AudioManager::audioClipSO();
    return HowLoud(*layers.at(0), clips.BGM_Scenes) + ", " + HowLoud(*layers.at(1), clips.BGM_Accompaniment);
  }

 private:
  static std::string HowLoud(const AudioSource& layer, const AudioClipData& data) {
    if (!layer.IsPlaying()) return "off";
    if (layer.Volume() == data.volumn) return "full";
    return layer.Volume() > 0 ? "fading" : "silent";
  }
};

TEST_F(AudioManagerTest, TheMusicFadesOutBeforeItBeginsAnew) {
  EXPECT_EQ(Heard(), "full, full");
  music->PlayAreaBGM();
  Run(0.5f);
  EXPECT_EQ(Heard(), "fading, fading");
  RunMusic();
  EXPECT_EQ(Heard(), "full, full");
}

TEST_F(AudioManagerTest, NoAccompanimentBeginsOverTheBoard) {
  music->StopAccompaniment();
  RunMusic();
  EXPECT_EQ(Heard(), "full, off");
  music->PlayAccompaniment();
  RunMusic();
  EXPECT_EQ(Heard(), "full, full");

  // Closed and opened again, while the accompaniment still waits.
  music->StopAccompaniment();
  music->PlayAccompaniment();
  Run(0.1f);
  music->StopAccompaniment();
  RunMusic();
  EXPECT_EQ(Heard(), "full, off");

  // While all of the music changes.
  music->PlayAreaBGM();
  Run(0.1f);
  music->StopAccompaniment();
  RunMusic();
  EXPECT_EQ(Heard(), "full, off");

  // As the player switches the music on.
  music->PlayAccompaniment();
  RunMusic();
  music->StopAccompaniment();
  Run(0.1f);
  SwitchMusic(true);
  RunMusic();
  EXPECT_EQ(Heard(), "full, off");

  // During an ad.
  music->PlayAccompaniment();
  RunMusic();
  music->pauseBGM();
  music->StopAccompaniment();
  RunMusic();
  music->resumeBGM();
  EXPECT_EQ(Heard(), "full, off");
}

TEST_F(AudioManagerTest, MusicThatIsSwitchedOffGoesOnSilently) {
  SwitchMusic(false);
  EXPECT_EQ(Heard(), "silent, silent");
  music->PlayAreaBGM();
  RunMusic();
  EXPECT_EQ(Heard(), "silent, silent");
  SwitchMusic(true);
  RunMusic();
  EXPECT_EQ(Heard(), "full, full");
}

}  // namespace
}  // namespace tansy
