/*
 * Checks the popup that lists rewards and sends their icons to the counters when it closes. The
 * fixture listens to the refresh event of the coins and writes a note for each arrival, so the
 * tests can count the flights without looking at the icons. The tests open the popup directly or
 * through a grant, close it, and let enough time pass for the flight to end.
 */
#include "engine/ui/Text.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/popups/UIPanel_Loading.h"
#include "game/shell/popups/UIPanel_ShowRewards.h"
#include "game/widgets/cells/Item_Reward.h"
#include "support/GameTest.h"
#include "toolkit/ui_animation/UI_Manager.h"

namespace tansy {
namespace {

using Lines = std::vector<std::string>;

class UIPanel_ShowRewardsTest : public GameTest {
 protected:
  UIPanel_ShowRewardsTest() {
    // Registered before a test opens its popup, so that no arrival is missed.
    OspreyCore::UI_Manager::Instance()->RegisterRefreshEvent(
        Scene::Create("Listener"),
        OspreyCore::UI_Manager::Handler(this, [this](const std::string&) { Note("coins arrived"); }),
        "RefreshCurrency_Coins");
  }
  static std::shared_ptr<ShowRewardsData> Request(std::vector<MergeRewardItem> rewards) {
    return std::make_shared<ShowRewardsData>(std::move(rewards), "test", "MergeMapConfig", false, nullptr,
                                             false);
  }
};

TEST_F(UIPanel_ShowRewardsTest, ItemsAreListedFirstThenCurrenciesInReverse) {
  const Ref<UIPanel_ShowRewards> panel =
      Show<UIPanel_ShowRewards>(Request({{"coins", 5}, {"A", 1}, {"gems", 2}, {"B", 1}}));
  Lines names;
  for (const MergeRewardItem& reward : panel->rewardList_Sort) names.push_back(reward.name);
  // The items A and B keep the order of the request. The currencies were given as coins and then
  // gems, and follow from back to front.
  EXPECT_EQ(names, (Lines{"A", "B", "gems", "coins"}));
}

/// However the popup is closed, the icons of the rewards fly to the counters, which rise when they arrive.
TEST_F(UIPanel_ShowRewardsTest, RewardsFlyExactlyOnceHoweverThePopupCloses) {
  const std::pair<const char*, std::function<void()>> ways[] = {
      {"a tap",
       [this] {
         // The second tap comes right after the first, when the popup is already closing. It must
         // not start another flight.
         Run(1.5f);
         Tap("btnClose");
         Tap("btnClose");
       }},
      {"the back key", [] { UISystem::Instance().ExitUI(); }},
      {"the back key in the middle of the flight",
       [this] {
         Run(1.5f);
         Tap("btnClose");
         UISystem::Instance().ExitUI();
       }},
      {"another panel", [this] { Show<UIPanel_Loading>(); }},
  };
  for (const auto& [name, close] : ways) {
    // The fixture lives through the whole loop, so the notes of the previous way must be removed
    // first.
    happened.clear();
    Show<UIPanel_ShowRewards>(Request({{"coins", 1}}));
    EXPECT_EQ(happened, Lines{}) << name;
    close();
    Run(5);
    EXPECT_EQ(happened, Lines{"coins arrived"}) << name;
    // Closes what a way has left open, such as the loading panel of the last one, before the cells
    // are counted.
    UISystem::Instance().HideAllUI();
    Run(1);
    EXPECT_EQ(UISystem::Instance().topRootTran->ChildCount(), 0u) << name << " has left cells on the screen";
  }
}

TEST_F(UIPanel_ShowRewardsTest, ManyRewardsStayBetweenTheTitleAndTheHint) {
  // The braces select the constructor of the vector that takes a count, so this is a list of 20
  // equal rewards.
  const Ref<UIPanel_ShowRewards> panel = Show<UIPanel_ShowRewards>(Request({20, {"coins", 5}}));
  ASSERT_EQ(panel->rewardItemList.size(), 20u);
  for (const Ref<Item_Reward>& cell : panel->rewardItemList) {
    // A greater y is higher on the screen: the cells must be below the title and above the hint.
    const float height = MiddleOf(cell->Object()).y;
    EXPECT_LT(height, MiddleOf(panel->textTitle->Object()).y);
    EXPECT_GT(height, MiddleOf(panel->textContinue->Object()).y);
  }
}

TEST_F(UIPanel_ShowRewardsTest, TwoGrantsAtTheSameTimeAreBothShown) {
  // Both grants are made before a frame passes, so neither may overwrite the other. Each ExitUI
  // below closes one popup, and its coins arrive during the five seconds that follow.
  for (int i = 0; i < 2; ++i)
    GameManager::Instance()->GiveRewardList({{"coins", 5}}, "test", Vec3(0), true, "MergeMapConfig", true,
                                            false);
  Run(2);
  for (int i = 0; i < 2; ++i) {
    UISystem::Instance().ExitUI();
    Run(5);
  }
  EXPECT_EQ(happened, (Lines{"coins arrived", "coins arrived"}));
}

}  // namespace
}  // namespace tansy
