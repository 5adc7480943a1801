#include "engine/ui/Text.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rewards/RewardBoxManager.h"
#include "game/board/rules/MergeController.h"
#include "game/board/view/MergeGrid.h"
#include "game/board/view/MergeItem.h"
#include "game/board/view/UIPanel_Merge.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

class BoardScreenTest : public GameTest {};

TEST_F(BoardScreenTest, ShowsEveryItemOnItsCellAndBringsWhatWaitsInTheRewardBox) {
  MergeLevelManager& boards = MergeLevelManager::Instance();
  const auto board = boards.CurrentMapData = boards.totalMapDataDict.At(MergeLevelManager::MapName_Main);
  board->itemDataDict.Clear();
  for (const Osprey::IntVector2 cell : {Osprey::IntVector2{1, 1}, {7, 9}})
    board->ChangeItemData(cell, MergeItemData::Create("A_a1", cell), true);
  const auto boxed = board->itemDataDict.At({7, 9});
  boxed->IsInBox = true;
  boxed->OpenBoxLimit = 1;
  RewardBoxManager::Instance().rewardItemDic[board->LevelName] = {"A_a1", "A_a2"};

  const Ref<UIPanel_Merge> screen = Show<UIPanel_Merge>();
  EXPECT_EQ(screen->t_LeftSpawn->GetText(), "2");
  Tap(screen->btn_spawn->Object());
  Run(2);
  EXPECT_EQ(screen->t_LeftSpawn->GetText(), "1");
  EXPECT_FALSE(boxed->IsInBox) << "its level was reached before";
  ASSERT_EQ(board->itemDataDict.Count(), 3u);
  for (const auto& [cell, item] : board->itemDataDict) {
    ASSERT_TRUE(item->ItemGO) << cell.ToString();
    const Vec3 home = board->gridDataDict.At(cell).GridGO->GetNode().Position();
    EXPECT_LT(glm::length(item->ItemGO->GetNode().Position() - home), 0.01f) << cell.ToString();
  }

  Tap(screen->btn_Close->Object());
  Run(1);
  EXPECT_FALSE(screen->Object().ActiveInScene());
  EXPECT_EQ(screen->mergeController->mapRoot->ChildCount(), 0u);
}

}  // namespace
}  // namespace tansy
