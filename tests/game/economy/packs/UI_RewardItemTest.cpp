/*
 * Gives one cell two rewards in a row and checks that nothing of the first one remains.
 */
#include "engine/ui/Text.h"
#include "game/economy/packs/UI_RewardItem.h"
#include "game/shell/assets/AssetSystem.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

class UI_RewardItemTest : public GameTest {};

TEST_F(UI_RewardItemTest, CellShowsOnlyItsLatestReward) {
  const Ref<SceneObject> cell =
      AssetSystem::Instance().Instantiate("UI_RewardItem", UISystem::Instance().topRootTran);
  // The second amount is shorter, so leftover digits would show. A leftover picture would make two
  // children under tranRoot.
  for (const int count : {250, 3}) cell->Get<UI_RewardItem>()->SetReward({"coins", count});
  Frame();
  EXPECT_EQ(Object("UI_RewardItem/tranRoot")->GetNode().ChildCount(), 1u);
  EXPECT_EQ(Object("UI_RewardItem/Count")->Get<Text>()->GetText(), "3");
}

}  // namespace
}  // namespace tansy
