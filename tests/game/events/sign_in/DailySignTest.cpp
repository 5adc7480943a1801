/*
 * Claims the daily reward on nine days in a row of visits and checks that seven days pay in order
 * and then start over. Each visit restarts the game at a later time, reads the table again and
 * claims through the panel. The day reached is then checked without tables and after loading other
 * save data.
 */
#include <gmock/gmock.h>

#include "game/events/sign_in/DailySignConfig.h"
#include "game/events/sign_in/DailySignSystem.h"
#include "game/events/sign_in/UIPanel_DailySign.h"
#include "game/shell/wallet/Currencies.h"
#include "support/MoreTablesTest.h"

namespace tansy {
namespace {

using ::testing::ElementsAre;
constexpr double Day = 24 * 3600;

class DailySignTest : public MoreTablesTest {
 protected:
  static DailySignSystem& Calendar() { return DailySignSystem::Instance(); }
};

TEST_F(DailySignTest, SevenDaysPayOnceEachAndStartOver) {
  Json::Object days;
  for (int day = 1; day <= 7; ++day) {
    const std::string number = std::to_string(day);
    days.push_back({number, Json::Object{{"ID", number}, {"Rewards", "gems," + number + ";energy,1"}}});
  }
  // Repeats ID 7 with 100 gems. The seventh visit must still pay 7, so the first row with an ID
  // counts.
  days.push_back({"8", Json::Object{{"ID", "7"}, {"Rewards", "gems,100"}}});
  RestartWith(Json(Json::Object{{"DailySign", Json::Object{{"Sheet1", days}}}}).Text());

  std::vector<int> paid;
  for (int day = 0; day < 9; ++day) {
    // Before the fourth claim, miss a day. The player doesn't lose a reward.
    Restart(day == 3 ? 2 * Day : Day);
    DailySignConfig::Init();
    // Taken on each visit, so the difference holds that day's pay alone. Two of the three claims
    // below must add nothing.
    const int before = Currencies::Gems();
    const Ref<UIPanel_DailySign> panel = Show<UIPanel_DailySign>();
    panel->Claim();
    panel->Claim();
    Tap(panel->btn_Claim->Object());
    paid.push_back(Currencies::Gems() - before);
  }
  EXPECT_THAT(paid, ElementsAre(1, 2, 3, 4, 5, 6, 7, 1, 2));

  RestartWithout();
  // The last two visits claimed days 1 and 2 of the second round, so day 3 is next.
  EXPECT_EQ(Calendar().GetCurrentSignInDay(), 3);
  EXPECT_TRUE(Calendar().IsClaimedToday());
  const auto cloud = Calendar().GetSaveDataToFirestore();
  // Save data with the day alone must be accepted. The full copy is loaded afterwards, and the
  // restart shows that it was also stored.
  Calendar().SetSaveDataFromFirestore({{DailySignSystem::SaveKey_DailySign_Day, "5"}});
  EXPECT_EQ(Calendar().GetCurrentSignInDay(), 5);
  Calendar().SetSaveDataFromFirestore(cloud);
  Restart();
  EXPECT_EQ(Calendar().GetCurrentSignInDay(), 3);
}

}  // namespace
}  // namespace tansy
