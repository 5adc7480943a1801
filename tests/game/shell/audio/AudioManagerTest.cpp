#include "engine/audio/AudioSource.h"
#include "engine/ui/Image.h"
#include "game/board/player/PlayerData.h"
#include "game/shell/audio/AudioManager.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/panels/UIPanelBase.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

/// Tests the music, which is already playing when a test begins.
class AudioManagerTest : public GameTest {
 protected:
  AudioManagerTest() { RunMusic(); }

  const Ref<AudioManager> music = AudioManager::Instance();

  /// Runs long enough for any change of the music to end.
  void RunMusic() { Run(2.2f); }
  void SwitchMusic(bool on) {
    GameManager::Instance()->playerData->IsMusicOn = on;
    music->ChangeActivePlayBGM();
  }

  /// Returns the volumes of the music and of the accompaniment, such as "full, off". The accompaniment is a
  /// second track that plays at the same time, except while the board is open.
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

TEST_F(AudioManagerTest, MusicFadesOutBeforeItRestarts) {
  EXPECT_EQ(Heard(), "full, full");
  music->PlayAreaBGM();
  Run(0.5f);
  EXPECT_EQ(Heard(), "fading, fading");
  RunMusic();
  EXPECT_EQ(Heard(), "full, full");
}

TEST_F(AudioManagerTest, AccompanimentStaysOffWhileTheBoardIsOpen) {
  music->StopAccompaniment();
  RunMusic();
  EXPECT_EQ(Heard(), "full, off");
  music->PlayAccompaniment();
  RunMusic();
  EXPECT_EQ(Heard(), "full, full");

  // Open the board, close it, and open it again before the accompaniment has started. Opening the board calls
  // `StopAccompaniment`, and closing it calls `PlayAccompaniment`.
  music->StopAccompaniment();
  music->PlayAccompaniment();
  Run(0.1f);
  music->StopAccompaniment();
  RunMusic();
  EXPECT_EQ(Heard(), "full, off");

  // Open the board while the music changes.
  music->PlayAreaBGM();
  Run(0.1f);
  music->StopAccompaniment();
  RunMusic();
  EXPECT_EQ(Heard(), "full, off");

  // Close the board. Then open it again, and switch the music on while the accompaniment fades out.
  music->PlayAccompaniment();
  RunMusic();
  music->StopAccompaniment();
  Run(0.1f);
  SwitchMusic(true);
  RunMusic();
  EXPECT_EQ(Heard(), "full, off");

  // Close the board, and open it again during an ad.
  music->PlayAccompaniment();
  RunMusic();
  music->pauseBGM();
  music->StopAccompaniment();
  RunMusic();
  music->resumeBGM();
  EXPECT_EQ(Heard(), "full, off");
}

TEST_F(AudioManagerTest, MusicThatIsSwitchedOffPlaysOnSilently) {
  SwitchMusic(false);
  EXPECT_EQ(Heard(), "silent, silent");
  music->PlayAreaBGM();
  RunMusic();
  EXPECT_EQ(Heard(), "silent, silent");
  SwitchMusic(true);
  RunMusic();
  EXPECT_EQ(Heard(), "full, full");
}

/// Tests the sounds of taps on a button in the middle of a panel.
class TapSoundTest : public GameTest {
 protected:
  TapSoundTest() {
    UISystem::Instance().ShowUI("UIPanel_LoginTip", UIShowLayer::Popup);
    Run(1);
    UISystem::Instance().TryGetUI("UIPanel_LoginTip", panel_);
    button_ = Scene::Create("Button", panel_->GetNode());
    button_->Add<Image>();
  }

  /// Returns the sounds that a tap on the button plays. Waits first until earlier sounds have ended.
  std::vector<std::string> HeardAtTap() {
    Run(2);
    Tap(*button_);
    Run(0.2f);
    std::vector<std::string> heard;
    for (const Ref<AudioSource>& source : Object("AudioSourcePool")->AllInChildren<AudioSource>())
      if (source->IsPlaying()) heard.push_back(source->Clip()->Name());
    return heard;
  }

  Ref<UIPanelBase> panel_;
  Ref<SceneObject> button_;
};

TEST_F(TapSoundTest, TapOnAButtonPlaysExactlyOneSound) {
  using Sounds = std::vector<std::string>;
  AudioManager::PlayEffect(&AudioClipSO::Produce);
  EXPECT_EQ(HeardAtTap(), Sounds()) << "A tap on a picture without a button has played a sound.";
  const Ref<Button> button = button_->Add<Button>();
  EXPECT_EQ(HeardAtTap(), Sounds()) << "A tap on a button without an action has played a sound.";
  button->Clicked.Add([] {});
  EXPECT_EQ(HeardAtTap(), Sounds{"Button"});
  button->SetInteractable(false);
  EXPECT_EQ(HeardAtTap(), Sounds());
  button->SetInteractable(true);

  button->Clicked.Add([] { AudioManager::PlayEffect(&AudioClipSO::Get_Good); });
  EXPECT_EQ(HeardAtTap(), Sounds{"Get_Good"})
      << "A button whose action plays a sound must not play the default click, too.";
  button->Clicked.Clear();
  button->Clicked.Add(&*panel_, [this] { UISystem::Instance().HideUI(panel_); });
  EXPECT_EQ(HeardAtTap(), Sounds{"Window_Close"});
}

}  // namespace
}  // namespace tansy
