/*
 * Checks when reward videos are available and when they pay, using a simulated phone. A request
 * carries a callback that writes the tag of the video to `happened`, so the tests can compare the
 * payments with the counters of AdManager. Restart starts the game again, after a number of
 * seconds if one is given, which also shows that the counters are saved.
 */
#include "engine/core/Clock.h"
#include "game/shell/popups/UI_TextTip.h"
#include "game/shell/services/AdManager.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

using Osprey::Timer::TimerSystem;
using ADTag = AdManager::ADTag;

class AdManagerTest : public GameTest {
 protected:
  void Ask(ADTag tag, const std::string& watchKey = "") {
    AdManager::PlayAd(
        Vec3(0), tag, [this, tag] { Note(EnumText(tag)); }, watchKey);
  }
  // Gives the simulated phone time to play the video and to report its end. Ask alone leaves the
  // request pending.
  void Watch(ADTag tag, const std::string& watchKey = "") {
    Ask(tag, watchKey);
    Run(0.1f);
  }
  void SetBudget(int32_t videos) {
    Phone().SetRemoteValue("reward_ads_times", videos);
    Run(0.1f);
  }
  static size_t Tips() {
    return UISystem::Instance().topRootTran->Object().AllInChildren<UI_TextTip>(Search::ActiveOnly).size();
  }
};

TEST_F(AdManagerTest, AllVideosAreAvailableAgainAnHourAfterTheFirst) {
  // A remote value of 0 must not block the videos.
  SetBudget(0);
  EXPECT_TRUE(AdManager::CanShowAD_Normal());
  EXPECT_EQ(*AdManager::remainDiscountADTimes, 25);
  SetBudget(2);
  Watch(ADTag::Energy);
  Restart(60);
  Watch(ADTag::Energy);
  EXPECT_FALSE(AdManager::CanShowAD_Normal());
  // The budget of two is used up, so this request shows a tip and doesn't pay.
  Watch(ADTag::Energy);
  EXPECT_EQ(happened.size(), 2u);
  EXPECT_EQ(Tips(), 1u);
  // About 3460 seconds have passed since the first video, so the hour isn't over yet. The next
  // restart brings this to about 3660.
  Restart(3400);
  EXPECT_FALSE(AdManager::CanShowAD_Normal());
  Restart(200);
  EXPECT_TRUE(AdManager::CanShowAD_Normal());
  EXPECT_EQ(*AdManager::remainDiscountADTimes, 25);
}

TEST_F(AdManagerTest, MissingOrUnfinishedVideoPaysAndCostsNothing) {
  // First there is no video at all, then one that ends without a reward. Neither may run the
  // callback or reduce the 25 remaining videos.
  Phone().HasRewardAd = false;
  Watch(ADTag::Energy);
  EXPECT_EQ(Tips(), 1u);
  Phone().HasRewardAd = true;
  Phone().GrantsRewards = false;
  Watch(ADTag::Energy);
  EXPECT_EQ(happened, std::vector<std::string>());
  EXPECT_EQ(*AdManager::remainDiscountADTimes, 25);
}

TEST_F(AdManagerTest, EachVideoIsPaidAtMostOnceWhateverTheSdkReports) {
  // In these cases adReward pays whatever its text says, while onReceiveReward pays only if its
  // text starts with 0 and names the tag that the game is waiting for.
  struct Case {
    const char* method;
    const char* text;
    bool pays;
  };
  // Each of these messages arrives while the game waits for the end of a video that gives energy.
  for (const Case& one : std::initializer_list<Case>{{"onReceiveReward", "0|1|Energy", true},
                                                     {"adReward", "Default|1", true},
                                                     {"adReward", "", true},
                                                     {"adReward", "somewhere|1", true},
                                                     {"onReceiveReward", "0|1|ShopDaily", false},
                                                     {"onReceiveReward", "1|1|Energy", false}}) {
    SCOPED_TRACE(std::string(one.method) + " " + one.text);
    happened.clear();
    // Drops the phone's own reports while the video plays, so the request is still pending when
    // the test sends its message. The hook is removed before that.
    Phone().Staging = [](NativeSdk::Message& message) { message.isDropped = true; };
    Watch(ADTag::Energy);
    Phone().Staging = nullptr;
    const int32_t before = *AdManager::remainDiscountADTimes;
    // Sends the message twice, because a repeated report must not pay again.
    for (int i = 0; i < 2; ++i) Phone().Send(one.method, one.text);
    Run(0.1f);
    EXPECT_EQ(happened.size(), one.pays ? 1u : 0u);
    EXPECT_EQ(*AdManager::remainDiscountADTimes, before - (one.pays ? 1 : 0));
  }
}

TEST_F(AdManagerTest, OnlyTheLastOfTwoRequestsIsPaid) {
  // No frame passes before the next request, which takes the place of this one.
  Ask(ADTag::Energy);
  Watch(ADTag::ShopDaily);
  EXPECT_EQ(happened, std::vector<std::string>{"ShopDaily"});
}

TEST_F(AdManagerTest, ClockThatWasAheadBlocksVideosForAnHourAtMost) {
  Clock::ShiftDevice(TimeSpan::FromDays(400));
  Restart();
  SetBudget(1);
  Watch(ADTag::Energy);
  // The video was watched 400 days ahead, so its saved time is now in the future. The block must
  // neither vanish at once nor last until that day.
  Clock::ShiftDevice(TimeSpan::FromDays(-400));
  Restart();
  EXPECT_FALSE(AdManager::CanShowAD_Normal()) << "Setting the clock back has made more videos available.";
  Restart(3700);
  EXPECT_TRUE(AdManager::CanShowAD_Normal());
}

TEST_F(AdManagerTest, VideosWithAKeyAreCountedPerDayAndInTotal) {
  const auto counts = [](const std::string& key) {
    DateTime last;
    // Starting at -1 shows that both counts are written even if the key is empty and the function
    // returns false.
    int32_t today = -1, total = -1;
    const bool isFound = AdManager::TryGetADtWatchData(key, last, today, total);
    return std::tuple(isFound, last == DateTime::Min, today, total);
  };
  EXPECT_EQ(counts(""), std::tuple(false, true, 0, 0));
  EXPECT_EQ(counts("SaveAD_Daily"), std::tuple(true, true, 0, 0));
  // Two videos make 2 for today and 2 in total. A day later today's count is 0 and the total still
  // 2, and one more video makes 1 and 3.
  Watch(ADTag::ShopDaily, "SaveAD_Daily");
  Watch(ADTag::ShopDaily, "SaveAD_Daily");
  Restart();
  EXPECT_EQ(counts("SaveAD_Daily"), std::tuple(true, false, 2, 2));
  Restart(24 * 3600);
  EXPECT_EQ(counts("SaveAD_Daily"), std::tuple(true, false, 0, 2));
  Watch(ADTag::ShopDaily, "SaveAD_Daily");
  EXPECT_EQ(counts("SaveAD_Daily"), std::tuple(true, false, 1, 3));
}

}  // namespace
}  // namespace tansy
