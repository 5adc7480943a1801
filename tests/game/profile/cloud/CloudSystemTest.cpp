/*
 * Runs the whole game against a cloud whose documents are JSON files in the persistent folder, and
 * checks when a town is uploaded, restored or replaced. A typical test changes the game, calls
 * `Upload`, then edits the file or alters the cloud's replies through `Phone().Staging`. A further
 * save, a restart or a direct call to `CloudSystem` then makes the game compare both towns, and
 * the test answers the question that may follow. Snapshots from `Everything` show whether a town
 * has survived as a whole. Work on files that the running game would disturb belongs in the
 * callback of `Restart`.
 */
#include <algorithm>
#include <filesystem>
#include <sqlite3.h>

#include "base/Random.h"
#include "engine/audio/AudioSource.h"
#include "engine/files/Files.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Slider.h"
#include "game/board/bags/StoreManager.h"
#include "game/board/player/PlayerData.h"
#include "game/board/record/BookSaveSystem.h"
#include "game/book/CollectionsSceneSystem.h"
#include "game/events/battle_pass/BattlePassSystem.h"
#include "game/events/cards/CollectCardSystem_Quillon.h"
#include "game/lessons/UI_TutorManager.h"
#include "game/map/decorations/DressupSystem.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/map/skins/SkinStatus.h"
#include "game/orders/customers/TaskOrderSystem.h"
#include "game/profile/account/UIPanel_AccountLogin.h"
#include "game/profile/cloud/Black_Board.h"
#include "game/profile/cloud/CloudSystem.h"
#include "game/profile/cloud/PlayerFirestoreData.h"
#include "game/profile/cloud/UI_NewFiling.h"
#include "game/shell/audio/AudioManager.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/services/LanguageManager.h"
#include "game/shell/wallet/Currencies.h"
#include "game/story/cutscenes/CutsceneManager.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/user/UserModel.h"
#include "game/tasks/areas/UIPanelData_NewAreaLocked.h"
#include "sdk/foundation/core/EventManager.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/online/accounts/FirebaseSystem.h"
#include "sdk/online/mail/MailSystem.h"
#include "support/GameTest.h"
#include "support/MainBoard.h"
#include "support/RemoveStore.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;

/// The beginnings of the keys of saved values that are not part of the cloud document.
constexpr std::string_view OnlyOnThePhone[] = {
    "CloudSaves",    "GiftIsNYOpen",      "SaveKey_EggHunt",      "SaveKey_Push_CurTime",
    "Shop_",         "Snap_Mail_Message", "TownSaveDate",         "core_block_account",
    "firstPlayDate", "getCoins",          "lastTaskCompleteTime", "playerid",
    "rushIsNew",     "warehouse"};

// Adds no fields. What the tests work on is the state of the game's singletons, the saved values
// and the files of the cloud documents.
class CloudSystemTest : public GameTest, protected MainBoard {
 protected:
  static GameManager& Game() { return *GameManager::Instance(); }
  /// Marks the first tutorials as finished. Before that, players get no messages.
  static void KnowTheBasics() { SaveUtils::SetBool(Consts::SaveKey_Tutorial_FirstCompeleteMapTask2, true); }
  /// Returns the cloud document of the current game. Leaves out members that change with each save or differ
  /// between phones.
  static Json Everything() {
    // Saves first, because the document is built from what was last saved. The `false` asks for a
    // save without an upload, so taking a snapshot leaves the cloud as it is.
    Game().SavePlayerDataAndUploadCloud(false);
    Json document = Json::Parse(PlayerFirestoreData().LocalToFirestoreJson());
    for (const char* name : {"dataDate", "localid", "firebaseID", "first_session"}) document.Remove(name);
    if (Json* const wallet = document.Find("currencies")) wallet->Remove("EnergyStartDate");
    return document;
  }
  /// Returns everything that is saved on the phone, by key, except `OnlyOnThePhone`. Call it while the engine
  /// isn't running.
  Json SavedValues() const {
    // Reads the database directly instead of asking the game. That way a value shows up even if
    // nobody has thought of adding it to the cloud document.
    Json values = Json::Object();
    sqlite3* store = nullptr;
    sqlite3_open((PersistentFolder() + "/device/store.db").c_str(), &store);
    // SQLite takes a plain function pointer, so the callback can't capture anything. It gets
    // `values` through the fourth argument instead, as `found`.
    sqlite3_exec(
        store, "SELECT key, value FROM entries",
        [](void* found, int, char** row, char**) {
          const std::string key = row[0];
          // Compares beginnings, so one entry covers a whole group: "Shop_" leaves out all keys
          // that start with it.
          if (std::ranges::none_of(OnlyOnThePhone, [&](auto begin) { return key.starts_with(begin); }))
            static_cast<Json*>(found)->Set(key, row[1]);
          // Zero tells SQLite to go on with the next row. Any other value would end the query
          // early.
          return 0;
        },
        &values, nullptr);
    sqlite3_close(store);
    return values;
  }
  /// Returns the members in which two cloud documents differ. Shows a part of both values, from shortly
  /// before the first difference.
  static std::string Differences(const Json& one, const Json& other) {
    // Walks through the members of `one` only, so the order of the arguments matters.
    // `Differences(saved, restored)` finds a value that the restore has lost or changed, but not
    // one that it has added.
    std::string found;
    for (const JsonMember& member : one.Members()) {
      const std::string a = member.value.ToText(), b = other[member.name].ToText();
      if (a == b) continue;
      // This form of `std::mismatch` stops at the end of the shorter text. So `place` is never
      // beyond the end of either text, and neither `substr` below can throw.
      const auto place =
          static_cast<size_t>(std::mismatch(a.begin(), a.end(), b.begin(), b.end()).first - a.begin());
      // Starts 20 characters before the difference. If the texts first differ at 50, the excerpt
      // covers 30 to 89. If they differ at 12, it starts at 0, because 12 - 20 would wrap around
      // in an unsigned type.
      const size_t from = place < 20 ? 0 : place - 20;
      found += member.name + ": " + a.substr(from, 60) + " | " + b.substr(from, 60) + "\n";
    }
    return found;
  }
  /// Plays a town that owns something of each kind: items on the board and in the bags, a bought slot, gift
  /// packs, a full piggy bank and so on.
  void Play(int times) {
    // Daily goals and gift packs need a higher level.
    Game().playerData->AddExperience(100);
    // Each round completes active tasks, so more rounds bring the story further. The amounts are
    // random. Tests therefore compare with a snapshot taken after `Play`, not with fixed numbers.
    for (int i = 0; i < times; ++i) {
      Currencies::Add(CurrencyID::Coins, Random::Int(1000, 9000), "test", false);
      Currencies::Add(CurrencyID::Gems, Random::Int(1, 9), "test", false);
      Game().playerData->AddExperience(Random::Int(1, 4));
      BattlePassSystem::Instance().AddBattlePassScore(Random::Int(20, 50));
      BattlePassSystem::Instance().TryClaimReward(true, i, Vec3(0));
      for (const std::string& id : Game().User->GetTasks(TaskStatus::Active))
        Game().User->CompleteTask(*TaskConfig::Current().GetItem(id), Vec3(0), true);
    }
    // Completed tasks can start cut scenes. They are stopped here, before the town is changed
    // further.
    CutsceneManager::Current()->StopAllCutScene();
    Put("A_b4", {3, 4});
    Board().AddToStorePackList(MergeItemData::Create("A_a5", {1, 1}));
    Board().AddToContainerPackList(MergeItemData::Create("ConB_3", {1, 1}));
    Board().AddToToolsPackList(MergeItemData::Create("Splitter", {1, 1}));
    StoreManager::Instance().UnlockStoreGrid();
    BookSaveSystem::SaveData("A_a1", MergeItemDiscoveryState::Discovered);
    TaskOrderSystem::Instance().finishedFixedList = {"order_2"};
    TaskOrderSystem::Instance().SaveData();
    CollectionsSceneSystem::Instance().SetAreaRewarded("Map_Area1");
    PlayerData::SetPlayerName("Ann");
    PlayerData::SetLocalPlayerHeadIcon("SetBigHead3");
    DressupSystem::Instance().GetDress("Dress_Garden_Gate_1");
    // Changes the value in memory through the returned reference. The call on the next line is
    // what saves it.
    PlayerData::FirstBuyEnergy() = false;
    Game().SavePlayerData_FirstBuyEnergy();
    // `LostPhoneLosesNoProgress` expects this 2 again after the restore. Change both together.
    Game().SavePlayerData_BuyEnergy(2, Osprey::Timer::TimerSystem::ServerUtcNow());
    Game().SavePlayerData_BuyEnergyChest(3, Osprey::Timer::TimerSystem::ServerUtcNow());
    Run(2);
    // The call does the work, so the body is empty. It collects one level at a time and returns
    // false when none is left, which matters because the experience added above can be enough for
    // several levels.
    while (Game().playerData->CollectedExpOneLevel()) {
    }
    // Restart, because the next start adds what the new level brings, such as orders. Then wait for the
    // account, which connects a moment later.
    Restart();
    Osprey::EventManager::EventManager::ExecuteEvent("MergeEvent_Merge", "A_a2");
    Run(1);
  }
  // Saves the game as it does itself, including the comparison with the cloud. If the cloud holds
  // a different town, the result can be a question instead of a new document, so tests check the
  // file afterwards. The second gives the replies time to arrive.
  void Upload() {
    Game().SavePlayerDataAndUploadCloud(true);
    Run(1);
  }
  // The path follows the account that is signed in at the moment of the call. A test that changes
  // the account, or needs the path while the game is stopped, has to fetch it beforehand.
  std::string PathOf(const std::string& collection = "player_data_2") const {
    return PersistentFolder() + "/device/documents/players/" + FirebaseSystem::Instance().FirebaseID() + "/" +
           collection + ".json";
  }
  /// Returns the document in the file. Leaves out the mark that the game adds when it reads the document.
  static std::string WithoutMark(const std::string& path) {
    // A file that doesn't exist counts as an empty document, so the result is "{}".
    Json document = Json::Parse(Files::Read(path).value_or("{}"));
    document.Remove("mark");
    return document.Text();
  }
  /// Changes members of the cloud document, as another phone of the player or the support team would.
  void ChangeCloud(const Json::Object& members) const { Change(PathOf(), members); }
  static void Change(const std::string& path, const Json::Object& members) {
    // Replaces or adds the given members and keeps the others. Apart from these, the document
    // therefore still looks like the one that the game has uploaded.
    Json document = Json::Parse(Files::Read(path).value_or(""));
    for (const JsonMember& member : members) document.Set(member.name, member.value);
    Files::Write(path, document.Text());
  }
  void LosePhone() {
    // Removes the saved values while the game is stopped, since a running game could write them
    // again. The cloud's documents stay, so the next start has only them to rebuild the town from.
    Restart(0, [this] { RemoveStore(PersistentFolder()); });
  }
  /// Answers the question which town to keep. It takes no taps at first, so that the player can't answer it
  /// by accident.
  void Answer(const std::string& button) {
    Run(1.3f);
    Tap("UI_NewFiling/" + button);
  }
  bool IsAsked() const {
    Ref<UI_NewFiling> question;
    return UISystem::Instance().TryGetUI("UI_NewFiling", question);
  }
};

TEST_F(CloudSystemTest, LostPhoneLosesNoProgress) {
  Play(3);
  // Marks these lessons as finished, so that their flags take part in the comparison of saved
  // values below.
  for (const char* const lesson :
       {"FirstEnterMergePage", "FirstObtainContainer", "FirstCompeleteOrder", "FirstCompeleteMapTask",
        "FirstCompeleteMapTask2", "FirstTakeOutItem", "NoEnergy", "ToolToStore", "ShopFree", "CollectCard"})
    SaveUtils::SetBool(std::string(Consts::SaveTutorial_Prefix) + lesson, true);
  LanguageManager::CurrentLangaugeCode("de");
  Game().playerData->IsHapticOn = false;
  const Json before = Everything();
  Upload();
  Json saved, restored;
  // The values must be read before the store is removed, and both must happen while the game is
  // stopped.
  Restart(0, [&] {
    saved = SavedValues();
    RemoveStore(PersistentFolder());
  });
  // Two comparisons complement each other. This one checks the members that the cloud document
  // has. The one at the end checks the raw saved values, and so also finds something that the
  // document doesn't contain at all.
  EXPECT_EQ(Differences(Everything(), before), "");
  EXPECT_EQ(PlayerData::BuyEnergyCount(), 2) << "The price of energy was reset by the restored game.";
  EXPECT_TRUE(FirebaseSystem::Instance().CanUploadCloudData());
  // Restarts once more only to read the store while the game is stopped. Nothing is removed this
  // time.
  Restart(0, [&] { restored = SavedValues(); });
  EXPECT_EQ(Differences(saved, restored), "")
      << "The cloud document lacks a value. If it belongs to the phone, add its key to `OnlyOnThePhone`.";
}

TEST_F(CloudSystemTest, NewPhoneRestoresTheTownEvenIfItsFirstStartWasInterrupted) {
  Play(1);
  Upload();
  const int32_t experience = Game().playerData->Experience;
  // Calls the restart of `EngineTest` explicitly, because this test creates the loader itself and
  // has to stop between two single frames of the start.
  EngineTest::Restart(0, [this] { RemoveStore(PersistentFolder()); });
  const auto start = [] { Scene::Create("GameLoader")->Add<GameLoader>(); };
  start();
  // The limit ends the loop if the sign-in fails. The check after it makes sure that the
  // interruption comes early enough: the account is connected, but its town hasn't been restored
  // yet.
  for (int i = 0; i < 1000 && !FirebaseSystem::Instance().IsFirebaseLinked(); ++i) Frame();
  EXPECT_EQ(Game().playerData->Experience, 0);
  // The film has begun, but the player hasn't seen their town yet.
  SaveUtils::SetBool(Consts::SaveKey_Tutorial_StartVideo, true);
  Frame();
  EngineTest::Kill();
  start();
  // The second start finds saved values of the interrupted one. It must still treat the phone as
  // new and fetch the town without asking.
  Run(10);
  EXPECT_EQ(Game().playerData->Experience, experience);
  EXPECT_FALSE(IsAsked());
}

TEST_F(CloudSystemTest, DamagedActivitiesDontPreventARestore) {
  ExpectError("activities.json");
  // The first text ends too early. The second one is valid JSON, but a list where the game expects
  // an object. Experience grows in each round, so the second round can't pass with the town of the
  // first.
  for (const char* const text : {R"({"cyclegift2":)", "[1]"}) {
    Game().playerData->AddExperience(5);
    const int experience = Game().playerData->Experience;
    Upload();
    Files::Write(PathOf("activities"), text);
    LosePhone();
    EXPECT_EQ(Game().playerData->Experience, experience) << text;
  }
}

TEST_F(CloudSystemTest, DefaultNameIsNotSavedAsTheChosenOne) {
  Game().playerData->AddExperience(5);
  // The second round uploads a town that was itself restored. This catches a default name that is
  // only written down during a restore and then travels on as a chosen one.
  for (int phone = 0; phone < 2; ++phone) {
    Upload();
    LosePhone();
    EXPECT_EQ(Game().playerData->Experience, 5);
    EXPECT_FALSE(SaveUtils::HasKey("playerName"))
        << "The default name was saved as if the player had chosen it, on phone " << phone;
  }
}

TEST_F(CloudSystemTest, FinishedTaskPostponesTheNextUpload) {
  Upload();
  const auto document = Files::Read(PathOf());
  Currencies::Add(CurrencyID::Coins, 1000, "test", false);
  ASSERT_TRUE(Game().User->CompleteTask(*TaskConfig::Current().GetItem("Garden_Gate"), Vec3(0), true));
  const auto play = [](int seconds) {
    while (seconds-- > 0) Engine::Step(1);
  };
  // The upload has to fall between 395 and 405 steps of one second after the task. The coins have
  // already changed the town, but the file must stay the same until then.
  play(395);
  EXPECT_EQ(Files::Read(PathOf()), document);
  play(10);
  EXPECT_NE(Files::Read(PathOf()), document);
}

TEST_F(CloudSystemTest, GiftOfAMailSurvivesALostPhone) {
  for (const bool hasPlayed : {false, true}) {
    if (hasPlayed) {
      // Without its documents, the cloud can't give back the town of the first round. The second
      // round thus begins with a new one that hasn't received the letter.
      std::filesystem::remove_all(PersistentFolder() + "/device/documents");
      LosePhone();
      Play(1);
      Upload();
    }
    Run(1);
    const int gems = Currencies::Gems();
    ASSERT_EQ(MailSystem::Instance().GetShowEmails().size(), 1u);
    MailSystem::Instance().SetMailReceived(MailSystem::Instance().GetShowEmails().at(0), nullptr);
    Run(2);
    LosePhone();
    Run(2);
    // The letter is worth 10 gems. The balance from before it plus 10 means that the gift was kept
    // exactly once: without the 10 it was lost with the phone, and with 20 it was given again.
    EXPECT_EQ(Currencies::Gems(), gems + 10) << (hasPlayed ? "after some play" : "in the first minute");
  }
}

TEST_F(CloudSystemTest, GiftOfAnOpenMessageGoesToTheRestoredTown) {
  // Mark the first tutorials as finished. Before that, players get no messages.
  SaveUtils::SetBool(Consts::SaveKey_Tutorial_FirstCompeleteMapTask2, true);
  const int gems = Currencies::Gems();
  // Taken before the message arrives, so this town knows nothing of the gift.
  const auto town = std::make_shared<PlayerFirestoreData>(PlayerFirestoreData().LocalToFirestoreJson());
  Phone().Send(
      "onInAppMessageDisplayed",
      Json(Json::Object{{"id", "gift"}, {"action", "app://inappmessage?type=free&rewards=gems:5"}}).Text());
  Run(4);
  ASSERT_TRUE(UISystem::Instance().HasUIInShow());
  // The restore starts while the message is still open. Its 5 gems must reach the town that
  // replaces the current one. A difference of 0 would mean that they vanished with the old town,
  // and 10 that they were paid twice.
  CloudSystem::Instance()->TryChangeLocalDataFromFirestore(town);
  Run(8);
  UISystem::Instance().HideAllUI();
  Run(1);
  EXPECT_EQ(Currencies::Gems() - gems, 5);
}

TEST_F(CloudSystemTest, RestoredTownGetsItsMissingMailGifts) {
  Play(1);
  Upload();
  Run(1);
  const int gems = Currencies::Gems();
  const std::string before = Files::Read(PathOf()).value_or("");
  Json withoutRecord = Json::Parse(before);
  withoutRecord.Remove("mailGifts");
  MailSystem::Instance().SetMailReceived(MailSystem::Instance().GetShowEmails().at(0), nullptr);
  // The test doesn't call `Upload` here. It relies on the game to bring the document up to date by
  // itself within these two seconds after the letter was received.
  Run(2);
  const std::string after = Files::Read(PathOf()).value_or("");
  // With g gems before the letter, the first document already holds g + 10 and gets nothing more.
  // The second holds g, but its record shows that the letter is missing, so the restore adds 10.
  // The third has no record to tell a missing gift from a spent one, so it stays at g.
  const struct {
    const char* what;
    std::string document;
    int gift;
  } cases[] = {
      {"it had the gift", after, 10},
      {"from before the letter", before, 10},
      {"from before towns kept a record", withoutRecord.Text(), 0},
  };
  for (const auto& one : cases) {
    UISystem::Instance().HideAllUI();
    CloudSystem::Instance()->TryChangeLocalDataFromFirestore(
        std::make_shared<PlayerFirestoreData>(one.document));
    Run(5);
    EXPECT_EQ(Currencies::Gems() - gems, one.gift) << one.what;
  }
}

TEST_F(CloudSystemTest, AlbumIsRestoredWithItsTown) {
  const auto restore = [this](const std::string& document) {
    CloudSystem::Instance()->TryChangeLocalDataFromFirestore(std::make_shared<PlayerFirestoreData>(document));
    Run(3);
  };
  // Sets the level directly instead of earning it, so the check that opens the album has to be
  // called by hand.
  const auto reachLevel8 = [] {
    Game().playerData->CurrentExpLevel = 8;
    Game().playerData->Experience = 900;
    Game().SavePlayerData_Exp();
    CollectCardSystem_Quillon::Instance().CheckOpen(8);
  };
  const auto photos = [] { return WriteRecord(CollectCardSystem::Instance().saveCardDic).Text(); };
  // Saved before the album opens. Restoring it at the end must therefore close the album again.
  const std::string newTown = PlayerFirestoreData().LocalToFirestoreJson();
  reachLevel8();
  CollectCardSystem::Instance().AddCardByNameAndCount("Card_A1", 2);
  Upload();
  // Added after the upload, so the restore has to remove this card. Otherwise the album would be a
  // mixture of two towns.
  CollectCardSystem::Instance().AddCardByNameAndCount("Card_A2", 1);
  restore(Files::Read(PathOf()).value_or(""));
  EXPECT_EQ(photos(), R"({"Card_A1":2})");
  EXPECT_EQ(CollectCardSystem::Instance().collectActivityState, ActivityModuleState::Success);
  LosePhone();
  EXPECT_EQ(photos(), R"({"Card_A1":2})");

  restore(newTown);
  EXPECT_EQ(CollectCardSystem::Instance().collectActivityState, ActivityModuleState::Closed);
  // Opens the album a second time, now in the new town. It must be empty. A card here would have
  // been left behind by the previous town.
  reachLevel8();
  EXPECT_EQ(photos(), "{}");
}

TEST_F(CloudSystemTest, OnlyAValidDocumentReplacesATown) {
  Play(1);
  Upload();
  const Json before = Everything();
  Json saved = Json::Parse(Files::Read(PathOf()).value_or(""));
  // Asks for a download in the documents derived from this one. The flag alone would lead to a
  // question, so its absence shows that the content was rejected.
  saved.Set("needDownload", true);
  const auto with = [&saved](const char* name, Json value) {
    Json changed = saved;
    changed.Set(name, std::move(value));
    return changed.Text();
  };
  struct Case {
    const char* what;
    std::string text;
    bool mayUpload;
  };
  // `mayUpload` separates two kinds of useless documents. Those that seem to contain a town, but
  // can't be read, must not be overwritten, so uploads stay off. The last two contain no town at
  // all, so nothing can be lost and uploads go on.
  const Case cases[] = {
      {"half a text", saved.Text().substr(0, 200), false},
      {"experience below 0", with("Experience", -1), false},
      {"a balance below 0", with("currencies", Json::Object{{"Coins", -5}}), false},
      {"a board that is none", with("totalMapDataDict", Json::Object{{"MergeMapConfig", 5}}), false},
      {"an empty board", with("totalMapDataDict", Json::Object{{"MergeMapConfig", Json()}}), false},
      {"no board", with("totalMapDataDict", Json::Object()), false},
      {"no balances", with("currencies", Json()), false},
      {"half a town", with("areaInfo", R"({"tasks": {"Gar)"), false},
      {"a later version", with("dataVersion", 2), false},
      {"a flag alone", R"({"needDownload": true})", true},
      {"nothing", "{}", true},
  };
  // No mark can be added to half a text.
  ExpectError("player_data_2.json");
  for (const Case& one : cases) {
    // The capture calls `PathOf` before the restart begins, while the account is still known. The
    // callback runs when the game is stopped.
    Restart(0, [&one, path = PathOf()] { Files::Write(path, one.text); });
    Run(2);
    EXPECT_FALSE(IsAsked()) << one.what;
    EXPECT_EQ(Differences(Everything(), before), "") << one.what;
    EXPECT_EQ(FirebaseSystem::Instance().CanUploadCloudData(), one.mayUpload) << one.what;
  }
}

TEST_F(CloudSystemTest, WrongResponseDoesntReplaceATown) {
  Upload();
  const std::string old = Files::Read(PathOf()).value_or("");
  ChangeCloud({{"Experience", 500}, {"dataDate", "1/1/2030 1:00:00 AM +00:00"}});
  const auto answer = [](const std::string& text, int times) {
    // `times` is a copy that lives in the lambda, hence `mutable`. It is tested last in the
    // condition, so only replies with this document use it up. 99 covers the reads of a save,
    // while 1 falsifies just the first.
    Phone().Staging = [text, times](NativeSdk::Message& message) mutable {
      if (message.method == "onFirestoreReadData" && message.text.starts_with("player_data_2") && times-- > 0)
        message.text = "player_data_2|" + text;
    };
  };
  for (const char* const wrong : {"", "{}", "null", R"({"error": "unavailable"})"}) {
    answer(wrong, 99);
    Upload();
    EXPECT_EQ(Json::Parse(Files::Read(PathOf()).value_or(""))["Experience"].ToInt(), 500) << wrong;
  }
  EXPECT_FALSE(IsAsked());
  // This answer is a readable town, namely the game's own earlier one. Trusting it would let the
  // upload overwrite the other phone's 500 experience.
  answer(old, 1);
  Upload();
  EXPECT_TRUE(IsAsked()) << "After a single wrong response, the game must find the other town.";
}

TEST_F(CloudSystemTest, SaveReplacesADamagedDocumentOnlyIfThePlayerAgrees) {
  Upload();
  Files::Write(PathOf(), R"({"Experience": -1})");
  Show<UIPanel_AccountLogin>();
  // The check at the start of the second round covers the whole first one: neither the upload nor
  // the closed message may have changed the damaged document. Only the second button gives the
  // permission to replace it.
  for (const char* answer : {"UIPanel_LoginTip/btn_Close", "UIPanel_LoginTip/btn_ok"}) {
    EXPECT_EQ(WithoutMark(PathOf()), R"({"Experience":-1})") << "before " << answer;
    Upload();
    Tap("btn_Save");
    Run(2);
    EXPECT_TRUE(
        Object("tmp_body")->Get<Text>()->GetText().starts_with("The town in the cloud can't be read."));
    Tap(answer);
    Run(2);
  }
  EXPECT_EQ(PlayerFirestoreData(Files::Read(PathOf()).value_or("")).GetContent(),
            PlayerFirestoreData::Content::SavedGame);
}

TEST_F(CloudSystemTest, ActivitiesAreSavedFromTheSameMomentAsTheirTown) {
  const auto promotedGame = [this] {
    return Json::Parse(Files::Read(PathOf("activities"))
                           .value_or(""))["CrossPromotion"]["IAMA_CrossPromotion_PackageID"]
        .ToText();
  };
  SaveUtils::SetInt("IAMA_CrossPromotion_Version", 1);
  SaveUtils::SetString("IAMA_CrossPromotion_PackageID", "brae.one");
  // Delays the confirmations, so that the upload is still under way when the second value is
  // saved. Activities that were collected only after a confirmation would contain "brae.two", next
  // to a town from the time of "brae.one".
  Phone().Staging = [](NativeSdk::Message& message) {
    if (message.method == "onFirestoreSetSuccess") message.delay = 5;
  };
  Upload();
  SaveUtils::SetString("IAMA_CrossPromotion_PackageID", "brae.two");
  // Long enough for two delayed confirmations of 5 seconds each, one after the other.
  Run(11);
  EXPECT_EQ(promotedGame(), "brae.one");
}

TEST_F(CloudSystemTest, PlayerDecidesAboutATownWithMoreExperience) {
  Play(1);
  Upload();
  const Json before = Everything();
  // More experience and a foreign date make this document look like progress from another phone.
  ChangeCloud({{"Experience", 500},
               {"CurrentExpLevel", 7},
               {"playerName", "Ben"},
               {"dataDate", "1/1/2030 1:00:00 AM +00:00"}});
  const auto other = WithoutMark(PathOf());

  Upload();
  EXPECT_TRUE(Object("t_Here")->Get<Text>()->GetText().ends_with("\n1 min ago"));
  EXPECT_EQ(Object("t_InCloud")->Get<Text>()->GetText(), "Level 7")
      << "A date in the future must not be shown.";
  Answer("btn_Cancel");
  Run(2);
  EXPECT_EQ(Differences(Everything(), before), "");
  // A refusal must also hold for later saves. This upload would otherwise replace the town that
  // the player has just decided not to load, but hasn't agreed to lose.
  Upload();
  EXPECT_EQ(WithoutMark(PathOf()), other)
      << "The saved game in the cloud was replaced although the player has refused.";

  // A restore that the player asks for raises the question again, in spite of the earlier refusal.
  CloudSystem::Instance()->RecoveryFirestorePlayerData();
  Run(1);
  Answer("btn_OK");
  Run(3);
  EXPECT_EQ(PlayerData::GetLocalPlayerName(), "Ben");
  EXPECT_EQ(Game().playerData->Experience, 500);
  EXPECT_FALSE(*CloudSystem::isStartResetData);
}

TEST_F(CloudSystemTest, RestoreShowsItsProgress) {
  CloudSystem::Instance()->TryChangeLocalDataFromFirestore(
      std::make_shared<PlayerFirestoreData>(PlayerFirestoreData().LocalToFirestoreJson()));
  // Looks this early because the restore is still running then and its panel is open.
  Run(0.3f);
  EXPECT_GE(Object("UIPanel_Loading/slider_loading")->Get<Slider>()->Value(), 0.5f);
}

TEST_F(CloudSystemTest, WithEqualExperienceOnlyAnotherPhonesTownIsAskedAbout) {
  // Leaves the experience alone, so only the name and the date tell this document from the game's
  // own.
  const Json::Object gift = {{"playerName", "Ben"}, {"dataDate", "1/1/2030 1:00:00 AM +00:00"}};
  const auto startsWithQuestion = [this](const std::function<void()>& meanwhile) {
    Restart(60, meanwhile);
    Run(2);
    return IsAsked();
  };
  Game().playerData->AddExperience(5);
  Upload();
  const std::string document = PathOf();
  EXPECT_FALSE(startsWithQuestion(nullptr)) << "The game asks about its own saved game.";
  EXPECT_TRUE(startsWithQuestion([&] { Change(document, gift); }));
  Answer("btn_OK");
  Run(3);
  EXPECT_EQ(PlayerData::GetLocalPlayerName(), "Ben");
  EXPECT_FALSE(startsWithQuestion(nullptr))
      << "The game asks again about the saved game that was just restored.";

  // Kill the game after an upload, before the cloud's response has arrived.
  Run(2);
  // The document reaches the cloud, but the game doesn't learn of it. After the kill, it has to
  // recognize its upload without ever having received a confirmation.
  Phone().Staging = [](NativeSdk::Message& message) {
    message.isDropped = message.method == "onFirestoreSetSuccess";
  };
  Upload();
  Kill();
  EXPECT_FALSE(startsWithQuestion(nullptr)) << "The game asks about a saved game that it has sent itself.";
  Phone().Staging = nullptr;
  const std::string earlier = Files::Read(document).value_or("");
  // Puts three newer uploads on top of `earlier`, so remembering just the latest one wouldn't be
  // enough. Dates are written to the second, and the pauses give each upload its own.
  for (int times = 0; times < 3; ++times) {
    Run(2);
    Upload();
  }
  EXPECT_FALSE(startsWithQuestion([&] { Files::Write(document, earlier); }))
      << "The game asks about an older saved game of its own that arrived late.";
  // Delete the dates of the game's own uploads, which early versions didn't save. The game then recognizes
  // its own uploads by the player's id, `localid`.
  SaveUtils::DeleteKey("CloudSaves");
  // The same change led to a question above. Now it doesn't, because the dates are gone and the
  // document still carries this player's `localid`.
  EXPECT_FALSE(startsWithQuestion([&] { Change(document, gift); }));
}

TEST_F(CloudSystemTest, TownThatIsNotUploadedIsNotShownAsSaved) {
  FirebaseSystem::Instance().SignIn_WithFackbook(nullptr, nullptr);
  Run(1);
  Upload();
  ChangeCloud({{"Experience", 500}, {"dataDate", "1/1/2030 1:00:00 AM +00:00"}});
  Upload();
  Answer("btn_Cancel");
  Run(1);
  Show<UIPanel_AccountLogin>();
  const auto save = [this] {
    Tap("btn_Save");
    Run(2);
    return Object("t_State")->Get<Text>()->GetText();
  };
  // The second round makes sure that the state stays honest if the player tries to save again and
  // declines again.
  for (int times = 0; times < 2; ++times) {
    save();
    Answer("btn_Cancel");
    Run(2);
    Tap("UIPanel_LoginTip/btn_Close");
    Run(2);
    EXPECT_EQ(Object("t_State")->Get<Text>()->GetText(), "( not being saved )");
  }
  // The new town starts at 0, so it now has 501 against 500 in the cloud. The save needs no
  // question, and the panel may call the town saved.
  Game().playerData->AddExperience(501);
  EXPECT_EQ(save(), "( Saved just now )");
  // Turns the confirmation into a failure. The player must get a message about it.
  Phone().Staging = [](NativeSdk::Message& message) {
    if (message.method == "onFirestoreSetSuccess") message.method = "onFirestoreSetFail";
  };
  save();
  EXPECT_EQ(Object("tmp_body")->Get<Text>()->GetText(),
            "Your town couldn't be saved just now. Try again later.");
}

TEST_F(CloudSystemTest, SavingCanReplaceTheDeclinedTown) {
  FirebaseSystem::Instance().SignIn_WithFackbook(nullptr, nullptr);
  Run(1);
  const struct {
    const char* what;
    Json::Object change;
    bool isOfOtherAccount = false;
  } cases[] = {
      {"more experience", {{"Experience", 500}, {"dataDate", "1/1/2030 1:00:00 AM +00:00"}}},
      {"a wish of the support", {{"needDownload", true}}},
      {"another account's", {{"dataDate", "1/2/2030 1:00:00 AM +00:00"}}, true},
  };
  for (const auto& one : cases) {
    Upload();
    ChangeCloud(one.change);
    const auto other = WithoutMark(PathOf());
    // Makes the town on the phone look as if it belonged to a different account than the one
    // signed in.
    if (one.isOfOtherAccount) SaveUtils::SetString("LOCAL_DATA_FIREBASE_ID", "another");
    Show<UIPanel_AccountLogin>();
    Tap("btn_Save");
    Run(1);
    Answer("btn_Cancel");
    Run(1);
    // Declining the cloud's town isn't yet permission to overwrite it. That takes the second
    // button, in the message that follows.
    EXPECT_EQ(WithoutMark(PathOf()), other) << one.what;
    Tap("UIPanel_LoginTip/btn_ok");
    Run(2);
    EXPECT_NE(WithoutMark(PathOf()), other) << one.what;
    EXPECT_TRUE(CloudSystem::Instance()->IsTownSafe()) << one.what;
    UISystem::Instance().HideAllUI();
    Run(1);
  }
}

TEST_F(CloudSystemTest, DownloadRequestedBySupportHappensOnce) {
  Upload();
  ChangeCloud({{"needDownload", true}, {"playerName", "Ben"}});
  Upload();
  // Lets the game's attempt to delete the request fail, although the restore itself succeeds.
  Phone().Staging = [](NativeSdk::Message& message) {
    if (message.method == "onFirestoreUpdateSuccess") message.method = "onFirestoreUpdateFail";
  };
  Answer("btn_OK");
  Run(3);
  EXPECT_EQ(PlayerData::GetLocalPlayerName(), "Ben");
  // Puts the request back, as it would still be in the cloud after the failed deletion. The game
  // has to remember that it has already dealt with it. The next save then uploads "Ann" instead of
  // offering the same town again.
  ChangeCloud({{"needDownload", true}});
  PlayerData::SetPlayerName("Ann");
  Upload();
  EXPECT_FALSE(IsAsked())
      << "The support team's request was handled twice, because it couldn't be deleted the first time.";
  EXPECT_EQ(Json::Parse(Files::Read(PathOf()).value_or(""))["playerName"].ToText(), "Ann");
}

TEST_F(CloudSystemTest, QuestionIsAskedOnceAndAtOnceWhenRequested) {
  Upload();
  ChangeCloud({{"needDownload", true}});
  // The second request comes while the first question is still open. A single answer must settle
  // both, with no second question waiting behind it.
  for (int times = 0; times < 2; ++times) {
    CloudSystem::Instance()->JustifyFirestorePlayerData(false);
    Run(2);
  }
  Answer("btn_Cancel");
  Run(1);
  EXPECT_FALSE(IsAsked());

  CloudSystem::Instance()->JustifyFirestorePlayerData(false);
  Run(1);
  EXPECT_FALSE(IsAsked()) << "The question was asked again after the player has answered it.";
  EXPECT_FALSE(*UI_TutorManager::isTutorClose) << "There will be no more tutorials.";

  // Pretends that something else needs the screen, so a question that the game raises by itself
  // has to wait. The new date makes it a different question from the one answered above.
  UISystem::Instance().IsScreenNeeded = [] { return true; };
  ChangeCloud({{"dataDate", "1/1/2030 1:00:00 AM +00:00"}});
  CloudSystem::Instance()->JustifyFirestorePlayerData(false);
  Run(1);
  EXPECT_FALSE(IsAsked());
  FirebaseSystem::Instance().SignIn_WithFackbook(nullptr, nullptr);
  Show<UIPanel_AccountLogin>();
  // The player asks for the restore here, so the question must appear at once, even though the
  // screen is still taken.
  Tap("btn_Recovery");
  Run(1);
  EXPECT_TRUE(IsAsked());
  Answer("btn_Cancel");
  Run(1);
  UISystem::Instance().IsScreenNeeded = nullptr;
  UISystem::Instance().HideAllUI();
  Run(3);
  EXPECT_FALSE(IsAsked())
      << "The question that was queued was asked after the player has answered another one.";
}

TEST_F(CloudSystemTest, QuestionInterruptsNoLessonThatFollowsAnother) {
  Upload();
  ChangeCloud({{"needDownload", true}});
  UI_TutorManager::OpenTutor();
  UI_TutorManager::RunTutorWithName("FirstObtainContainer");
  CloudSystem::Instance()->JustifyFirestorePlayerData(false);
  Run(1);
  UI_TutorManager::ForceEndTutor();
  // Leaves one frame between two lessons. In this gap no lesson is running, and a question that
  // only looked at the current frame would slip in and cover the next lesson.
  Frame();
  UI_TutorManager::RunTutorWithName("CollectCard");
  Run(2);
  EXPECT_TRUE(UI_TutorManager::IsTutoring());
  EXPECT_FALSE(IsAsked());
  UI_TutorManager::ForceEndTutor();
  Run(2);
  EXPECT_TRUE(IsAsked());
}

TEST_F(CloudSystemTest, TownFromBeforeTheFirstSignInReplacesAnotherOnlyAfterTheQuestion) {
  Currencies::Add(CurrencyID::Gems, 1000, "test", false);
  Upload();
  const auto saved = WithoutMark(PathOf());
  // Act like another phone of the player that has had no network yet. The progress on it belongs to no
  // account and was never uploaded.
  for (const char* key : {"LOCAL_DATA_FIREBASE_ID", "CloudSaves", "playerid"}) SaveUtils::DeleteKey(key);
  // The phone is now ahead of the cloud. Between two towns of the same account that would be
  // enough to upload without asking, so the test shows that a town without an account gets no such
  // right.
  Game().playerData->AddExperience(5);
  Game().SavePlayerData_Exp();
  // `btn_Close` only puts the decision off, so the question returns after the next restart.
  // `btn_Cancel` decides for the town on the phone, and only then may an upload replace the one in
  // the cloud.
  for (const char* const answer : {"btn_Close", "btn_Cancel"}) {
    Restart(60);
    Run(2);
    Upload();
    // Compares with `==`, because `EXPECT_EQ` would print both documents in full if they differ.
    EXPECT_TRUE(WithoutMark(PathOf()) == saved)
        << "The saved game in the cloud was replaced before the player has agreed.";
    Tap(std::string("UI_NewFiling/") + answer);
    Run(1);
  }
  Restart(60);
  Run(2);
  EXPECT_FALSE(IsAsked()) << "The question was asked again after the player has decided.";
  Upload();
  EXPECT_FALSE(WithoutMark(PathOf()) == saved);
}

TEST_F(CloudSystemTest, NextSaveAsksAgainAfterALostRead) {
  Upload();
  ChangeCloud({{"Experience", 500}, {"dataDate", "1/1/2030 1:00:00 AM +00:00"}});
  Upload();
  // Set while the question is already open. After the player agrees, the game reads the document
  // once more for the restore, and it is this read that fails.
  Phone().Staging = [](NativeSdk::Message& message) {
    if (message.method == "onFirestoreReadData") message.method = "onFirestoreReadFail";
  };
  Answer("btn_OK");
  Run(3);
  EXPECT_EQ(Game().playerData->Experience, 0);
  Phone().Staging = nullptr;
  // The failed attempt must not count as an answer. The next save offers the town again, and this
  // time its 500 experience arrive.
  Upload();
  Answer("btn_OK");
  Run(3);
  EXPECT_EQ(Game().playerData->Experience, 500);
}

TEST_F(CloudSystemTest, SaveAfterALostResponseIsUploaded) {
  Upload();
  Phone().Staging = [](NativeSdk::Message& message) {
    message.isDropped = message.method == "onFirestoreSetSuccess";
  };
  // Its confirmation is lost, so the game can't know how this upload ended. If it waited for the
  // reply without end, or took the upload for still running, the name below would never reach the
  // cloud.
  Upload();
  Phone().Staging = nullptr;
  PlayerData::SetPlayerName("Ben");
  Upload();
  EXPECT_EQ(Json::Parse(Files::Read(PathOf()).value_or(""))["playerName"].ToText(), "Ben");
}

TEST_F(CloudSystemTest, TownOfAnotherAccountIsReplacedOnlyIfThePlayerAgrees) {
  Upload();
  const auto inCloud = WithoutMark(PathOf());
  Game().playerData->AddExperience(500);
  // The phone has 500 experience more than the cloud, but as the town of another account it may
  // not replace the one there. Experience decides nothing between accounts.
  SaveUtils::SetString("LOCAL_DATA_FIREBASE_ID", "another");
  // After `btn_Cancel`, both towns stay as they are and the next start asks again. `btn_OK` then
  // loads the town from the cloud, which was uploaded with 0 experience.
  for (const char* const answer : {"btn_Cancel", "btn_OK"}) {
    Restart();
    Run(2);
    Upload();
    EXPECT_EQ(WithoutMark(PathOf()), inCloud);
    EXPECT_EQ(Game().playerData->Experience, 500);
    Tap(std::string("UI_NewFiling/") + answer);
    Run(3);
  }
  EXPECT_EQ(Game().playerData->Experience, 0);
}

TEST_F(CloudSystemTest, AgreementAfterAnAccountChangeRestoresNothing) {
  const std::string own = FirebaseSystem::Instance().FirebaseID();
  Game().playerData->AddExperience(5);
  Upload();
  ChangeCloud({{"Experience", 500}, {"dataDate", "1/1/2030 1:00:00 AM +00:00"}});
  Upload();
  // Changes the account while the question is still open. The player's answer then refers to a
  // document of an account that is no longer signed in.
  Phone().CallStatic("signOutFirestore", {});
  FirebaseSystem::Instance().SignInAuto(nullptr, nullptr);
  Run(1);
  ASSERT_NE(FirebaseSystem::Instance().FirebaseID(), own);
  Answer("btn_OK");
  Run(3);
  EXPECT_EQ(Game().playerData->Experience, 5);
  // A restore that is given up must not leave the activities stopped.
  EXPECT_EQ(ActivitySystem::Instance().InitState, ActivityModuleState::Success);
}

TEST_F(CloudSystemTest, LateResponseIsNotTakenForTheNextAccountsTown) {
  const auto signInAsAnn = [this] {
    Phone().CallStatic("signOutFirestore", {});
    FirebaseSystem::Instance().SignIn_WithEmail("ann@example.com", "secret",
                                                UIPanel_AccountLogin::SuccessCallBack, nullptr);
    Run(1);
  };
  // Affects only reads of the town. Each call replaces the previous rule, so a new delay applies
  // to replies that are staged from then on.
  const auto delayReads = [](float seconds) {
    Phone().Staging = [seconds](NativeSdk::Message& message) {
      if (message.method == "onFirestoreReadData" && message.text.starts_with("player_data_2"))
        message.delay = seconds;
    };
  };
  signInAsAnn();
  Game().playerData->AddExperience(500);
  Upload();
  // Keeps the path of Ann's town, because `PathOf` returns another one as soon as she is signed
  // out.
  const std::string town = PathOf();
  for (const bool hasTown : {false, true}) {
    SCOPED_TRACE(hasTown ? "from another town" : "from nobody's town");
    const std::string before = WithoutMark(town);
    Phone().CallStatic("signOutFirestore", {});
    LosePhone();
    Run(1);
    ASSERT_NE(PathOf(), town);
    // Without a file, the late reply says that there is no town. Taken for Ann's, it would allow
    // an upload over her real one. In the second round, the late reply contains a town that isn't
    // hers.
    if (!hasTown) std::filesystem::remove(PathOf());
    // The first read is answered after 25 seconds. Ann signs in after 17, and her own read takes
    // another 10, until about 27. So the reply for the previous account arrives first, just while
    // the game waits for hers. After 17 + 1 + 12 = 30 seconds, both have arrived.
    delayReads(25);
    CloudSystem::Instance()->JustifyFirestorePlayerData(false);
    Run(17);
    delayReads(10);
    signInAsAnn();
    Run(12);
    delayReads(0);
    Upload();
    EXPECT_TRUE(WithoutMark(town) == before)
        << "The account's saved game was overwritten before the player has agreed.";
    Answer("btn_OK");
    Run(3);
    EXPECT_EQ(Game().playerData->Experience, 500);
  }
}

TEST_F(CloudSystemTest, BlockedAccountUploadsNothingEvenAtTheStart) {
  const std::string document = PathOf();
  Files::Write(PathOf("black_board"), R"({"block_local": 1})");
  // Stores the block as an earlier session would have, so that it is known before the document has
  // been read again.
  SaveUtils::SetBool(Black_Board::Blocked_account_Cloud, true);
  // With the document gone, any upload would create it again. That makes the missing file at the
  // end the proof that nothing was sent.
  Restart(0, [&document] { std::filesystem::remove(document); });
  Run(1);
  EXPECT_FALSE(std::filesystem::exists(document));
}

TEST_F(CloudSystemTest, RestoredTownKeepsNothingOfTheOldOne) {
  Currencies::Add(CurrencyID::Coins, 1000, "test", false);
  // Finishing the task starts the cut scene that repairs the gate. The upload below happens before the
  // repair. So the cloud document contains a finished task and a broken gate. The restore must repair the
  // gate.
  Game().User->CompleteTask(*TaskConfig::Current().GetItem("Garden_Gate"), Vec3(0), true);
  Game().playerData->IsMusicOn = false;
  Upload();
  // The document says that music is off. The phone turns it on again and starts it, so the restore
  // has to silence a source that is playing.
  Game().playerData->IsMusicOn = true;
  AudioManager::Instance()->ChangeActivePlayBGM();
  Json saved = Json::Parse(Files::Read(PathOf()).value_or(""));
  // The document now says nothing about collections. The restore must take that as empty, instead
  // of leaving the reward that the phone gets in the next step.
  saved.Remove("collectSystem");
  const auto document = std::make_shared<PlayerFirestoreData>(saved.Text());
  CollectionsSceneSystem::Instance().SetAreaRewarded("Map_Area1");
  PlayerData::SetPlayerName("Ben");
  LanguageManager::CurrentLangaugeCode("de");
  // Leaves a panel in the queue and a camera movement under way. Both belong to the old town, and
  // a restore that only replaced saved values would let them go on in the new one.
  UISystem::Instance().AddToWaitShowList(std::make_shared<UIPanelData_NewAreaLocked>("Map_Area2"));
  Game().uIPanel_LevelSelect->CameraMoveToLocalPoint(Vec3(0), 1, "Map_Area2");
  CloudSystem::Instance()->TryChangeLocalDataFromFirestore(document);
  Run(5);
  EXPECT_EQ(Game().User->GetSkinStatus("GardenGate")->CurrSkin(), 0);
  EXPECT_EQ(Game().User->last_Task_Id, "");
  // The language was changed after the upload, so it has to go back as well.
  EXPECT_EQ(LanguageManager::CurrentLangaugeCode(), "en");
  EXPECT_FALSE(CollectionsSceneSystem::Instance().IsAreaRewarded("Map_Area1"));
  EXPECT_FALSE(SaveUtils::HasKey("playerName")) << "The name of the previous town is left after the restore.";
  EXPECT_FALSE(UISystem::Instance().HasUI());
  EXPECT_EQ(AudioManager::Instance()->Object().Get<AudioSource>()->Volume(), 0);
}

TEST_F(CloudSystemTest, FailedRestorePutsTheWholeTownBack) {
  Json other = Json::Parse(PlayerFirestoreData().LocalToFirestoreJson());
  // The number in place of a list isn't noticed until the restore is already at work. This forces
  // the game to undo what it has replaced so far.
  other.Set("rewardItemDic", Json::Object{{"MergeMapConfig", Json::List()}, {"Elsewhere", 5}});
  Play(1);
  const Json before = Everything();
  ExpectError("[DownloadFirestoreData error]");
  CloudSystem::Instance()->TryChangeLocalDataFromFirestore(
      std::make_shared<PlayerFirestoreData>(other.Text()));
  Run(3);
  EXPECT_EQ(Object("tmp_body")->Get<Text>()->GetText(), "Your town stays as it is. Try again later.");
  // Compares only after a kill. The old town must have been saved again, not just put back in
  // memory.
  Kill();
  EXPECT_EQ(Differences(Everything(), before), "");
}

TEST_F(CloudSystemTest, PausesDuringARestoreKeepTheRestoredStory) {
  // Save first, because the document contains the story as it was last saved.
  Game().SaveData();
  const auto newTown = std::make_shared<PlayerFirestoreData>(PlayerFirestoreData().LocalToFirestoreJson());
  Play(1);
  ASSERT_EQ(Game().User->GetTaskInfo("Garden_Gate")->Status(), TaskStatus::Finish);
  CloudSystem::Instance()->TryChangeLocalDataFromFirestore(newTown);
  // Pause the game again and again. It saves whenever it is paused.
  while (*CloudSystem::isStartResetData) {
    Engine::Pause();
    Engine::Resume();
    Frame();
  }
  EXPECT_EQ(Game().User->GetTaskInfo("Garden_Gate")->Status(), TaskStatus::Active);
}

TEST_F(CloudSystemTest, KilledRestoreLeavesOneWholeGame) {
  Play(3);
  Upload();
  const Json cloud = Everything();
  for (int life = 0; life < 12; ++life) {
    LosePhone();
    Json needed = Json::Parse(Files::Read(PathOf()).value_or(""));
    needed.Set("needDownload", true);
    // Makes the two possible results different. `LosePhone` brings back the uploaded town, and the
    // phone then gets 1 coin more in the first life and 12 more in the last. No result can match
    // both snapshots.
    Currencies::Add(CurrencyID::Coins, 1 + life, "test", false);
    const Json own = Everything();
    Files::Write(PathOf(), needed.Text());
    CloudSystem::Instance()->TryChangeLocalDataFromFirestore(
        std::make_shared<PlayerFirestoreData>(needed.Text()));
    // Kills the game after 0 to 14 frames, so that the twelve lives hit different steps of the
    // restore.
    for (int frames = Random::Int(0, 14); frames > 0; --frames) Frame();
    Kill();
    const Json after = Everything();
    const std::string toOwn = Differences(after, own), toCloud = Differences(after, cloud);
    // Either town is a valid result, depending on how far the restore had come. If both lists have
    // entries, the game was left with parts of each, and the message shows which ones.
    EXPECT_TRUE(toOwn.empty() || toCloud.empty())
        << "The game is a mixture of both saved games after kill number " << life << "\n"
        << toOwn << "\n"
        << toCloud;
  }
}

}  // namespace tansy
