/*
 * Walks through the account panel against a simulated phone: linking providers, signing in to an
 * account that exists already, and moving to its town. A move asks the player first, saves the
 * present town, signs in to the other account and then reads that account's town. The tests break
 * this chain at different points by changing, delaying or dropping the phone's messages in
 * Staging. They then check which account and which town the player is left with. Panels and
 * messages need game time, so most steps go through Press, which runs the game after the tap.
 */
#include "engine/files/Files.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/TextInput.h"
#include "game/board/player/PlayerData.h"
#include "game/profile/account/UIPanel_AccountLogin.h"
#include "game/profile/cloud/Black_Board.h"
#include "game/profile/cloud/CloudSystem.h"
#include "game/profile/cloud/PlayerFirestoreData.h"
#include "game/profile/mail/UIPanel_Mail.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/wallet/Currencies.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/online/accounts/FirebaseSystem.h"
#include "support/GameTest.h"
#include "support/RemoveStore.h"

namespace tansy {
namespace {

class UIPanel_AccountLoginTest : public GameTest {
 protected:
  static FirebaseSystem& Accounts() { return FirebaseSystem::Instance(); }
  std::string Says(std::string_view path) { return Object(path)->Get<Text>()->GetText(); }
  // The second after the tap gives panels and the phone's answers time to arrive. Tests that must
  // act before that use Tap instead.
  void Press(std::string_view path) {
    Tap(path);
    Run(1);
  }
  /// Continues on a new phone, which is signed in to a new anonymous account.
  void ChangePhone() {
    Phone().CallStatic("signOutFirestore", {});
    // What the accounts have saved in the cloud must outlast this, since tests sign in again
    // afterwards and expect their towns.
    Restart(0, [this] { RemoveStore(PersistentFolder()); });
    OpenPanel();
  }
  /// Opens the panel. Closes the panels that opened automatically after the start.
  void OpenPanel() {
    // The wait comes first, because panels that open by themselves have to be there before they
    // can be hidden. The second wait lets them close.
    Run(2);
    UISystem::Instance().HideAllUI();
    Run(1);
    Show<UIPanel_AccountLogin>();
  }
  // The password is the same for each address, so a second call with an address finds the account
  // of the first. If the player is on a different account by then, this leads to the question
  // about moving.
  void SignInByEmail(const std::string& email) {
    Press("Providers/Email");
    Object("input_Email")->Get<TextInput>()->SetText(email);
    Object("input_Password")->Get<TextInput>()->SetText("secret");
    Press("btn_SignIn");
  }
};

TEST_F(UIPanel_AccountLoginTest, AccountsAreLinkedAndUnlinked) {
  Show<UIPanel_AccountLogin>();
  EXPECT_EQ(Says("t_Account"), "Not linked yet");
  EXPECT_FALSE(Object("btn_Copy")->ActiveSelf());

  Press("Providers/Facebook");
  EXPECT_EQ(Says("Facebook/Label"), "Player (linked)");
  EXPECT_EQ(Says("t_Account"), "ID:" + Accounts().FirebaseID());
  EXPECT_TRUE(Object("btn_Copy")->ActiveSelf());
  // Pressing a linked provider unlinks it, but the last one must stay, or the player could no
  // longer get back to the account. Once an email is linked too, the same press succeeds.
  Press("Providers/Facebook");
  EXPECT_TRUE(FirebaseSystem::IsFacebookLinked()) << "The only provider of the account was unlinked.";

  SignInByEmail("ann@example.com");
  EXPECT_EQ(Says("Email/Label"), "ann@example.com (linked)");
  Press("Providers/Facebook");
  EXPECT_EQ(Says("Facebook/Label"), "Facebook");
}

TEST_F(UIPanel_AccountLoginTest, SigningInToAnotherAccountMovesToItsTownAfterAQuestion) {
  Show<UIPanel_AccountLogin>();
  SignInByEmail("ann@example.com");
  const std::string ann = Accounts().FirebaseID();
  Currencies::Add(CurrencyID::Coins, 500, "test", false);
  const int coins = Currencies::Coins();
  Press("btn_Save");

  ChangePhone();
  const std::string other = Accounts().FirebaseID();
  ASSERT_NE(other, ann);
  // Adds the difference to the present amount, so the new town has exactly 70 coins more than the
  // saved one, whatever a new town starts with. The two amounts tell the towns apart later.
  Currencies::Add(CurrencyID::Coins, coins + 70 - Currencies::Coins(), "test", false);
  // The capital letter and the space at the end must not lead to a different account.
  SignInByEmail("Ann@example.com ");
  EXPECT_EQ(Says("tmp_title"), "Another town");
  EXPECT_TRUE(Says("tmp_body").ends_with("take the place of this one?"))
      << "The question doesn't say that the present town will be replaced.";
  EXPECT_EQ(Currencies::Coins(), coins + 70) << "The town was replaced before the player has agreed.";
  Press("btn_ok");
  Run(2);
  EXPECT_EQ(Accounts().FirebaseID(), ann);
  EXPECT_EQ(Currencies::Coins(), coins);
  // The simulated phone keeps each account's cloud copy in a folder named by its ID. The town that
  // was left must be there with its 70 extra coins, so it was saved before the move and not
  // overwritten after it.
  const std::string left = PersistentFolder() + "/device/documents/players/" + other + "/player_data_2.json";
  EXPECT_EQ(Json::Parse(Files::Read(left).value_or(""))["currencies"]["Coins"].ToInt(), coins + 70)
      << "The previous account's saved game has changed.";
}

TEST_F(UIPanel_AccountLoginTest, MoveWaitsUntilTheTownIsSaved) {
  Show<UIPanel_AccountLogin>();
  SignInByEmail("ann@example.com");
  // Signing out makes the next provider create a second account, so the email then belongs to a
  // different one.
  Phone().CallStatic("signOutFirestore", {});
  Press("Providers/Facebook");
  const std::string own = Accounts().FirebaseID();
  Press("btn_Save");
  SignInByEmail("ann@example.com");
  EXPECT_EQ(Says("tmp_body"), "This account has a town of its own. Move there?");
  // Turns each successful save into a failed one. Without a safe copy of the present town the move
  // must stop before it changes the account.
  Phone().Staging = [](NativeSdk::Message& message) {
    if (message.method == "onFirestoreSetSuccess") message.method = "onFirestoreSetFail";
  };
  Press("UIPanel_LoginTip/btn_ok");
  EXPECT_EQ(Says("tmp_body"), "Your town couldn't be saved just now. Try again later.");
  EXPECT_EQ(Accounts().FirebaseID(), own);
}

TEST_F(UIPanel_AccountLoginTest, InputIsBlockedWhileTheTownIsSavedForAMove) {
  Show<UIPanel_AccountLogin>();
  SignInByEmail("ann@example.com");
  Phone().CallStatic("signOutFirestore", {});
  Press("Providers/Facebook");
  Press("btn_Save");
  SignInByEmail("ann@example.com");
  // The save succeeds, but its answer comes 3 seconds late. Press uses one of them and the wait
  // after the tap another, so the tap falls well within the save.
  Phone().Staging = [](NativeSdk::Message& message) {
    if (message.method == "onFirestoreSetSuccess") message.delay = 3;
  };
  Press("UIPanel_LoginTip/btn_ok");
  Ref<UIPanelBase> panel;
  Tap("UIPanel_EmailLogin/btn_Close");
  Run(1);
  EXPECT_TRUE(UISystem::Instance().TryGetUI("UIPanel_EmailLogin", panel))
      << "A tap was not blocked while the game was being saved.";
  Phone().Staging = nullptr;
  // Once the answer is in and the move is over, the cover must be gone, or the game would stay
  // locked.
  Run(10);
  EXPECT_FALSE(Object("UI_ProgressSign/Cover")->ActiveInScene());
}

TEST_F(UIPanel_AccountLoginTest, BlockOfAnAccountEndsWithTheMoveToAnother) {
  Show<UIPanel_AccountLogin>();
  SignInByEmail("ann@example.com");
  Press("btn_Save");
  ChangePhone();
  // Blocks the anonymous account of the new phone. The block belongs to that account and must not
  // follow the player to the next one.
  Black_Board::Instance().BlockAccount(true);
  SignInByEmail("ann@example.com");
  Press("UIPanel_LoginTip/btn_ok");
  Run(3);
  EXPECT_TRUE(CloudSystem::Instance()->IsTownSafe());
}

TEST_F(UIPanel_AccountLoginTest, TownPlayedWithoutItsAccountIsNotReplacedByAnOlderCopy) {
  Show<UIPanel_AccountLogin>();
  SignInByEmail("ben@example.com");
  // Puts this town far ahead of the one below, which gets only 5 points, so the two copies can't
  // be confused.
  GameManager::Instance()->playerData->AddExperience(500);
  Press("btn_Save");
  const std::string ben = Accounts().FirebaseID();
  ChangePhone();
  Press("Providers/Facebook");
  GameManager::Instance()->playerData->AddExperience(5);
  Press("btn_Save");

  // Changes the town and returns its coins, which then identify it: after the return to the
  // account the amount must still be the same.
  const auto play = [] {
    Currencies::Add(CurrencyID::Coins, 500, "test", false);
    return Currencies::Coins();
  };
  const auto returnToAccount = [this] {
    OpenPanel();
    Press("Providers/Facebook");
    Press("UIPanel_LoginTip/btn_ok");
    Run(2);
  };
  // Switches the phone's current account to the other player's while the game restarts. The game
  // thus starts with a town that belongs to the Facebook account but under a different sign-in.
  Restart(60, [&] {
    const std::string accounts = PersistentFolder() + "/device/accounts.json";
    Json book = Json::Parse(Files::Read(accounts).value_or(""));
    book.Set("current", ben);
    Files::Write(accounts, book.Text());
  });
  Run(2);
  // Refuses the other account's copy, so the present town goes on and becomes newer than the copy
  // of its own account.
  Press("UI_NewFiling/btn_Cancel");
  int coins = play();
  returnToAccount();
  EXPECT_EQ(Currencies::Coins(), coins) << "The older saved game of the account has replaced the town, after "
                                           "another player's account was used.";

  Phone().CallStatic("signOutFirestore", {});
  // Plays and uploads under an anonymous account over two starts. The second start already finds
  // the upload of the first, and the link to the Facebook account's town must survive that too.
  for (int start = 0; start < 2; ++start) {
    Restart(60);
    Run(2);
    coins = play();
    GameManager::Instance()->SavePlayerDataAndUploadCloud(true);
    Run(1);
  }
  returnToAccount();
  EXPECT_EQ(Currencies::Coins(), coins)
      << "The older saved game of the account has replaced the town, after an anonymous account was used.";
}

TEST_F(UIPanel_AccountLoginTest, RepeatedConnectionReportAsksNothingMore) {
  Show<UIPanel_AccountLogin>();
  SignInByEmail("ann@example.com");
  Press("btn_Save");
  // The repeated message is sent at two different moments after the real one, to meet the sign-in
  // at different stages.
  for (const float later : {0.05f, 0.15f}) {
    ChangePhone();
    SignInByEmail("ann@example.com");
    bool isConnected = false;
    // Only watches the messages and changes none of them.
    Phone().Staging = [&isConnected](NativeSdk::Message& message) {
      isConnected |= message.method == "onFirestoreConnected";
    };
    // Press would run a whole second and miss the moment of the connection. The loop goes frame by
    // frame and gives up after 300 frames.
    Tap("UIPanel_LoginTip/btn_ok");
    for (int frames = 0; frames < 300 && !isConnected; ++frames) Frame();
    Run(later);
    Phone().Send("onFirestoreConnected");
    Run(4);
    EXPECT_FALSE(UISystem::Instance().HasUIInShow())
        << later << " s after the sign-in, a repeated message has opened a panel.";
  }
}

TEST_F(UIPanel_AccountLoginTest, RepeatedSavesWithoutANetworkShowOneNotice) {
  Show<UIPanel_AccountLogin>();
  Press("Providers/Facebook");
  Phone().Staging = [](NativeSdk::Message& message) { message.isDropped = true; };
  // The answers are dropped, so each of the three saves fails by waiting too long. Closing the
  // notice must be enough; the other two must not open another one later.
  for (int taps = 0; taps < 3; ++taps) Press("btn_Save");
  Run(15);
  Press("UIPanel_LoginTip/btn_ok");
  Run(15);
  Ref<UIPanelBase> notice;
  EXPECT_FALSE(UISystem::Instance().TryGetUI("UIPanel_LoginTip", notice));
}

TEST_F(UIPanel_AccountLoginTest, FailedMoveIsAskedAboutAgainTheNextDay) {
  // Builds a hook that turns one kind of answer into a failure and leaves other messages alone.
  // The names are captured by value, because the hook is used after this function has returned.
  const auto failing = [](const char* answer, const char* failure) {
    return [=](NativeSdk::Message& message) {
      if (message.method != answer) return;
      message.method = failure;
      message.text = "player_data_2|";
    };
  };
  Show<UIPanel_AccountLogin>();
  SignInByEmail("ann@example.com");
  Press("btn_Save");
  ChangePhone();
  GameManager::Instance()->playerData->AddExperience(5);
  GameManager::Instance()->SavePlayerData_Exp();
  SignInByEmail("ann@example.com");
  // The sign-in itself works and only reading the town fails, so the present town with its 5
  // points must stay.
  Phone().Staging = failing("onFirestoreReadData", "onFirestoreReadFail");
  Press("btn_ok");
  EXPECT_EQ(Says("tmp_body"), "Your town stays as it is. Try again later.");

  // A day later the game asks about the other town again at the start. Cancel answers for that
  // day, so linking Facebook afterwards must not bring the question back.
  Restart(24 * 60 * 60);
  Run(2);
  Press("UI_NewFiling/btn_Cancel");
  Show<UIPanel_AccountLogin>();
  Press("Providers/Facebook");
  Run(2);
  EXPECT_EQ(GameManager::Instance()->playerData->Experience, 5);
  Ref<UIPanelBase> question;
  EXPECT_FALSE(UISystem::Instance().TryGetUI("UI_NewFiling", question))
      << "The question was asked again on the same day.";
}

TEST_F(UIPanel_AccountLoginTest, SignInWithoutAResponseShowsAnError) {
  Show<UIPanel_AccountLogin>();
  Phone().Staging = [](NativeSdk::Message& message) { message.isDropped = true; };
  Press("Providers/Facebook");
  // Nothing arrives from the phone, so the panel has to give up by itself within this time.
  Run(30);
  EXPECT_EQ(Says("tmp_body"), "Nobody answers. Try again later.");
}

TEST_F(UIPanel_AccountLoginTest, PlayerSignedOutByARefusedMoveIsToldInTheMailPanel) {
  Show<UIPanel_AccountLogin>();
  Press("Providers/Facebook");
  Phone().CallStatic("signOutFirestore", {});
  // Gets a new anonymous account. The email is then linked to it, while Facebook still belongs to
  // the first account.
  Accounts().SignInAuto(UIPanel_AccountLogin::SuccessCallBack, nullptr);
  Run(2);
  // Sign in by email, and then try to move to another account. The move signs the player out first, and then
  // fails. The game can't sign them in by email again, because it doesn't keep the password.
  SignInByEmail("ben@example.com");
  Press("Providers/Facebook");
  Phone().Staging = [](NativeSdk::Message& message) {
    if (message.method != "onFirestoreConnected") return;
    message.method = "onFirestoreConnectError";
    message.text = "ERROR_NETWORK|There is no network.";
  };
  // The first tap agrees to the move, and the second closes the message about its failure.
  Press("UIPanel_LoginTip/btn_ok");
  Press("UIPanel_LoginTip/btn_ok");
  EXPECT_EQ(Says("t_State"), "( not signed in )");
  Show<UIPanel_Mail>();
  Press("btn_Claim");
  EXPECT_TRUE(Says("tmp_body").starts_with("You aren't signed in."));
}

TEST_F(UIPanel_AccountLoginTest, ShowsTheAgeOfTheCloudCopy) {
  Show<UIPanel_AccountLogin>();
  Press("Providers/PlayGames");
  // Ages are rounded down to whole units: 59 * 60 + 30 seconds are 59 min, and 25 hours are 1 d.
  // The 30 spare seconds keep the running time of the test from tipping a value into the next
  // unit.
  const std::pair<double, const char*> cases[] = {{30, "( Saved just now )"},
                                                  {59 * 60 + 30, "( Saved 59 min ago )"},
                                                  {60 * 60 + 30, "( Saved 1 h ago )"},
                                                  {25 * 60 * 60, "( Saved 1 d ago )"}};
  for (const auto& [seconds, text] : cases) {
    PlayerFirestoreData::FirestoreDataDate() =
        Osprey::Timer::TimerSystem::UtcNow() - TimeSpan::FromSeconds(seconds);
    // The panel stays open and must refresh its text by itself within about a second.
    Run(1.1f);
    EXPECT_EQ(Says("t_State"), text);
  }
}

}  // namespace
}  // namespace tansy
