#include "game/orders/customers/TaskOrderSystem.h"
#include "game/orders/rush/UIPanel_OrderFrenzy.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

using Osprey::Timer::TimerSystem;

class OrderFrenzyPanelTest : public GameTest {
 protected:
  static void LetItRun(int32_t seconds) {
    TaskOrderSystem::Instance().frenzyDataStruct = {TimerSystem::ServerUtcNow(), seconds, 2};
  }
};

TEST_F(OrderFrenzyPanelTest, ItCountsDownAndClosesWithTheRush) {
  LetItRun(5);
  const auto panel = Show<UIPanel_OrderFrenzy>();
  ASSERT_TRUE(panel);
  EXPECT_EQ(panel->t_Desc->GetText(), "Every order adds a box");
  EXPECT_EQ(panel->t_LeftTime->GetText(), "4s");
  Run(6);
  EXPECT_FALSE(UISystem::Instance().HasUI());

  LetItRun(60);
  Show<UIPanel_OrderFrenzy>();
  Tap("btn_Okey");
  Run(1);
  EXPECT_FALSE(UISystem::Instance().HasUI());
}

TEST_F(OrderFrenzyPanelTest, WithoutARushItGoesAtOnce) {
  UISystem::Instance().ShowUI(std::make_shared<UIPanelDataBase>("UIPanel_OrderFrenzy", UIShowLayer::TopPopup));
  Run(1);
  EXPECT_FALSE(UISystem::Instance().HasUI());
}

}  // namespace
}  // namespace tansy
