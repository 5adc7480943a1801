// The part of `UIPanel_Merge` that controls the reward box. The box contains the player's items that aren't
// on the board yet; the oldest item comes out first.

#include "game/board/view/UIPanel_Merge.h"

#include <algorithm>
#include <memory>
#include <string>

#include "engine/ui/controls/ScrollView.h"
#include "game/board/AroundBoard.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rewards/RewardBoxManager.h"
#include "game/board/rules/MergeController.h"
#include "game/lessons/UI_TutorManager.h"
#include "game/orders/cards/UI_TaskItem.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/audio/AudioManager.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"
#include "game/widgets/cells/ShowTag.h"
#include "sdk/foundation/core/SaveUtils.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;

void UIPanel_Merge::RefreshRewardBox() {
  const auto board = MergeLevelManager::Instance().CurrentMapData;
  if (*UI_TaskItem::InFinishingTaskTween || !board) return;
  RewardBoxManager& box = RewardBoxManager::Instance();
  std::string first;
  box.TrySpawnItem(board->LevelName, first);
  if (lastLevelType != board->LevelType || RewardBoxName != first || !saveRewardBoxItem)
    ShowFirstReward(first);
  lastLevelType = board->LevelType;

  const int32_t waiting = box.GetLeftRewardNum(board->LevelName);
  if (t_LeftSpawn) ShowTag(t_LeftSpawn, waiting > 0 ? std::to_string(waiting) : "");

  teachesBox_ = waiting > 0 && SaveUtils::GetBool(Consts::SaveKey_Tutorial_FirstEnterMergePage) &&
                !UI_TutorManager::HasHad("FirstTakeOutItem");
  Ref<UIPanelBase> shop;
  if (teachesBox_ && !UI_TutorManager::IsTutoring() &&
      UISystem::Instance().TryGetUI(Consts::UI_InternalShop, shop))
    UISystem::Instance().HideUI(shop);
}

void UIPanel_Merge::TeachRewardBox() {
  if (!teachesBox_ || !CanTeach()) return;
  teachesBox_ = false;
  ScrollToRewardBox();
  UI_TutorManager::RunOnce("FirstTakeOutItem");
}

Vec3 UIPanel_Merge::RewardBoxPlace() const {
  Vec3 place = btn_spawn->GetNode().Position();
  if (taskScrollview) place.x = std::max(place.x, taskScrollview->GetRect()->WorldCorners()[0].x);
  return place;
}

void UIPanel_Merge::ScrollToRewardBox() {
  if (taskScrollview) taskScrollview->SetNormalizedPosition(Axis::Horizontal, 0);
}

void UIPanel_Merge::ShowFirstReward(const std::string& name) {
  AssetSystem& assets = AssetSystem::Instance();
  assets.DestorySceneObject(RewardBoxName, saveRewardBoxItem);
  RewardBoxName = name;
  saveRewardBoxItem = nullptr;
  if (!spawnItemRoot) return;
  if (!name.empty()) saveRewardBoxItem = assets.Instantiate(name, spawnItemRoot);
  if (saveRewardBoxItem) saveRewardBoxItem->GetNode().SetLocalPosition(Vec3(0));
}

void UIPanel_Merge::TryMoveItemToMapByClick() {
  const auto board = MergeLevelManager::Instance().CurrentMapData;
  std::string name;
  if (!board || !mergeController || !RewardBoxManager::Instance().TrySpawnItem(board->LevelName, name))
    return;
  const auto definition = MergeItemDefinition::Find(name);
  if (definition && definition->CategoryType == MergeItemCategoryType::cardpack)
    return MoveCardIntoAlbum(board->LevelName, name);
  const Vec3 from = btn_spawn->GetNode().Position();
  if (definition && (definition->CategoryType == MergeItemCategoryType::dressUp ||
                     definition->CategoryType == MergeItemCategoryType::bag)) {
    // Decorations for the town and bags of rewards don't belong on the board, but an older version of the
    // game may have put them into the reward box. Gives them to the player directly.
    RemoveFromRewardBox(board->LevelName, name);
    return GameManager::Instance()->Give({.rewards = {{name, 1, ""}}, .show = RewardShow::Popup});
  }
  Osprey::IntVector2 cell;
  if (!mergeController->TryGetNearEmptyGrid({1, 1}, cell, from)) return;
  isClickRewardBox = true;
  if (mergeController->CreateItem_FlyToGrid(name, from, cell, /*inbubbleSecond=*/0, /*isLocked=*/false,
                                            /*selected=*/true, /*deafaultJump=*/true)) {
    AudioManager::PlayEffect(&AudioClipSO::Produce);
    return RemoveFromRewardBox(board->LevelName, name);
  }
  isClickRewardBox = false;
}

void UIPanel_Merge::MoveCardIntoAlbum(const std::string& levelName, const std::string& name) {
  // The card collection may call `taken` after the board has closed. So `taken` keeps the name of the board.
  const auto taken = [self = Ref<UIPanel_Merge>(this), levelName, name] {
    if (self) self->RemoveFromRewardBox(levelName, name);
  };
  if (Around->takeIntoAlbum(name, taken)) return;
  // The card collection can't take the item now. Moves the item to the end of the reward box, so that it
  // doesn't block the other items.
  RewardBoxManager& box = RewardBoxManager::Instance();
  if (box.TryDestroyItemAndSaveData(levelName, name)) box.AddRewardItem(levelName, {name, 1, ""}, true);
}

void UIPanel_Merge::RemoveFromRewardBox(const std::string& levelName, const std::string& name) {
  RewardBoxManager::Instance().TryDestroyItemAndSaveData(levelName, name);
  RefreshRewardBox();
  // When the box is empty, the next card moves to its place, where the player may still be tapping. The
  // story's card leaves the board, so it ignores taps for longer than the others.
  if (RewardBoxManager::Instance().GetLeftRewardNum(levelName) == 0) {
    UISystem::Instance().IgnoreTapsBriefly();
    storyRest_.Begin();
  }
  isClickRewardBox = false;
  RefreshTaskTween();
  StopTutorTip();
}

}  // namespace tansy
