/*
 * Opens the level-up panel with chosen rewards and checks what it shows, what flies to the player
 * after a claim, and that it survives a restart until it was seen once.
 */
#include <gmock/gmock.h>

#include "game/board/player/PlayerData.h"
#include "game/board/player/UIPanelData_LevelUp.h"
#include "game/goals/experience/UIPanel_LevelUp.h"
#include "game/shell/manager/GameManager.h"
#include "support/GameTest.h"

namespace tansy {

class UIPanel_LevelUpTest : public GameTest {};

TEST_F(UIPanel_LevelUpTest, ShowsAsManyRewardsAsFitAndAlwaysCloses) {
  // Covers no reward at all as well as more than a few. The expected length is capped by the
  // panel's own number of slots.
  for (const size_t rewards : {0, 1, 3, 5}) {
    const auto panel = Show<UIPanel_LevelUp>(
        std::make_shared<UIPanelData_LevelUp>(std::vector<MergeRewardItem>(rewards, {"coins", 7})));
    EXPECT_EQ(panel->celebration->CurrentAnimation(), "ani_01");
    Run(1);
    EXPECT_EQ(panel->celebration->CurrentAnimation(), "ani_02");
    std::vector<std::string> shown;
    for (size_t i = 0; i < panel->itemRoots.size(); ++i)
      if (panel->itemRoots[i]->ActiveInScene()) shown.push_back(panel->t_ItemNums[i]->GetText());
    EXPECT_EQ(shown, std::vector<std::string>(std::min(rewards, panel->itemRoots.size()), "x7"));
    Tap("btn_Claim");
    Run(1);
    EXPECT_FALSE(UISystem::Instance().HasUI()) << rewards;
  }
}

TEST_F(UIPanel_LevelUpTest, EachRewardFliesOnceHoweverOftenItIsClaimed) {
  const auto flyingAfter = [this](int taps) {
    Show<UIPanel_LevelUp>(
        std::make_shared<UIPanelData_LevelUp>(std::vector<MergeRewardItem>{{"ToolBox_1", 1}}));
    Run(1);
    while (taps-- > 0) Tap("btn_Claim");
    // Counted right after the taps, while the rewards are still in the air. The four seconds
    // afterwards let them land, so the second measurement starts clean.
    const size_t flying = UISystem::Instance().topRootTran->ChildCount();
    Run(4);
    return flying;
  };
  EXPECT_EQ(flyingAfter(3), flyingAfter(1));
}

TEST_F(UIPanel_LevelUpTest, ComesAfterTheNextStartIfTheGameWasClosedBefore) {
  const auto isOpen = [this] {
    Run(3);
    Ref<UIPanel_LevelUp> panel;
    return UISystem::Instance().TryGetUI("UIPanel_LevelUp", panel);
  };
  const Ref<GameManager> game = GameManager::Instance();
  game->playerData->AddExperience(game->playerData->NextExpLevelNeedExp());
  game->CheckExpLevel();
  // No time passes between the level-up and this restart, so the panel can't have been shown yet.
  Restart();
  EXPECT_TRUE(isOpen());
  Restart();
  EXPECT_FALSE(isOpen()) << "The player has seen it.";
}

}  // namespace tansy
