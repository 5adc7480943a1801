/*
 * Updates the experience bar twice, the second time half a second after the first, and checks that
 * it stops at the newer value.
 */
#include "game/board/player/PlayerData.h"
#include "game/goals/experience/UI_Main_Experience.h"
#include "game/profile/topbar/TopResourceManager.h"
#include "game/shell/manager/GameManager.h"
#include "support/GameTest.h"

namespace tansy {

class UI_Main_ExperienceTest : public GameTest {};

TEST_F(UI_Main_ExperienceTest, BarEndsAtItsLatestValue) {
  PlayerData& player = *GameManager::Instance()->playerData;
  const Ref<UI_Main_Experience> bar =
      UISystem::Instance().topResourceManager->gO_Exp->Get<UI_Main_Experience>();
  player.AddExperience(1);
  bar->SetSlider(true);
  Run(0.5f);
  player.AddExperience(1);
  bar->SetSlider(false);
  Run(1);
  // Two points were added in total, so the bar must show 2 of the points needed.
  EXPECT_FLOAT_EQ(bar->img_fill->FillAmount(), 2.0f / static_cast<float>(player.NextExpLevelNeedExp()));
}

}  // namespace tansy
