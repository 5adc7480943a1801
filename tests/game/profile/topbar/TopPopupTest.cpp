/*
 * Tests the panel that shows the player's experience and gives the reward for a level. The three
 * stages are a new player, one with more experience than needed, and one at the last level. The
 * panel is opened again for each stage, since the player's data is changed while it is closed or
 * closing.
 */
#include <gmock/gmock.h>

#include "game/board/player/MergeLevelDefinition.h"
#include "game/board/player/PlayerData.h"
#include "game/profile/topbar/TopPopup.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/panels/TopPopupData.h"
#include "support/GameTest.h"

namespace tansy {

class TopPopupTest : public GameTest {
 protected:
  // Puts the level, the experience, the number of rewards and the effect of a full bar into one
  // text, such as "1 0/50 3 full" for a level that needs 50.
  static std::string Says(const TopPopup& panel) {
    return panel.levelText->GetText() + " " + panel.t_Exp->GetText() + " " +
           std::to_string(panel.itemTF->ChildCount()) + (panel.particle->ActiveSelf() ? " full" : "");
  }
};

TEST_F(TopPopupTest, ShowsProgressToTheNextLevelAndClosesOnceItsRewardIsTaken) {
  PlayerData& player = *GameManager::Instance()->playerData;
  // The amount belongs to level 1 and is kept, because the player's own value changes with the
  // level.
  const std::string first = std::to_string(player.NextExpLevelNeedExp());
  Ref<TopPopup> panel = Show<TopPopup>(std::make_shared<TopPopupData>(TopResourceType::Exp));
  EXPECT_EQ(Says(*panel), "1 0/" + first + " 3");
  // Without enough experience, asking for the reward must change nothing.
  panel->GetLevelReward();
  EXPECT_EQ(player.CurrentExpLevel, 1);

  // If the player has more experience than the level needs, the bar is full and shows only the needed amount.
  player.AddExperience(player.NextExpLevelNeedExp() + 1);
  Tap("btn_Okey");
  Run(1);
  panel = Show<TopPopup>(std::make_shared<TopPopupData>(TopResourceType::Exp));
  EXPECT_EQ(Says(*panel), "1 " + first + "/" + first + " 3 full");
  panel->GetLevelReward();
  EXPECT_EQ(player.CurrentExpLevel, 2);
  EXPECT_TRUE(panel->IsHiding);

  Run(1);
  UISystem::Instance().HideAllUI();
  Run(1);
  // The last entry of the dictionary is the highest level. No level follows it, so the panel shows
  // 0/0, no rewards and a full bar.
  player.CurrentExpLevel = MergeLevelDefinition::LevelDefinitionDict
                               ->EntryAt(MergeLevelDefinition::LevelDefinitionDict->Count() - 1)
                               .first;
  panel = Show<TopPopup>(std::make_shared<TopPopupData>(TopResourceType::Exp));
  EXPECT_EQ(Says(*panel), std::to_string(player.CurrentExpLevel) + " 0/0 0 full");
}

}  // namespace tansy
