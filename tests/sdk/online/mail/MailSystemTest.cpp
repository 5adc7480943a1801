/*
 * Runs the mail system against a simulated phone whose cloud documents are JSON files in the
 * test's folder. Tests write mails into these files, let the game read and claim them, and then
 * check the list shown, the files and the gifts counted in the saved data. Begin connects all this
 * and must run again after each restart or change of phone. Two saved games can share one cloud,
 * which is how the tests look for gifts that are lost or granted twice.
 */
#include <filesystem>
#include <random>

#include "engine/core/Clock.h"
#include "engine/files/Files.h"
#include "engine/play/LeaveAndReturn.h"
#include "sdk/foundation/SdkTest.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/online/accounts/FirebaseSystem.h"
#include "sdk/online/mail/MailSystem.h"
#include "sdk/online/messages/SnapMessageSystem.h"

namespace tansy {
namespace {

using List = std::vector<std::string>;
using Osprey::Mail::MailData;
using Osprey::Mail::MailDataJsonConverter;
using Osprey::SaveData::SaveUtils;

class MailSystemTest : public Osprey::SdkTest {
 protected:
  MailSystemTest() { Begin(); }
  void Begin() {
    // Add each gift to the player's saved data, as the game does with its currencies.
    *Osprey::Mail::MailGifts::Give = [](const auto& gift) {
      // Each gift is counted under its own name, so a lost one shows as 0 and one granted twice as
      // 2.
      for (const auto& pack : gift.Rewards())
        SaveUtils::SetInt("has " + pack.Name, SaveUtils::GetInt("has " + pack.Name) + pack.Num);
    };
    FirebaseSystem& accounts = FirebaseSystem::Instance();
    accounts.InitSystem();
    // Mail starts only once the account is connected, so this callback is set before SignInAuto.
    // `Give` is set earlier still, because starting the mail system can already grant gifts that
    // were claimed elsewhere.
    accounts.SetFirebaseConnectedCallback([this] {
      MailSystem::Instance().InitSystem([this] { Note("new mail"); });
      SnapMessageSystem::Instance().InitSystem();
    });
    accounts.SignInAuto(nullptr, nullptr);
  }
  /// Continues on the player's other phone, which has a saved game of its own.
  void TakeOtherPhone() {
    device = nullptr;
    LeaveAndReturn(0, [this] {
      namespace fs = std::filesystem;
      // Only store.db, the saved game, is exchanged. The documents beside it stay, so both phones
      // see the same cloud. At the first change, `other` has no store.db yet, and the second phone
      // begins without a saved game.
      const fs::path folder = PersistentFolder() + "/device";
      fs::create_directories(folder / "other");
      for (const auto& file : fs::directory_iterator(folder))
        if (file.path().filename().string().starts_with("store.db")) fs::rename(file, folder / "between");
      if (fs::exists(folder / "other/store.db")) fs::rename(folder / "other/store.db", folder / "store.db");
      fs::rename(folder / "between", folder / "other/store.db");
    });
    StartPhone();
    Begin();
  }
  void KillPhone() {
    device = nullptr;
    Kill();
    StartPhone();
    Begin();
  }

  // The path contains the id of the current account, so the sign-in must be finished before this
  // or Put is called.
  std::string PathOf(const std::string& collection) const {
    return PersistentFolder() + "/device/documents/players/" + FirebaseSystem::Instance().FirebaseID() + "/" +
           collection + ".json";
  }
  // This writes the file without going through the device. The tests therefore call RefreshMail or
  // restart the game to have it read.
  void Put(const std::string& collection, const std::string& text) {
    tansy::Files::MakeFolder(tansy::Files::FolderOf(PathOf(collection)));
    tansy::Files::Write(PathOf(collection), text);
  }
  // The id is added to the time in milliseconds, so of mails made together the one with the higher
  // id is newer and is shown first. `more` is inserted unchanged and must begin with a comma.
  static std::string Mail(int id, const std::string& more = "", const std::string& gift = "gift") {
    return R"({"id": )" + std::to_string(id) + R"(, "record_time": )" +
           std::to_string(Osprey::Timer::TimerSystem::UtcNow().UnixMilliseconds() + id) +
           R"(, "gift": [{"name": ")" + gift + std::to_string(id) + R"(", "num": 1}])" + more + "}";
  }
  static List Shown() {
    List ids;
    for (const auto& mail : MailSystem::Instance().GetShowEmails()) ids.push_back(mail->ID());
    return ids;
  }
  // If the index is past the end of the list, nothing is claimed and neither "ok" nor "fail" is
  // noted.
  void Claim(size_t index = 0) {
    const auto mails = MailSystem::Instance().GetShowEmails();
    if (index < mails.size())
      MailSystem::Instance().SetMailReceived(
          mails[index], [this] { Note("ok"); }, [this] { Note("fail"); });
  }
  List Happened(float seconds = 0.5f) {
    Run(seconds);
    return EngineTest::Happened();
  }

  /// Changes the phone's account immediately. The game is only told later.
  void ChangeTo(const std::string& player) {
    device->CallStatic("setSignInProvider", std::vector<NativeValue>{"password", player, ""});
    device->CallStatic("signIn", {});
  }
  void PlayOnTwoPhones(const List& players);
};

/// Claims mails at random on two phones. Meanwhile, responses are late, wrong or lost, the game is killed,
/// and earlier saved games are restored from the cloud. With one player, responses can also arrive twice.
/// With several players, the account can change at any time. At the end, each saved game must have each gift
/// exactly once.
void MailSystemTest::PlayOnTwoPhones(const List& players) {
  constexpr int Mails = 12;
  const auto signIn = [this](const std::string& player, float seconds) {
    ChangeTo(player);
    Run(seconds);
  };
  // Each player is signed in first because Put writes to the current account's folder. Odd ids go
  // to user_mails and even ones to system_mails. Gifts bear the player's name, such as ann3, which
  // keeps the accounts apart in the counts.
  for (const std::string& player : players) {
    device->CallStatic("signOutFirestore", {});
    signIn(player, 0.5f);
    std::string users, systems;
    for (int i = 1; i <= Mails; ++i) {
      std::string& list = i % 2 ? users : systems;
      list += (list.empty() ? "" : ",") + Mail(i, "", player);
    }
    Put("user_mails", R"({"users": [)" + users + "]}");
    Put("system_mails", R"({"systems": [)" + systems + "]}");
  }
  for (int phone = 0; phone < 2; ++phone) {
    for (const std::string& player : players) signIn(player, 1);
    TakeOtherPhone();
  }
  std::vector<std::string> gifts;
  for (const std::string& player : players)
    for (int i = 1; i <= Mails; ++i) gifts.push_back("has " + player + std::to_string(i));
  // A copy of a saved game holds the gifts together with the record that MailGifts keeps.
  // Restoring only one of them could grant a gift twice or never.
  struct Town {
    std::map<std::string, int> gifts;
    std::string record;
  };
  const auto present = [&gifts] {
    Town town{{}, Osprey::Mail::MailGifts::GetSaveDataToFirestore()};
    for (const std::string& gift : gifts) town.gifts[gift] = SaveUtils::GetInt(gift);
    return town;
  };
  const auto restore = [](const Town& town) {
    for (const auto& [gift, count] : town.gifts) SaveUtils::SetInt(gift, count);
    Osprey::Mail::MailGifts::SetSaveDataFromFirestore(town.record);
  };
  Town cloud = present();

  // The fixed seed makes the random choices repeatable, so a failure can be reproduced.
  std::mt19937 random(1);
  const auto oneIn = [&random](int count) {
    return static_cast<int>(random() % static_cast<unsigned>(count)) == 0;
  };
  for (int step = 0; step < 80; ++step) {
    bool isCopy = false;
    device->Staging = [&](NativeSdk::Message& message) {
      if (!message.method.starts_with("onFirestore") || message.method.starts_with("onFirestoreConnect"))
        return;
      // Send comes back through this hook. `isCopy` keeps the copy from being copied again, but
      // the copy can still be dropped or delayed like the original.
      if (players.size() == 1 && !isCopy && oneIn(4)) {
        isCopy = true;
        device->Send(message.method, message.text);
        isCopy = false;
      }
      message.isDropped = oneIn(6);
      if (oneIn(4)) message.delay = static_cast<float>(random() % 20);
      // The game hears of a failure although the update succeeded. Claiming the mail again must
      // then not grant its gift twice.
      if (oneIn(6) && message.method == "onFirestoreUpdateSuccess") message.method = "onFirestoreUpdateFail";
    };
    Claim(random() % 3);
    if (players.size() > 1 && oneIn(3)) ChangeTo(players[random() % players.size()]);
    Run(static_cast<float>(random() % 100) / 30);
    if (oneIn(4)) cloud = present();
    if (oneIn(8)) restore(cloud);
    Run(static_cast<float>(random() % 100) / 30);
    // The hook refers to `isCopy`, which belongs to this step, so it must be removed before the
    // step ends.
    device->Staging = nullptr;
    if (oneIn(3)) TakeOtherPhone();
    if (oneIn(5)) KillPhone();
    if (oneIn(4)) MailSystem::Instance().RefreshMail();
  }
  // Change the phone three times. Each time, claim all mails that are left.
  for (int phone = 0; phone < 3; ++phone) {
    TakeOtherPhone();
    for (const std::string& player : players) {
      // Delays are at most 19 seconds, so this outlasts the late responses.
      Run(20);
      signIn(player, 20);
      for (int i = 0; i < Mails && !Shown().empty(); ++i) {
        Claim();
        Run(20);
      }
    }
    // On the first visit, the other phone may still hold claims that this one hasn't seen. The
    // next two visits cover both saved games, and only then are the counts final.
    if (phone == 0) continue;
    for (const auto& [gift, count] : present().gifts)
      EXPECT_EQ(count, 1) << gift << " was not granted exactly once on phone " << phone;
  }
}

TEST_F(MailSystemTest, DamagedListIsSetAsideAndMergedAnew) {
  // Mails to everybody come from this shared folder and are merged into the player's system_mails.
  // That is why the list can be built again after it is damaged.
  const std::string folder = PersistentFolder() + "/device/documents/shared/global_notify";
  const std::string more = R"(, "type": "system", "expired_time": 4102444800000)";
  tansy::Files::MakeFolder(folder);
  tansy::Files::Write(folder + "/mails.json",
                      R"({"a": )" + Mail(1, more) + R"(, "b": )" + Mail(2, more) + "}");
  const auto start = [this] {
    Restart();
    Begin();
    Happened(1);
  };
  Run(0.5f);
  start();
  ASSERT_EQ(Shown(), (List{"2", "1"}));
  Claim(1);
  Happened();

  // The text breaks off, so the cloud no longer tells that mail 1 was claimed. Only the phone's
  // saved data can still keep it hidden.
  const std::string damaged = R"({"systems":[{"id":1)";
  Put("system_mails", damaged);
  ExpectError("system_mails can't be read");
  ExpectError("system_mails.json");
  start();
  EXPECT_EQ(Shown(), List{"2"}) << "The mail whose gift the player already has must not be shown again.";
  EXPECT_EQ(SaveUtils::GetString("system_mails_unreadable"), damaged);
  start();
  EXPECT_EQ(Shown(), List{"2"});
}

TEST_F(MailSystemTest, WrongResponseRemovesNoMails) {
  Run(0.5f);
  const std::string folder = PersistentFolder() + "/device/documents/shared/global_notify";
  tansy::Files::MakeFolder(folder);
  tansy::Files::Write(folder + "/mails.json",
                      R"({"a": )" + Mail(3, R"(, "type": "system", "expired_time": 4102444800000)") + "}");
  // After two wrong responses the right one arrives, and mail 3 can be merged. With 99, no right
  // one arrives in time, so the list must stay without mail 3.
  for (const int times : {2, 99}) {
    Put("system_mails", R"({"systems": [)" + Mail(1) + "," + Mail(2) + "]}");
    Restart();
    // The hook must be in place before Begin, whose start reads the list. `left` goes down only
    // for responses about system_mails.
    device->Staging = [left = times](NativeSdk::Message& message) mutable {
      if (message.method == "onFirestoreReadData" && message.text.starts_with("system_mails") && left-- > 0)
        message.text = "system_mails|{}";
    };
    Begin();
    Run(1);
    const std::string mails = tansy::Files::Read(PathOf("system_mails")).value_or("");
    for (const char* const gift : {"gift1", "gift2"}) EXPECT_NE(mails.find(gift), std::string::npos) << mails;
    EXPECT_EQ(mails.find("gift3") != std::string::npos, times == 2) << mails;
  }
}

TEST_F(MailSystemTest, MailIsReadLenientlyAndWrittenInOneFormat) {
  // Numbers and "TRUE" are accepted as text, and so is a gift list inside a string. Values that
  // don't fit become defaults: a time of 4.5 gives 0, and a `received` of 1 gives false. Gift
  // entries without a name or a readable number are left out.
  const MailData mail = MailDataJsonConverter::ReadJson(Json::Parse(
      R"({"id": "42", "record_time": 4.5, "expired_time": 8, "is_read": "TRUE", "received": 1, "title": 7,
          "gift": "[{\"name\": \"coins\", \"num\": 5, \"target\": \"board\"}, {\"name\": \"a\", \"num\": \"x\"}, {\"num\": 5}]"})"));
  EXPECT_EQ(MailDataJsonConverter::WriteJson(mail).Text(),
            R"({"type":"default","id":42,"record_time":0,"expired_time":8,"is_read":true,"is_delete":false,)"
            R"("subtype":"","title":"7","content":"","link":"","received":false,)"
            R"("gift":[{"name":"coins","num":5,"target":"board"}],"para1":"","para2":""})");
  EXPECT_THROW(MailDataJsonConverter::ReadJson(Json("mail")), JsonError);
  EXPECT_EQ(MailDataJsonConverter::ReadJson(Json::Parse(R"({"id": 1, "gift": "none"})")).id, 1);
}

TEST_F(MailSystemTest, MailsToEverybodyReachEachPlayerOnce) {
  Run(0.5f);
  const std::string version =
      "\"type\": \"system\", \"expired_time\": 4102444800000, \"para1\": \"version\", \"para2\": ";
  const std::string folder = PersistentFolder() + "/device/documents/shared/global_notify";
  tansy::Files::MakeFolder(folder);
  // Mail 2 is limited to certain versions, `c` is no mail, mail 3 lacks the type "system" and the
  // gift of mail 4 is unreadable, so none of them is shown. Mail 5 is shown although its gift
  // lacks a number.
  tansy::Files::Write(
      folder + "/mails.json",
      R"({"a": )" + Mail(1, ", \"type\": \"system\", \"expired_time\": 4102444800000") + R"(, "b": )" +
          Mail(2, ", " + version + "\"0.0.0,9\"") + R"(, "c": 5, "d": )" +
          Mail(3, ", \"expired_time\": 4102444800000") +
          R"(, "e": {"id": 4, "record_time": 1, "gift": "?", "type": "system", "expired_time": 4102444800000},
               "f": {"id": 5, "record_time": 1, "gift": [{"name": "coins"}], "type": "system", "expired_time": 4102444800000}})");
  const std::string noGift = R"({"id": 9, "record_time": 4102444800000, "gift": [{"name": "coins"}]})";
  const auto claimedElsewhere = [](const std::string& gift) {
    return R"({"id": 10, "record_time": 1, "received": true, "gift": )" + gift + "}";
  };
  // Mail 7 is listed twice but must be shown once. The bare 5 is no mail, and mail 10 was already
  // received, so neither appears.
  Put("user_mails", R"({"users": [)" + Mail(7) + ", 5, " + Mail(7) + ", " + Mail(8) + ", " + noGift + ", " +
                        claimedElsewhere("\"?\"") + "], \"version\": 1}");
  Restart();
  Begin();
  EXPECT_EQ(Happened(), List{"new mail"});
  EXPECT_EQ(Shown(), (List{"9", "8", "7", "1", "5"})) << "Only entries that can't be read may be left out.";

  Claim(3);
  EXPECT_EQ(Happened(), List{"ok"});
  EXPECT_EQ(SaveUtils::GetInt("has gift1"), 1);
  Restart();
  Begin();
  Happened();
  EXPECT_EQ(Shown(), (List{"9", "8", "7", "5"})) << "A claimed mail is shown again.";

  // The second claim comes while the first still waits for its response. It is refused at once, so
  // "fail" is noted before "ok".
  Claim(0);
  Claim(1);
  EXPECT_EQ(Happened(), (List{"fail", "ok"})) << "Only one mail may be claimed at a time.";
  const std::string left = tansy::Files::Read(PathOf("user_mails")).value_or("");
  EXPECT_NE(left.find(",5,"), std::string::npos) << "An entry that the game can't read was removed: " << left;
  EXPECT_NE(left.find("\"version\":1"), std::string::npos);

  // Mail 10 was received elsewhere while its gift was unreadable here. Now that the gift can be
  // read, it must be granted without a claim on this phone.
  Put("user_mails", R"({"users": [)" +
                        claimedElsewhere(R"([{"name": "gems", "num": 5}, {"name": "coins", "num": 2}])") +
                        "]}");
  Restart();
  Begin();
  Run(0.5f);
  EXPECT_EQ(SaveUtils::GetInt("has gems"), 5) << "A gift that this version can read now must be granted.";
  EXPECT_EQ(SaveUtils::GetInt("has coins"), 2);
}

TEST_F(MailSystemTest, ClaimUnderAClockMonthsAheadLosesNoMail) {
  // Load the account's list of mails on both phones.
  for (int phone = 0; phone < 2; ++phone) {
    Run(0.5f);
    TakeOtherPhone();
  }
  Run(0.5f);
  Put("user_mails",
      R"({"users": [)" + Mail(6) + "," + Mail(7) + "," + Mail(8, ", \"expired_time\": 4102444800000") + "]}");
  const auto shown = [this](int daysAhead) {
    Clock::ShiftDevice(TimeSpan::FromDays(daysAhead));
    MailSystem::Instance().RefreshMail();
    Run(0.5f);
    return Shown();
  };
  EXPECT_EQ(shown(0), (List{"8", "7", "6"}));
  // Mail 6 is claimed first, then mail 8 under a clock 60 days ahead, where mail 7 seems expired.
  // That second claim must remove neither mail 7 nor the claimed mail 6, whose gift the other
  // phone still needs.
  Claim(2);
  Run(0.5f);
  EXPECT_EQ(shown(60), List{"8"});
  Claim();
  Run(0.5f);
  EXPECT_EQ(shown(-60), List{"7"});
  TakeOtherPhone();
  Run(0.5f);
  EXPECT_EQ(SaveUtils::GetInt("has gift6"), 1)
      << "The saved game of the other phone must get the claimed gift, too.";
}

TEST_F(MailSystemTest, LongExpiredMailsLeaveTheCloud) {
  Run(0.5f);
  const auto expired = [](int id, int days) {
    const DateTime end = Osprey::Timer::TimerSystem::UtcNow().AddDays(-days);
    return Mail(id, ", \"expired_time\": " + std::to_string(end.UnixMilliseconds()));
  };
  // A mail that expired 29 days ago must stay in the cloud, while one that expired 31 days ago
  // must go once mail 8 is claimed.
  Put("user_mails", R"({"users": [)" + expired(6, 31) + "," + expired(7, 29) + "," + Mail(8) + "]}");
  MailSystem::Instance().RefreshMail();
  Run(0.5f);
  Claim();
  Run(0.5f);
  const std::string left = tansy::Files::Read(PathOf("user_mails")).value_or("");
  EXPECT_EQ(left.find("gift6"), std::string::npos) << left;
  EXPECT_NE(left.find("gift7"), std::string::npos) << left;
}

TEST_F(MailSystemTest, MailsAreClaimedOnASlowConnection) {
  Run(0.5f);
  int id = 0;
  for (const float seconds : {0.5f, 3.5f, 12.0f}) {
    Put("user_mails", R"({"users": [)" + Mail(++id) + "]}");
    MailSystem::Instance().RefreshMail();
    Run(0.5f);
    device->Staging = [seconds](NativeSdk::Message& message) { message.delay = seconds; };
    // With slow responses, these reads are still under way when the mail is claimed. The claim
    // must succeed all the same.
    for (int opening = 0; opening < 3; ++opening) {  // The mail panel reads the mails each time it opens.
      MailSystem::Instance().RefreshMail();
      Run(0.1f);
    }
    Claim();
    EXPECT_EQ(Happened(3 * seconds), List{"ok"}) << "with responses after " << seconds << " s";
    EXPECT_EQ(SaveUtils::GetInt("has gift" + std::to_string(id)), 1);
    device->Staging = nullptr;
    // Late responses to the refreshes should arrive before the next round replaces the list.
    Run(seconds);
  }
}

TEST_F(MailSystemTest, MessageDocumentAnnouncesANewMail) {
  Run(0.5f);
  // Announce a mail with a wrong time, far in the future. It must not block the next announcement.
  device->CallStatic("setFirestore",
                     std::vector<NativeValue>{"messages", R"({"mail_message": 900000000000000000})"});
  Run(0.5f);
  happened.clear();
  Put("user_mails", R"({"users": [)" + Mail(7) + "]}");
  // The time is one second ahead, and the document is set through the device rather than with Put,
  // so the game is told of the change.
  const std::string soon = std::to_string(Osprey::Timer::TimerSystem::UtcNow().UnixMilliseconds() + 1000);
  device->CallStatic("setFirestore",
                     std::vector<NativeValue>{"messages", R"({"unknown": 1, "mail_message": )" + soon + "}"});
  EXPECT_EQ(Happened(), List{"new mail"});
  const std::string left = tansy::Files::Read(PathOf("messages")).value_or("");
  // The announcement is removed once it is handled, but a field that the game doesn't know must be
  // kept.
  EXPECT_EQ(left.find("mail_message"), std::string::npos);
  EXPECT_NE(left.find("unknown"), std::string::npos);
  Run(0.5f);
  EXPECT_EQ(tansy::Files::Read(PathOf("messages")), left)
      << "The document was written again after the cloud had returned the game's own change.";
}

TEST_F(MailSystemTest, OutdatedResponseUndoesNoClaimAndHidesNoMail) {
  Run(0.5f);
  const auto put = [this](const std::string& mails) { Put("user_mails", R"({"users": [)" + mails + "]}"); };
  put(Mail(7));
  std::string old = "user_mails|" + tansy::Files::Read(PathOf("user_mails")).value_or("");
  MailSystem::Instance().RefreshMail();
  Run(0.5f);
  put(Mail(7) + "," + Mail(8));
  // The list from before mail 8 is returned once, to the read made for the claim. Writing that
  // list back would drop mail 8 from the cloud.
  device->Staging = [&old](NativeSdk::Message& message) {
    if (message.method == "onFirestoreReadData" && !old.empty()) message.text = std::exchange(old, "");
  };
  Claim();
  Run(0.5f);
  // The claim was made on the first phone, so the second one can know of it only from the cloud.
  TakeOtherPhone();
  Run(0.5f);
  EXPECT_EQ(Shown(), List{"8"});
}

TEST_F(MailSystemTest, TwoPhonesNeverLoseOrDoubleAGift) { PlayOnTwoPhones({"ann"}); }

// With two accounts, a response can arrive after the player has changed. It must not affect the
// mails or gifts of the other account.
TEST_F(MailSystemTest, ChangingAccountsMixesNoMails) { PlayOnTwoPhones({"ann", "ben"}); }

}  // namespace
}  // namespace tansy
