#include "game/board/view/UIPanel_Merge.h"

#include <memory>
#include <string>

#include "engine/core/Clock.h"
#include "engine/effects/Particles.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/controls/ScrollView.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rewards/RewardBoxManager.h"
#include "game/board/rules/MergeController.h"
#include "game/orders/cards/UI_TaskItem.h"
#include "game/orders/goals/UI_NewDailyTask.h"
#include "game/shell/panels/UISystem.h"
#include "game/widgets/cells/ShowItemInfo.h"

namespace tansy {

COMPONENT(UIPanel_Merge)
DERIVED_MEMBERS_OF(UIPanel_Merge, UIMergeBase, showTip_ItemBg, showTip_Time, showTip_ItemName, showTip_State,
                   showTip_ItemDescribe, btn_ItemTips, btnLayout, SwallowParent, btn_Unlock, btn_Sell,
                   btn_Delete, btn_RevokeSell, btn_ClearCDByAD, btn_ClearCD, btn_OpenBox, btn_Door,
                   btn_DoubleEnergy, text_Des_Unlock, text_Cost_Unlock, text_Des_Sell, text_Cost_Sell,
                   text_Des_ClearCDByAD, text_ClearCDByADFree, text_Des_ClearCD, text_Cost_ClearCD,
                   text_Free_ClearCD, text_Des_OpenBox, text_Des_Door, gO_DoubleEnergy_Off,
                   gO_DoubleEnergy_On, selectBox, isTutorialFreeClearCD, taskScrollview, grid_Task, btn_spawn,
                   t_LeftSpawn, spawnItemRoot, Btn_TaskComplete, btn_Close, btn_OpenStore, btn_openShop,
                   btn_openTask, go_CloseTips, go_taskconum, text_taskconum, Btn_Novice, Btn_PushGift,
                   t_NoviceLeftTime, t_PushGift, TimeClock, t_TimeClock, effect_Store, effect_MergeAbove,
                   go_finger_move, go_finger_up, go_finger_down)

void UIPanel_Merge::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btn_Close);
  if (btn_spawn) btn_spawn->Clicked.Add(this, &UIPanel_Merge::TryMoveItemToMapByClick);
  if (btn_OpenStore) btn_OpenStore->Clicked.Add(this, &UIPanel_Merge::F_OpenStoreViewClick);
  InitInfoBar();
}

Routine UIPanel_Merge::OnShowUI() {
  if (mergeController) {
    mergeController->SetMergeSystem(this);
    mergeController->InitMapInfo();
    mergeController->SetCurrentSelectData(nullptr);
  }
  // Only the main board has bags.
  if (btn_OpenStore)
    btn_OpenStore->Object().SetActive(MergeLevelManager::Instance().CurrentLevelType() ==
                                      MergeLevelType::mainLine);
  RefreshRewardBox();
  co_await UIPanelBase::OnShowUI();
  Start(OpenReachedBoxes());
}

Routine UIPanel_Merge::OpenReachedBoxes() {
  co_await Seconds(0.2f);
  if (mergeController && *MergeController::CurrentController == mergeController)
    mergeController->RefreshOpenBoxLimitGrid();
}

Routine UIPanel_Merge::OnHideUI() {
  co_await UIPanelBase::OnHideUI();
  if (mergeController) mergeController->CleanMap();
  MergeLevelManager::Instance().CloseMapData();
}

void UIPanel_Merge::OnFrame() {
  updateTimeInterval += Clock::Dt();
  if (updateTimeInterval < 1) return;
  updateTimeInterval = 0;
  UpdateInfoBar();
}

void UIPanel_Merge::HideAllTaskItemFinishBtn() {
  for (const Ref<UI_TaskItem>& card : currentTaskList)
    if (card) card->HideFinishBtn();
}

void UIPanel_Merge::OnBtnCloseClick() {
  if (mergeController) mergeController->HideMergeUI();
}

void UIPanel_Merge::RefreshRewardBox() {
  const auto board = MergeLevelManager::Instance().CurrentMapData;
  if (!board || !t_LeftSpawn) return;
  const int32_t waiting = RewardBoxManager::Instance().GetLeftRewardNum(board->LevelName);
  t_LeftSpawn->SetText(std::to_string(waiting));
  t_LeftSpawn->GetNode().Parent()->Object().SetActive(waiting > 0);
}

void UIPanel_Merge::TryMoveItemToMapByClick() {
  const auto board = MergeLevelManager::Instance().CurrentMapData;
  std::string name;
  if (!board || !mergeController || !RewardBoxManager::Instance().TrySpawnItem(board->LevelName, name))
    return;
  // Cards belong into the album, never onto the board.
  const auto* const definition = MergeItemDefinition::TotalDefinitionsDict->Find(name);
  if (definition && (*definition)->CategoryType == MergeItemCategoryType::cardpack) return;
  const Vec3 from = btn_spawn->GetNode().Position();
  Osprey::IntVector2 cell;
  if (!mergeController->TryGetNearEmptyGrid({1, 1}, cell, from)) return;
  if (!mergeController->CreateItem_FlyToGrid(name, from, cell, 0, false, true, true)) return;
  RewardBoxManager::Instance().TryDestroyItemAndSaveData(board->LevelName, name);
  RefreshRewardBox();
}

void UIPanel_Merge::F_OpenStoreViewClick() {
  UISystem::Instance().ShowUI(std::make_shared<UIPanelDataBase>("UIPanel_Store", UIShowLayer::Popup));
}

}  // namespace tansy
