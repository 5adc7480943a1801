#include <algorithm>
#include <filesystem>

#include "base/Random.h"
#include "engine/files/Files.h"
#include "game/board/player/PlayerData.h"
#include "game/profile/cloud/CloudSystem.h"
#include "game/profile/cloud/PlayerFirestoreData.h"
#include "game/profile/cloud/UI_NewFiling.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/services/LanguageManager.h"
#include "game/shell/wallet/Currencies.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/user/UserModel.h"
#include "sdk/online/accounts/FirebaseSystem.h"
#include "support/GameTest.h"

namespace tansy {

class CloudSystemTest : public GameTest {
 protected:
  static GameManager& Game() { return *GameManager::Instance(); }
  /// Everything that the document carries, but for what differs with each save and each phone.
  static Json Everything() {
    Game().SavePlayerDataAndUploadCloud(false);
    Json document = Json::Parse(PlayerFirestoreData().LocalToFirestoreJson());
    for (const char* name : {"dataDate", "localid", "firebaseID", "first_session", "IsHapticOn"})
      document.Remove(name);
    if (Json* const wallet = document.Find("currencies")) wallet->Remove("EnergyStartDate");
    return document;
  }
  /// The members in which two games differ, from the first difference on.
  static std::string Differences(const Json& one, const Json& other) {
    std::string found;
    for (const JsonMember& member : one.Members()) {
      const std::string a = member.value.ToText(), b = other[member.name].ToText();
      if (a == b) continue;
      const auto place =
          static_cast<size_t>(std::mismatch(a.begin(), a.end(), b.begin(), b.end()).first - a.begin());
      const size_t from = place < 20 ? 0 : place - 20;
      found += member.name + ": " + a.substr(from, 60) + " | " + b.substr(from, 60) + "\n";
    }
    return found;
  }
  void Play(int times) {
    for (int i = 0; i < times; ++i) {
      Currencies::Add(CurrencyID::Coins, Random::Int(1000, 9000), "test", false);
      Currencies::Add(CurrencyID::Gems, Random::Int(1, 9), "test", false);
      Game().playerData->AddExperience(Random::Int(1, 4));
      for (const std::string& id : Game().User->GetTasks(TaskStatus::Active))
        Game().User->CompleteTask(*TaskConfig::Current().GetItem(id), Vec3(0), true);
    }
    PlayerData::SetPlayerName("Ann");
    Run(2);
    while (Game().playerData->CollectedExpOneLevel()) {
    }
    // The next start brings what goes with the new level. The account follows a moment later.
    Restart();
    Run(1);
  }
  void Upload() {
    Game().SavePlayerDataAndUploadCloud(true);
    Run(1);
  }
  std::string PathOf(const std::string& collection = "player_data_2") const {
    return PersistentFolder() + "/device/documents/players/" + FirebaseSystem::Instance().FirebaseID() + "/" +
           collection + ".json";
  }
  void LosePhone() {
    Restart(0, [this] {
      for (const char* file : {"store.db", "store.db-wal", "store.db-shm"})
        std::filesystem::remove(PersistentFolder() + "/device/" + file);
    });
  }
};

TEST_F(CloudSystemTest, ALostPhoneCostsNothing) {
  Play(3);
  LanguageManager::CurrentLangaugeCode("de");
  const Json before = Everything();
  Upload();
  LosePhone();
  EXPECT_EQ(Differences(Everything(), before), "");
  EXPECT_TRUE(FirebaseSystem::Instance().CanUploadCloudData());
}

TEST_F(CloudSystemTest, OnlyASoundDocumentTakesThePlaceOfATown) {
  Play(1);
  Upload();
  const Json before = Everything();
  Json saved = Json::Parse(Files::Read(PathOf()).value_or(""));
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
  const Case cases[] = {
      {"half a text", saved.Text().substr(0, 200), false},
      {"experience below 0", with("Experience", -1), false},
      {"a balance below 0", with("currencies", Json::Object{{"Coins", -5}}), false},
      {"boards that are none", with("totalMapDataDict", "boards"), false},
      {"a later version", with("dataVersion", 2), false},
      {"a flag alone", R"({"needDownload": true})", true},
      {"nothing", "{}", true},
  };
  for (const Case& one : cases) {
    Restart(0, [&one, path = PathOf()] { Files::Write(path, one.text); });
    Run(2);
    Ref<UI_NewFiling> question;
    EXPECT_FALSE(UISystem::Instance().TryGetUI("UI_NewFiling", question)) << one.what;
    EXPECT_EQ(Differences(Everything(), before), "") << one.what;
    EXPECT_EQ(FirebaseSystem::Instance().CanUploadCloudData(), one.mayUpload) << one.what;
  }
}

TEST_F(CloudSystemTest, ThePlayerDecidesAboutATownWithMoreExperience) {
  Play(1);
  Upload();
  const Json before = Everything();
  Json other = Json::Parse(Files::Read(PathOf()).value_or(""));
  other.Set("Experience", 500);
  other.Set("playerName", "Ben");
  other.Set("dataDate", "1/1/2030 1:00:00 AM +00:00");
  Files::Write(PathOf(), other.Text());

  Upload();
  Tap("UI_NewFiling/btn_Cancel");
  Run(2);
  EXPECT_EQ(Differences(Everything(), before), "");
  Upload();
  EXPECT_EQ(Files::Read(PathOf()), other.Text()) << "Nor does this town take the place of that one.";

  CloudSystem::Instance()->RecoveryFirestorePlayerData();
  Run(1);
  Tap("UI_NewFiling/btn_OK");
  Run(3);
  EXPECT_EQ(PlayerData::GetLocalPlayerName(), "Ben");
  EXPECT_EQ(Game().playerData->Experience, 500);
  EXPECT_FALSE(*CloudSystem::isStartResetData);
}

TEST_F(CloudSystemTest, AKilledRestoreLeavesOneGameOrTheOther) {
  Play(3);
  Upload();
  const Json cloud = Everything();
  for (int life = 0; life < 12; ++life) {
    LosePhone();
    Json needed = Json::Parse(Files::Read(PathOf()).value_or(""));
    needed.Set("needDownload", true);
    Currencies::Add(CurrencyID::Coins, 1 + life, "test", false);
    const Json own = Everything();
    Files::Write(PathOf(), needed.Text());
    CloudSystem::Instance()->TryChangeLocalDataFromFirestore(
        std::make_shared<PlayerFirestoreData>(needed.Text()));
    for (int frames = Random::Int(0, 14); frames > 0; --frames) Frame();
    Kill();
    const Json after = Everything();
    const std::string toOwn = Differences(after, own), toCloud = Differences(after, cloud);
    EXPECT_TRUE(toOwn.empty() || toCloud.empty()) << "life " << life << "\n" << toOwn << "\n" << toCloud;
  }
}

}  // namespace tansy
