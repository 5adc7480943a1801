/*
 * Puts configurations on a simulated device as remote values, starts ActivitySystem from them and
 * checks what the activity modules do as time passes. Begin sets the values first and then starts
 * the system, and it is called again after each Restart. Between these steps, the tests rely on
 * saved data that survives Restart and on `happened`, where callbacks leave their notes. Run, Pass
 * and Restart move time on, so windows of hours or days open and end within a test.
 */
#include "engine/core/Clock.h"
#include "sdk/foundation/SdkTest.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/online/accounts/FirebaseSystem.h"
#include "sdk/online/activities/ActivitySystem.h"
#include "sdk/online/activities/crosspromotion/Activity_CrossPromotion.h"
#include "sdk/online/activities/cyclegift/Activity_CycleGift.h"
#include "sdk/online/activities/cyclegift2/Activity_CycleGift2.h"
#include "sdk/online/activities/jigsaw/Activity_Jigsaw.h"
#include "sdk/online/activities/signin/Activity_SignIn.h"
#include "sdk/online/activities/taskpass/Activity_TaskPass.h"
#include "sdk/online/messages/InAppMessagePackData.h"

namespace tansy {
namespace {

using Osprey::Timer::TimerSystem;
using State = ActivityModuleState;

class ActivitiesTest : public Osprey::SdkTest {
 protected:
  // The second string of a key is the name under which the tests set the remote value, such as
  // "gifts". The third and fourth name the cloud document and the field in it.
  struct All : ActivitySystemConfig {
    std::vector<ActivityConfigKey> Configs() const override {
      return {{ActivityType::SignIn, "days", "activities", "SignIn"},
              {ActivityType::CrossPromotion, "games", "activities", "CrossPromotion"},
              {ActivityType::TaskPass, "tasks", "activities", "TaskPass"},
              {ActivityType::Jigsaw, "pieces", "activities", "Jigsaw"},
              {ActivityType::CycleGift, "", "activities", "cycle_gift"},
              {ActivityType::CycleGift2, "gifts", "activities", "cyclegift2"}};
    }
  };
  /// Returns a configuration of `Activity_CycleGift2` with `packs` gifts. They are available for `days` days,
  /// starting `hoursAgo` hours ago, and again every `cycle` days. If `cycle` is 0, they are not repeated.
  static std::string Gifts(double hoursAgo, int packs, int cycle = 0, int days = 1) {
    const DateTime start = Clock::UtcNow().AddHours(-hoursAgo);
    // The end is counted from the start, not from now: Gifts(23, 3, 7, 1) has one hour left and
    // opens again six days after its end. A negative `hoursAgo` puts the start into the future.
    return Json(Json::Object{
                    {"start", start.IsoText()},
                    {"end", start.AddDays(days).IsoText()},
                    {"cycle", cycle},
                    {"packages", Json::List(static_cast<size_t>(packs), Json::Object{{"type", "free"}})}})
        .Text();
  }
  // Both values are written each time, so leaving out `games` clears what an earlier call set.
  // Without a Restart before it, this gives the running modules a new configuration.
  void Begin(const std::string& gifts, const std::string& games = "") {
    device->SetRemoteValue("gifts", gifts);
    device->SetRemoteValue("games", games);
    Run(0.1f);
    ActivitySystem::Instance().InitSystemAsync(
        All(), [this] { Note("up"); }, [this] { Note("failed"); });
    Run(0.1f);
  }
  /// Lets this many hours pass, in frames of one minute each.
  static void Pass(int hours) {
    // The extra frame goes past the limit instead of stopping on it: Pass(24) makes 1441 steps,
    // which is 24 hours and one minute.
    for (int minute = 0; minute < 60 * hours + 1; ++minute) Engine::Step(60);
  }
  static Activity_CycleGift2& Ring() { return Activity_CycleGift2::Instance(); }
  static Activity_CrossPromotion& Promotion() { return Activity_CrossPromotion::Instance(); }

  // The first game can be named by either of its ids. The second has an id with path characters,
  // which IsPromotionAppID must refuse.
  static constexpr const char* Games =
      R"({"duration": 3600, "rewards": [{"name": "gems", "num": 50}], "texture_url": "https://pictures",
          "app_info": [{"android_id": "brae.one", "ios_id": "77", "name": "One", "icon": "i.png", "promotion_url": "https://one"},
                       {"Android_ID": "evil/../two"}]})";
};

TEST_F(ActivitiesTest, RingGiftsAreTakenInTurn) {
  Begin(Gifts(1, 3));
  EXPECT_EQ(happened, std::vector<std::string>{"up"});
  EXPECT_TRUE(Ring().HasCycleGift());
  EXPECT_FALSE(Ring().ClaimReward(1));
  EXPECT_TRUE(Ring().ClaimReward(0));
  EXPECT_FALSE(Ring().ClaimReward(0)) << "The same gift was claimed twice.";
  Restart();
  Begin(Gifts(1, 3));
  // Index 1 is next because the claim before Restart was saved. After index 2, the last of three
  // gifts, the index wraps to 0.
  EXPECT_TRUE(Ring().ClaimReward(1) && Ring().ClaimReward(2));
  EXPECT_EQ(Ring().GetCurrentInfo().currentIndex, 0) << "The first gift must follow after the last one.";
}

TEST_F(ActivitiesTest, NewWindowBeginsWithTheFirstGift) {
  Begin(Gifts(23, 3, 7, 3));
  Ring().ClaimReward(0);
  // The start stays 23 hours back while only the end moves. With one day, the window still has an
  // hour left, so it is open in both rounds.
  for (const int days : {4, 1}) {
    Begin(Gifts(23, 3, 7, days));
    EXPECT_EQ(Ring().GetCurrentInfo().currentIndex, 1)
        << "Moving the end of the current period must keep the progress.";
  }
  Begin(Gifts(22, 1, 2));
  EXPECT_EQ(Ring().GetCurrentInfo().currentIndex, 0)
      << "If the current gift no longer exists, the first one must be next.";
  // This window ends in two hours, but the next one starts 48 hours after the first. That leaves a
  // closed gap of one day.
  Begin(Gifts(22, 3, 2));
  Ring().ClaimReward(0);
  Run(2 * 3600 + 1);
  EXPECT_EQ(Ring().InitState(), State::Closed) << "The gifts must be closed until the next period begins.";
  // A different start means a different window, so the index 1 reached above must not carry over.
  Begin(Gifts(1, 3));
  EXPECT_EQ(Ring().GetCurrentInfo().currentIndex, 0);
}

TEST_F(ActivitiesTest, MessageStartsARowOfGifts) {
  const auto row = []() -> Activity_CycleGift& { return Activity_CycleGift::Instance(); };
  Begin("");
  EXPECT_EQ(row().InitState(), State::Success);
  EXPECT_FALSE(row().HasCycleGift());
  // These gifts are handed over at run time instead of coming from the values that Begin sets. The
  // first pack has no id and gets one from its position.
  row().SaveNewCycleGiftPack(
      {.cycleGift_RemoteConfig = R"({"duration": 3600, "packages": [{"rewards": []}, {"pack_id": "last"}]})",
       .cycleGift_RemoteConfigKey = "row"});
  EXPECT_TRUE(row().HasCycleGift());
  EXPECT_EQ(row().GetCurrentInfo().cycleGiftPacks[0].pack_id, "cycle_pack_0");
  EXPECT_TRUE(!row().ClaimReward(1) && row().ClaimReward(0));
  Restart();
  Begin("");
  EXPECT_TRUE(row().ClaimReward(1) && !row().ClaimReward(0)) << "Each gift must be claimable exactly once.";
  Pass(1);
  EXPECT_FALSE(row().HasCycleGift());
}

TEST_F(ActivitiesTest, MissedSignInDaysCanBeMadeUpFor) {
  constexpr double day = 86400;
  const auto days = []() -> Activity_SignIn& { return Activity_SignIn::Instance(); };
  const auto begin = [this] {
    device->SetRemoteValue("days", R"({"sign_in_type": 1, "max_miss": 1, "daily_cycle": 3,
        "daily_reward": {"1": {"name": "gems", "num": 5}, "3": {"name": "gems"}, "4": {"name": "none"}},
        "cumulative_cycle": 3, "cumulative_rewards": {"3": [{"name": "coins", "num": 7}]}})");
    Begin("");
  };
  begin();
  EXPECT_EQ(days().ActivityConfig.DailyRewardsDic.Count(), 2U);
  EXPECT_TRUE(days().TrySignInNow() && !days().TrySignInNow())
      << "The player must be able to sign in exactly once a day.";
  // The player signed in on day 1, was absent on day 2 and returns on day 3. One missed day is
  // within `max_miss`, so the series goes on.
  Restart(2 * day);
  begin();
  EXPECT_EQ(days().currentDay, 3);
  // Days 1 and 3 make two sign-ins, one short of the three that the cumulative reward needs.
  EXPECT_TRUE(days().TrySignInNow() && !days().CanCollcetCumulativeRewardAtDay(3));
  // Day 0 doesn't exist, and days 1 and 3 are already signed. Only day 2 can be made up for.
  EXPECT_FALSE(days().TrySignInAtMissDay(0) || days().TrySignInAtMissDay(1) || days().TrySignInAtMissDay(3));
  EXPECT_TRUE(days().TrySignInAtMissDay(2));
  Restart();
  begin();
  EXPECT_TRUE(days().TryCollectCumulativeReward(3) && !days().TryCollectCumulativeReward(3));
  Pass(24);
  EXPECT_EQ(days().currentDay, 1) << "A new series must begin after the last day.";
  EXPECT_EQ(days().ActivityData.cumulativeDays, 0);
  // Two days without a sign-in exceed the `max_miss` of 1. Otherwise, this would be day 3 of the
  // series.
  Restart(2 * day);
  begin();
  EXPECT_EQ(days().currentDay, 1) << "After two missed days, the series must begin again.";
}

TEST_F(ActivitiesTest, HugeLengthsFromOutsideAreLimited) {
  ActivityData_SignIn::SetCloudDataToLocalData(Json::Parse(
      R"({"SIGNIN_DataVersion": 1, "SIGNIN_DailyCycle": 2000000000, "SIGNIN_CumulativeDays": 2147483647})"));
  device->SetRemoteValue("days", R"({"sign_in_type": 2, "daily_cycle": 2000000000})");
  Begin("");
  Activity_SignIn& days = Activity_SignIn::Instance();
  EXPECT_TRUE(days.TrySignInNow());
  // The dates must be limited to 366 entries although two billion days are configured. The total
  // is already the largest int32_t, so one more sign-in must leave it there instead of
  // overflowing.
  EXPECT_EQ(days.ActivityData.signInDates.size(), 366U);
  EXPECT_EQ(days.ActivityData.cumulativeDays, 2147483647);
}

TEST_F(ActivitiesTest, TaskPassKeepsItsProgressUntilTheNextWindow) {
  using namespace Osprey::Activity::TaskPass;
  const auto pass = []() -> Activity_TaskPass& { return Activity_TaskPass::Instance(); };
  // `start` is captured once, so each call configures the same window even after time has passed.
  // A start computed anew could look like a new window and cost the progress.
  const auto begin = [this, start = Clock::UtcNow().AddHours(-1)] {
    device->SetRemoteValue("tasks", R"({"start": ")" + start.IsoText() + R"(", "end": ")" +
                                        start.AddDays(1).IsoText() + R"(", "cycle": 1, "pay_id": 4, "tasks": [
        {"id": "any", "type": "merge", "stars": {"1": {"count": 5, "point": 9}, "2": {"count": 10}}},
        {"id": "flower", "type": "merge", "target": "flower", "stars": {"1": {"count": 1}}}],
        "pass": {"1": {"need_points": 100}, "4": {},
                 "3": {"need_points": 250, "is_pay": true, "rewards": [{"name": "gems", "num": 3}]}}})");
    Begin("");
  };
  pass().OnBuyPassComplete();
  begin();
  EXPECT_EQ(pass().GetCurrentInfo()->payCounts, 1)
      << "The pass must count as bought although it was bought before it was open.";
  // A count without a target goes to `any` alone, while merging a flower counts for both tasks.
  // That gives 5 + 1 = 6 for `any` and 1 for `flower`.
  EXPECT_TRUE(pass().AddTaskFinishCount("merge", "", 5) && pass().AddTaskFinishCount("merge", "flower", 1));
  EXPECT_FALSE(pass().AddTaskFinishCount("sell", "flower", 1));
  // These fields are set directly, as if the first star and two tiers had been claimed. They must
  // survive the Restart below.
  pass().ActivityData.taskDatas["any"].finishStar = 1;
  pass().ActivityData.collectedPass = {1, 3};
  pass().OnBuyPassComplete();
  Restart();
  begin();
  const TaskPassInfo info = *pass().GetCurrentInfo();
  const TaskInfo &any = info.CurrentTasks.At("any"), &flower = info.CurrentTasks.At("flower");
  // With one star finished, the next goal is star 2 at a count of 10. A progress of 6 isn't enough
  // to claim it.
  EXPECT_EQ(std::tuple(any.progress, any.targetStar, any.targtCount, any.CanClaim),
            std::tuple(6, 2, 10, false));
  EXPECT_EQ(std::tuple(flower.progress, flower.targetStar, flower.CanClaim), std::tuple(1, 1, true));
  EXPECT_TRUE(info.IsPay && info.CurrentPass.At(3).HasClaimed && !info.CurrentPass.At(4).HasClaimed);
  // The points of a tier are the distance from the tier before it: 250 - 100 = 150. Tier 2 isn't
  // configured, so tier 3 follows tier 1.
  EXPECT_EQ(info.CurrentPass.At(3).TierPoints, 150);
  // The window had at most 23 hours left, and with a cycle of one day the next follows without a
  // gap.
  Pass(24);
  EXPECT_EQ(pass().GetCurrentInfo()->CurrentTasks.At("any").progress, 0)
      << "The new period must begin without progress.";
  EXPECT_EQ(pass().GetCurrentInfo()->payCounts, 2);
}

TEST_F(ActivitiesTest, JigsawKeepsItsPiecesUntilItEnds) {
  using namespace Osprey::Activity::Jigsaw;
  const auto puzzle = []() -> Activity_Jigsaw& { return Activity_Jigsaw::Instance(); };
  const auto begin = [this, start = Clock::UtcNow().AddHours(-1)](const std::string& rewards) {
    device->SetRemoteValue("pieces", R"({"total_jigsaw": 9, "start": ")" + start.IsoText() +
                                         R"(", "end": ")" + start.AddDays(1).IsoText() + R"(", "rewards": )" +
                                         rewards + "}");
    Begin("");
  };
  const std::string rewards = R"({"1": [{"name": "gems", "num": 3}]})";
  begin(rewards);
  puzzle().ActivityData.UnlockPos = {3, 7};
  puzzle().ActivityData.ClaimedReward = {1};
  // The fields were set directly, so they must be saved explicitly before Restart.
  puzzle().ActivityData.SaveToLocal();
  Restart();
  begin(rewards);
  EXPECT_EQ(puzzle().GetCurrentInfo().unlockJigsaw, (OrderedSet<int32_t>{3, 7}));
  EXPECT_EQ(puzzle().GetCurrentInfo().claimedRewards, OrderedSet<int32_t>{1});
  EXPECT_EQ(puzzle().GetCurrentInfo().rewards.At(1).Source(), "Jigsaw");
  Pass(24);
  EXPECT_EQ(puzzle().InitState(), State::Closed);
  ExpectError("The configuration of the jigsaw failed");
  // "1" and "01" are both the number 1, and such a duplicate makes the whole configuration
  // invalid. The window is over by now, yet the state must be Error and not Closed.
  begin(R"({"1": [], "01": []})");
  EXPECT_EQ(puzzle().InitState(), State::Error);
}

TEST_F(ActivitiesTest, CloudRestoresActivitiesOfAnotherPhone) {
  // The sign-in comes before the activities because the cloud data belongs to the account.
  // Clearing `happened` drops the "up" from Begin, so `ask` returns only its own result.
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
        Run(0.2f);
        return std::exchange(happened, {});
      };
  using List = std::vector<std::string>;
  start();
  Promotion().SaveNewPromotion({.crossPromotion_packageID = "77"});
  EXPECT_EQ(ask(&ActivitySystem::UploadLocalDataToCloudAsync), List{"done"});
  // Erasing the saved data before the restart turns this into a new phone with the same account.
  Osprey::SaveData::SaveUtils::DeleteAll();
  Restart();
  start();
  EXPECT_FALSE(Promotion().HasPromotion());
  // Damage the first response. The game must then read the document again.
  device->Staging = [isFirst = true](NativeSdk::Message& message) mutable {
    if (message.method == "onFirestoreReadData" && std::exchange(isFirst, false))
      message.text = R"(activities|{"CrossPromotion":)";
  };
  EXPECT_EQ(ask(&ActivitySystem::DownloadCloudDataToLocalAsync), List{"done"});
  EXPECT_FALSE(Ring().HasCycleGift()) << "No activity may run until the system is started again.";
  EXPECT_EQ(ask(&ActivitySystem::DownloadCloudDataToLocalAsync), List{"failed"});
  Restart();
  start();
  EXPECT_TRUE(Promotion().HasPromotion());
  // The local record now differs from the uploaded one. Applying the cloud's record again at the
  // next start would bring back "77".
  Promotion().SaveNewPromotion({.crossPromotion_packageID = "brae.two"});
  Restart();
  start();
  EXPECT_EQ(Promotion().ActivityData.PackageID, "brae.two") << "The record from the cloud was applied twice.";
}

TEST_F(ActivitiesTest, RingOpensOnlyWithAValidConfiguration) {
  // A missing, unreadable, past or future window only closes the activity. An empty list of packs
  // in an open window still counts as a success.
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
  EXPECT_FALSE(Ring().CanBuy(0)) << "A gift can be taken although there are no packs.";
  // The wrong shapes are a list, broken JSON and packages that aren't a list. The last text has a
  // window in the past, but the error takes precedence over Closed.
  for (const char* text : {"[1]", "{", R"({"start": "2024-01-01", "end": "2024-01-02", "packages": 3})"}) {
    ExpectError("The configuration of the cycle gift failed");
    Begin(text);
    EXPECT_EQ(Ring().InitState(), State::Error) << text;
  }
}

TEST_F(ActivitiesTest, PromotionEndsAfterItsDuration) {
  Begin("", Games);
  EXPECT_FALSE(Promotion().HasPromotion());
  EXPECT_FALSE(Promotion().IsPromotionAppID("evil/../two"))
      << "A text that can't be the id of an app was accepted.";
  // The game is chosen by its `ios_id` here, while the events below report its `android_id`,
  // brae.one.
  Promotion().SaveNewPromotion({.crossPromotion_packageID = "77"});
  EXPECT_TRUE(Promotion().HasPromotion());
  EXPECT_EQ(Promotion().GetPackageName(), "One");
  EXPECT_EQ(Promotion().GetCrossPromoteIconUrl("brae.one"), "https://pictures/i.png");
  EXPECT_EQ(Promotion().GetCrossPromoteIconUrl("brae.two"), "");
  EXPECT_FALSE(Promotion().TryClaimRewards()) << "The reward was claimed although the game isn't installed.";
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
  ExpectError("lacks its name or its number");
  Begin("", R"({"duration": 3600, "rewards": [{"name": "gems"}], "app_info": [{"android_id": "brae.one"}]})");
  EXPECT_EQ(Promotion().InitState(), State::Error)
      << "A promotion whose reward can't be read must not start.";
}

}  // namespace
}  // namespace tansy
