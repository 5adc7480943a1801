/*
 * Checks the panel that announces an order rush: its countdown, how it closes, and when the town
 * opens it. The tests write a rush straight into the order system and let game time run, because
 * the panel depends on that shared state.
 */
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/orders/customers/TaskOrderSystem.h"
#include "game/orders/rush/UIPanel_OrderFrenzy.h"
#include "game/shell/manager/GameManager.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

using Osprey::Timer::TimerSystem;

class OrderFrenzyPanelTest : public GameTest {
 protected:
  // Starts a rush of kind 2 at the present server time, without going through the order system's
  // own start.
  static void LetItRun(int32_t seconds) {
    TaskOrderSystem::Instance().frenzyDataStruct = {TimerSystem::ServerUtcNow(), seconds, 2};
  }
};

TEST_F(OrderFrenzyPanelTest, PanelCountsDownAndClosesWithTheRush) {
  LetItRun(5);
  const auto panel = Show<UIPanel_OrderFrenzy>();
  ASSERT_TRUE(panel);
  EXPECT_EQ(panel->t_Desc->GetText(), "Every order brings a surprise");
  // Part of the first second is over when the text is read, so 4 whole seconds remain of 5.
  EXPECT_EQ(panel->t_LeftTime->GetText(), "4s");
  Run(6);
  EXPECT_FALSE(UISystem::Instance().HasUI());

  // This rush is far from its end, so only the button can have closed the panel.
  LetItRun(60);
  Show<UIPanel_OrderFrenzy>();
  Tap("btn_Okey");
  Run(1);
  EXPECT_FALSE(UISystem::Instance().HasUI());
}

TEST_F(OrderFrenzyPanelTest, PanelClosesAtOnceWithoutARush) {
  UISystem::Instance().ShowUI("UIPanel_OrderFrenzy", UIShowLayer::TopPopup);
  Run(1);
  EXPECT_FALSE(UISystem::Instance().HasUI());
}

TEST_F(OrderFrenzyPanelTest, TownAnnouncesTheRushAfterTheFirstLessons) {
  LetItRun(60);
  TaskOrderSystem::Instance().NeedShowPanel = true;
  const Ref<UIPanel_LevelSelect> town = GameManager::Instance()->uIPanel_LevelSelect;
  town->CheckAutoShowPackToday();
  // The flag must survive the refused attempt, or the announcement would be lost instead of
  // postponed until the lesson is done.
  EXPECT_TRUE(TaskOrderSystem::Instance().NeedShowPanel);
  Osprey::SaveData::SaveUtils::SetBool("Tutorial_FirstCompeleteMapTask2", true);
  town->CheckAutoShowPackToday();
  EXPECT_FALSE(TaskOrderSystem::Instance().NeedShowPanel);
  Run(1);
  Ref<UIPanel_OrderFrenzy> panel;
  EXPECT_TRUE(UISystem::Instance().TryGetUI("UIPanel_OrderFrenzy", panel));
}

}  // namespace
}  // namespace tansy
