/*
 * Tests the settings panel and the panels that open from it or from things in the town: account,
 * portrait, language, name and mail. The tests mostly tap through the real town, then compare the
 * player's data with what the panels and the town show. Time passes only through Run and Frame, so
 * the waits decide whether a tap hits a panel that is still opening or one that is ready. Answers
 * from the web and the cloud are stubbed or dropped where a test needs them.
 */
#include "base/Utf.h"
#include "engine/input/Input.h"
#include "engine/ui/Image.h"
#include "engine/web/Web.h"
#include "game/board/player/PlayerData.h"
#include "game/map/TownTest.h"
#include "game/profile/cloud/PlayerFirestoreData.h"
#include "game/profile/player/UIPanel_ChangeHead.h"
#include "game/profile/player/UIPanel_ChangeName.h"
#include "game/profile/settings/AppPages.h"
#include "game/profile/settings/UIPanel_ChooseLanguage.h"
#include "game/profile/settings/UIPanel_Setting.h"
#include "game/shell/services/LanguageManager.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/online/accounts/FirebaseSystem.h"

namespace tansy {
namespace {

using Osprey::KestrelSdk_Android;

class UIPanel_SettingTest : public TownTest {
 protected:
  // This taps the button in the town, so no other panel may cover it. If the panel doesn't open,
  // the check fails and the returned reference is empty.
  Ref<UIPanel_Setting> OpenSettings() {
    Tap("BTN_Setting");
    Run(1);
    Ref<UIPanel_Setting> panel;
    EXPECT_TRUE(UISystem::Instance().TryGetUI("UIPanel_Setting", panel));
    return panel;
  }
  static PlayerData& Player() { return *GameManager::Instance()->playerData; }
};

TEST_F(UIPanel_SettingTest, SoundSwitchesSurviveARestartButVibrationDoesnt) {
  OpenSettings();
  // All three switches are on at first, so one tap turns each of them off.
  for (const char* one : {"toggle_Sounds", "toggle_Music", "toggle_Haptic"}) Tap(one);
  EXPECT_FALSE(Player().IsEffectOn || Player().IsMusicOn || Player().IsHapticOn);
  Restart();
  EXPECT_FALSE(Player().IsEffectOn || Player().IsMusicOn);
  EXPECT_TRUE(Player().IsHapticOn) << "The vibration must be switched on again after a restart.";
  Run(1);
  const auto panel = OpenSettings();
  EXPECT_FALSE(panel->toggle_Sounds->IsOn() || panel->toggle_Music->IsOn());
  EXPECT_TRUE(panel->toggle_Haptic->IsOn());
}

TEST_F(UIPanel_SettingTest, SupportButtonNeedsAnAddressAndIsMarkedWhenAnAnswerCame) {
  EXPECT_FALSE(OpenSettings()->btn_Help->Object().ActiveInScene());
  UISystem::Instance().ExitUI();
  Run(1);
  KestrelSdk_Android::SupportAddress = "https://example.com/support";
  AppPages::SupportAnswers = "https://example.com/answers";
  AppPages::SupportKey = "0123456789abcdef01234567";
  // Every request gets this answer, in which "hasnew" announces a reply from the support.
  Web::AnswerWith([](const WebCall&) -> std::optional<WebAnswer> {
    return WebAnswer{
        .body = R"({"result": "ok", "response": {"success": true, "hasnew": true, "content": "Hi"}})"};
  });
  GameManager::Instance()->CheckHelpEngagement();
  Run(70);
  EXPECT_TRUE(OpenSettings()->helpRedPoint->ActiveInScene());
  // These settings are static and would otherwise carry over into later tests.
  KestrelSdk_Android::SupportAddress = AppPages::SupportAnswers = AppPages::SupportKey = "";
}

TEST_F(UIPanel_SettingTest, SecondQuickTapDoesntReachTheOpeningPanel) {
  const auto tapTwice = [this](const char* button) {
    // A bit off the middle, since the account panel has a button there.
    const Vec2 place = MiddleOf(*Object(button)) - Vec2(0, 20);
    Tap(place);
    // After a tenth of a second the next panel is already there but still opening, which is when a
    // second tap could reach its buttons.
    Run(0.1f);
    Tap(place);
    Run(1);
  };
  tapTwice("BTN_Setting");
  tapTwice("btn_Login");
  EXPECT_FALSE(Eye::FindAll("UIPanel_AccountLogin").empty());
  EXPECT_FALSE(FirebaseSystem::IsGooglePlayGamesLinked())
      << "The second tap has hit a button of the panel that was just opening.";
}

TEST_F(UIPanel_SettingTest, ShowsTheAgeOfTheCloudCopy) {
  FirebaseSystem::Instance().IsAnonymous = false;
  const auto panel = OpenSettings();
  const auto now = Osprey::Timer::TimerSystem::ServerUtcNow();
  // An age below a minute counts as 1 minute, 7300 seconds are 2.03 hours, and 200000 seconds are
  // 2.3 days; both are rounded down. A copy dated a minute ahead of the clock shows no age.
  for (const auto& [seconds, age] : std::vector<std::pair<double, std::string>>{
           {30, "(1 min ago)"}, {7300, "(2 h ago)"}, {200000, "(2 d ago)"}, {-60, "safe."}}) {
    PlayerFirestoreData::FirestoreDataDate() = now.AddSeconds(-seconds);
    panel->SetupLanguageText();
    // The text may contain no-break spaces, which would never equal the plain ones in the expected
    // ending.
    EXPECT_TRUE(ReplaceAll(panel->t_Login->GetText(), "\u00a0", " ").ends_with(age))
        << panel->t_Login->GetText();
  }

  // The upload gets no answer, neither success nor failure, so the panel can only learn of the
  // problem by waiting in vain.
  NativeSdk::Get()->Staging = [](NativeSdk::Message& message) {
    message.isDropped = message.method.starts_with("onFirestore");
  };
  GameManager::Instance()->SavePlayerDataAndUploadCloud(true);
  Run(17);
  EXPECT_EQ(panel->t_Login->GetText(), "Your town isn't being saved right now.");
}

TEST_F(UIPanel_SettingTest, OnlyTheCloseButtonAppliesTheChosenPortrait) {
  const auto panel = OpenSettings();
  const auto choose = [this](const char* head) {
    Tap("btn_ChangeHead");
    Run(1);
    Tap(std::string("allHeadIcon/") + head);
  };
  choose("4");
  Tap("UIPanel_ChangeHead/MainGroup/Card/btn_Close");
  Run(1);
  EXPECT_EQ(PlayerData::GetLocalPlayerHeadIcon(), "SetBigHead4");
  EXPECT_EQ(panel->img_Head->GetSprite()->name, "SetBigHead4");
  choose("5");
  // A tap in the corner closes the panel without its button, so portrait 5 is dropped and 4 stays.
  Tap(Vec2(5, 5));
  Run(1);
  EXPECT_EQ(PlayerData::GetLocalPlayerHeadIcon(), "SetBigHead4");
}

TEST_F(UIPanel_SettingTest, ChosenLanguageChangesAllTextsAtOnce) {
  const auto panel = OpenSettings();
  Tap("btn_Language");
  Run(1);
  Tap("btn_Language/8");
  EXPECT_EQ(LanguageManager::CurrentLangaugeCode(), "ja");
  EXPECT_EQ(panel->t_Language->GetText(), "日本語");
  EXPECT_EQ(Object("UIPanel_Setting/MainGroup/Card/Ribbon/Title")->Get<Text>()->GetText(), "設定");
  // Exactly the chosen button may be marked, so the mark must also leave the language that was
  // used before.
  EXPECT_TRUE(Object("btn_Language/8/text_brown")->ActiveSelf());
  EXPECT_FALSE(Object("btn_Language/1/text_brown")->ActiveSelf());
}

TEST_F(UIPanel_SettingTest, NamesHaveUpToTwelveCharacters) {
  const auto enter = [this](const std::string& name) {
    const auto panel = Show<UIPanel_ChangeName>();
    panel->inputPlayerName->SetText(name);
    panel->OKBtnClock();
    Run(1);
    return PlayerData::GetLocalPlayerName();
  };
  // This name has exactly 12 characters and is kept whole; the next one has 13 and loses its last.
  EXPECT_EQ(enter("Marigold 123"), "Marigold 123");
  EXPECT_EQ(enter("Marigold 1234"), "Marigold 12");
  // "Marigold " takes 9 characters and each joined emoji is 5 UTF-16 units long, so not even the
  // first fits. It is left out as a whole, and so is the space that would then end the name.
  EXPECT_EQ(enter("Marigold 👩‍🌾👩‍🌾"), "Marigold") << "A joined emoji was cut in two.";
  // This name has 11 characters, but 33 bytes in UTF-8.
  EXPECT_EQ(enter("タンジー・ブレーの町長"), "タンジー・ブレーの町長")
      << "The length must be counted in characters, not in bytes.";
  // Blanks, zero-width characters and letters that are drawn as nothing leave the previous name in
  // place.
  for (const char* unseen : {" ", "\u3000", "\u00A0", "\u200B\u2060", "\u3164", "\u2800"})
    EXPECT_EQ(enter(unseen), "タンジー・ブレーの町長") << "An invisible name was accepted.";
  // This looks like a single letter but consists of 501 code points. It must be refused, not
  // shortened.
  std::string marks = "a";
  for (int i = 0; i < 500; ++i) marks += "\u0301";
  EXPECT_EQ(enter(marks), "タンジー・ブレーの町長") << "A letter with hundreds of accents was accepted.";
  EXPECT_EQ(Object("NameWall/T_Name/Name")->Get<Text>()->GetText(), "タンジー・ブレーの町長");
}

TEST_F(UIPanel_SettingTest, NameCanBeTypedAtOnceAndConfirmedWithEnter) {
  const auto panel = Show<UIPanel_ChangeName>();
  EXPECT_EQ(TextInput::Focused(), panel->inputPlayerName);
  // The line break stands for the Enter key.
  Input::Type("Marigold\n");
  Run(1);
  EXPECT_EQ(PlayerData::GetLocalPlayerName(), "Marigold");
  EXPECT_FALSE(panel) << "The panel is still open after the name was confirmed.";
}

TEST_F(UIPanel_SettingTest, TapsOnTownSignAndLetterBoxOpenNameAndMail) {
  const auto opens = [this](const char* thing, const char* panel) {
    // The view must have moved to the thing before its place on the screen is measured, hence the
    // frame in between.
    View().ViewTarget(&Object(thing)->GetNode(), 0);
    Frame();
    const Vec2 place = MiddleOf(*Object(thing)) + Vec2(0, 10);
    Tap(place);
    Run(1);
    Ref<UIPanelBase> open;
    const bool isOpen = UISystem::Instance().TryGetUI(panel, open);
    // Closing the panel leaves the town free for the next tap.
    UISystem::Instance().HideUI(panel);
    Run(1);
    return isOpen;
  };
  EXPECT_FALSE(opens("NameWall", "UIPanel_ChangeName"))
      << "The panel opened although the story is still playing.";
  Osprey::SaveData::SaveUtils::SetBool(Consts::SaveKey_Tutorial_FirstCompeleteMapTask2, true);
  EXPECT_TRUE(opens("NameWall", "UIPanel_ChangeName"));
  // The letter box reacts only after this task of the map is finished.
  Finish("Garden_Letters");
  Run(2);
  EXPECT_TRUE(opens("LetterBox", "UIPanel_Mail"));

  const Vec2 place = MiddleOf(*Object("LetterBox")) + Vec2(0, 10);
  // A press of a full second counts as holding, so the release must not open the mail as a tap
  // would.
  Input::Press(0, place);
  Run(1);
  Input::Release(0, place);
  Run(1);
  EXPECT_EQ((*BraeEnvController::current)->Status(), BraeEnvStatus::Editer)
      << "Holding the letter box must open the choice of its looks.";
  EXPECT_FALSE(UISystem::Instance().HasUI());
}

}  // namespace
}  // namespace tansy
