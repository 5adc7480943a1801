#include "engine/core/Clock.h"
#include "sdk/foundation/SdkTest.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/online/accounts/FirebaseSystem.h"
#include "sdk/online/activities/ActivitySystem.h"
#include "sdk/online/activities/crosspromotion/Activity_CrossPromotion.h"
#include "sdk/online/activities/cyclegift/Activity_CycleGift.h"
#include "sdk/online/activities/cyclegift2/Activity_CycleGift2.h"
#include "sdk/online/messages/InAppMessagePackData.h"

namespace tansy {
namespace {

using Osprey::Timer::TimerSystem;
using State = ActivityModuleState;

class ActivitiesTest : public Osprey::SdkTest {
 protected:
  struct Both : ActivitySystemConfig {
    std::vector<ActivityConfigKey> Configs() const override {
      return {{ActivityType::CrossPromotion, "games", "activities", "CrossPromotion"},
              {ActivityType::CycleGift, "", "activities", "cycle_gift"},
              {ActivityType::CycleGift2, "gifts", "activities", "cyclegift2"}};
    }
  };
  /// A window that began `hoursAgo` and lasts a day, and so many packs.
  static std::string Gifts(double hoursAgo, int packs, int cycle = 0) {
    const DateTime start = Clock::UtcNow().AddHours(-hoursAgo);
    return Json(Json::Object{
                    {"start", start.IsoText()},
                    {"end", start.AddDays(1).IsoText()},
                    {"cycle", cycle},
                    {"packages", Json::List(static_cast<size_t>(packs), Json::Object{{"type", "free"}})}})
        .Text();
  }
  void Begin(const std::string& gifts, const std::string& games = "") {
    device->SetRemoteValue("gifts", gifts);
    device->SetRemoteValue("games", games);
    Run(0.1f);
    ActivitySystem::Instance().InitSystemAsync(
        Both(), [this] { Note("up"); }, [this] { Note("failed"); });
    Run(0.1f);
  }
  /// In long frames: nothing happens but that time passes.
  static void Pass(int hours) {
    for (int minute = 0; minute < 60 * hours + 1; ++minute) Engine::Step(60);
  }
  static Activity_CycleGift2& Ring() { return Activity_CycleGift2::Instance(); }
  static Activity_CrossPromotion& Promotion() { return Activity_CrossPromotion::Instance(); }

  static constexpr const char* Games =
      R"({"duration": 3600, "rewards": [{"name": "gems", "num": 50}], "texture_url": "https://pictures",
          "app_info": [{"android_id": "brae.one", "ios_id": "77", "name": "One", "icon": "i.png", "promotion_url": "https://one"},
                       {"Android_ID": "evil/../two"}]})";
};

TEST_F(ActivitiesTest, TheGiftsOfARingAreTakenInTurn) {
  Begin(Gifts(1, 3));
  EXPECT_EQ(happened, std::vector<std::string>{"up"});
  EXPECT_TRUE(Ring().HasCycleGift());
  EXPECT_FALSE(Ring().ClaimReward(1));
  EXPECT_TRUE(Ring().ClaimReward(0));
  EXPECT_FALSE(Ring().ClaimReward(0)) << "a second tap";
  Restart();
  Begin(Gifts(1, 3));
  EXPECT_TRUE(Ring().ClaimReward(1) && Ring().ClaimReward(2));
  EXPECT_EQ(Ring().GetCurrentInfo().currentIndex, 0) << "it begins again";
}

TEST_F(ActivitiesTest, ANewWindowBeginsWithTheFirstGift) {
  Begin(Gifts(23, 3, 2));
  Ring().ClaimReward(0);
  Begin(Gifts(22, 3, 2));
  EXPECT_EQ(Ring().GetCurrentInfo().currentIndex, 1) << "the end of the running window has moved";
  Begin(Gifts(22, 1, 2));
  EXPECT_EQ(Ring().GetCurrentInfo().currentIndex, 0) << "there are fewer packs now";
  Begin(Gifts(22, 3, 2));
  Ring().ClaimReward(0);
  Run(2 * 3600 + 1);
  EXPECT_EQ(Ring().InitState(), State::Closed) << "the next one is yet to come";
  Begin(Gifts(1, 3));
  EXPECT_EQ(Ring().GetCurrentInfo().currentIndex, 0);
}

TEST_F(ActivitiesTest, AMessageBeginsARowOfGifts) {
  const auto row = []() -> Activity_CycleGift& { return Activity_CycleGift::Instance(); };
  Begin("");
  EXPECT_EQ(row().InitState(), State::Success);
  EXPECT_FALSE(row().HasCycleGift());
  row().SaveNewCycleGiftPack(
      {.cycleGift_RemoteConfig = R"({"duration": 3600, "packages": [{"rewards": []}, {"pack_id": "last"}]})",
       .cycleGift_RemoteConfigKey = "row"});
  EXPECT_TRUE(row().HasCycleGift());
  EXPECT_EQ(row().GetCurrentInfo().cycleGiftPacks[0].pack_id, "cycle_pack_0");
  EXPECT_TRUE(!row().ClaimReward(1) && row().ClaimReward(0));
  Restart();
  Begin("");
  EXPECT_TRUE(row().ClaimReward(1) && !row().ClaimReward(0)) << "each once";
  Pass(1);
  EXPECT_FALSE(row().HasCycleGift());
}

TEST_F(ActivitiesTest, ANewRingComesOnTheDayItBegins) {
  Begin(Gifts(-1, 3, 2));
  EXPECT_FALSE(Ring().HasCycleGift());
  Pass(1);
  EXPECT_TRUE(Ring().HasCycleGift());
  Pass(24);
  EXPECT_FALSE(Ring().HasCycleGift());
  Pass(24);
  EXPECT_TRUE(Ring().HasCycleGift()) << "It comes back two days after it began.";
}

TEST_F(ActivitiesTest, TheCloudBringsWhatWasDoneOnAnotherPhone) {
  const auto start = [this] {
    FirebaseSystem& accounts = FirebaseSystem::Instance();
    accounts.InitSystem();
    accounts.SignInAuto(nullptr, nullptr);
    Begin(Gifts(1, 3), Games);
    accounts.SetCheckCloudDataFinish(true);
    happened.clear();
  };
  const auto ask =
      [this](void (ActivitySystem::*operation)(ActivitySystem::Callback, ActivitySystem::Callback)) {
        (ActivitySystem::Instance().*operation)([this] { Note("done"); }, [this] { Note("failed"); });
        Run(0.1f);
        return std::exchange(happened, {});
      };
  using List = std::vector<std::string>;
  start();
  Ring().ClaimReward(0);
  Promotion().SaveNewPromotion({.crossPromotion_packageID = "77"});
  EXPECT_EQ(ask(&ActivitySystem::UploadLocalDataToCloudAsync), List{"done"});
  Osprey::SaveData::SaveUtils::DeleteAll();
  Restart();
  start();
  EXPECT_EQ(Ring().GetCurrentInfo().currentIndex, 0);
  EXPECT_EQ(ask(&ActivitySystem::DownloadCloudDataToLocalAsync), List{"done"});
  EXPECT_FALSE(Ring().HasCycleGift()) << "Nothing runs until the system is started again.";
  EXPECT_EQ(ask(&ActivitySystem::DownloadCloudDataToLocalAsync), List{"failed"});
  Restart();
  start();
  EXPECT_EQ(Ring().GetCurrentInfo().currentIndex, 1);
  EXPECT_TRUE(Promotion().HasPromotion());
}

TEST_F(ActivitiesTest, OnlyAUsableConfigurationOpensARing) {
  for (const auto& [text, state] : std::initializer_list<std::pair<std::string, State>>{
           {"", State::Closed},
           {R"({"start": "2024-01-01"})", State::Closed},
           {R"({"start": "2024-01-01", "end": "soon"})", State::Closed},
           {R"({"start": "2024-01-01", "end": "2024-01-02"})", State::Closed},
           {Gifts(-1, 3), State::Closed},
           {Gifts(1, 0), State::Success}}) {
    Begin(text);
    EXPECT_EQ(Ring().InitState(), state) << text;
  }
  EXPECT_FALSE(Ring().CanBuy(0)) << "there are no packs";
  for (const char* text : {"[1]", "{", R"({"start": "2024-01-01", "end": "2024-01-02", "packages": 3})"}) {
    ExpectError("The configuration of the cycle gift failed");
    Begin(text);
    EXPECT_EQ(Ring().InitState(), State::Error) << text;
  }
}

TEST_F(ActivitiesTest, APromotionLastsAsLongAsItSays) {
  Begin("", Games);
  EXPECT_FALSE(Promotion().HasPromotion());
  EXPECT_FALSE(Promotion().IsPromotionAppID("evil/../two")) << "what can't name an app becomes no address";
  Promotion().SaveNewPromotion({.crossPromotion_packageID = "77"});
  EXPECT_TRUE(Promotion().HasPromotion());
  EXPECT_EQ(Promotion().GetPackageName(), "One");
  EXPECT_EQ(Promotion().GetCrossPromoteIconUrl("brae.one"), "https://pictures/i.png");
  EXPECT_EQ(Promotion().GetCrossPromoteIconUrl("brae.two"), "");
  EXPECT_FALSE(Promotion().TryClaimRewards()) << "the game is not installed";
  Noted();
  Promotion().OpenCrossPromoteUrl();
  EXPECT_EQ(Noted(), (std::vector<std::string>{
                         "trackEvent click_promote_link,label,crosspromotion,promoteapp,brae.one,",
                         "openPromoteUrl brae.one,https://one"}));
  Restart();
  Begin("", Games);
  EXPECT_TRUE(Promotion().HasPromotion());
  Run(3601);
  EXPECT_FALSE(Promotion().HasPromotion());
}

}  // namespace
}  // namespace tansy
