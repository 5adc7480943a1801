/*
 * Shows a cell of the bingo card and lets the player pay for it. `SetData` derives the state from
 * the saved cell and the player's items, and `RefreshItemState` turns it into visible objects. A
 * tap on a payable cell opens a confirmation, which calls back into `GetChessGameReward`. After a
 * successful exchange the check mark shows first, and the rest of the view follows a second later.
 */
#include "game/events/bingo/UI_BingoItem.h"

#include <utility>

#include "engine/ui/Image.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rules/MergeController.h"
#include "game/board/tips/ShowItemInfo.h"
#include "game/events/bingo/ChessboardManager.h"
#include "game/events/bingo/UIPanel_ConfirmToExchange.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/panels/UISystem.h"
#include "toolkit/ui_animation/UI_Manager.h"

namespace tansy {

COMPONENT(UI_BingoItem)
MEMBERS_OF(UI_BingoItem, btn_complete, tip, NoCompleteObj, CompleteObj, Icon_right, FinishedObj,
           Icon_finished, LockedObj, itemRoot)

void UI_BingoItem::OnBegin() {
  btn_complete->Clicked.Add(this, [this] {
    if (ItemState == BingoItemState::Complete)
      UISystem::Instance().ShowUI(std::make_shared<UIPanelData_ConfirmToExchange>(this));
  });
}

void UI_BingoItem::SetData(std::shared_ptr<ChessBoardData> cell, std::function<void()> refresh) {
  chessBoard = std::move(cell);
  refreshAction = std::move(refresh);
  const MergeRewardItem& need = chessBoard->needItem;
  // A filled cell stays filled, however many of the items the player still has.
  if (chessBoard->IsRewarad) {
    RefreshItemState(BingoItemState::Finished);
  } else {
    const int32_t owned = MergeLevelManager::Instance().ReturnItemNumByPrefabName(
        need.ShowRewardPrefabName(), MergeLevelManager::MapName_Main);
    // If the cell needs 2 items, owning 1 gives `NoComplete`, and owning 2 or more gives
    // `Complete`.
    RefreshItemState(owned >= need.num ? BingoItemState::Complete : BingoItemState::NoComplete);
  }
  // `std::exchange` stores the new name and returns the old one. A refresh with the same item
  // updates only the state and keeps the icon.
  if (std::exchange(strLastNeedItem, need.name) == need.name) return;
  icon_.ShowLater(need.ShowRewardPrefabName(), itemRoot, [](const Ref<SceneObject>& icon) {
    // Otherwise the icon could take taps meant for controls beneath it.
    if (const Ref<Image> image = icon->Get<Image>()) image->SetCatchesTaps(false);
    icon->GetNode().SetLocalPosition(Vec3(0));
    icon->GetNode().SetLocalScale(0.9f);
  });
  tip->RefreshPrefabName(need.name);
}

void UI_BingoItem::RefreshItemState(BingoItemState state) {
  ItemState = state;
  if (effectGo && state != BingoItemState::Finished) effectGo->Destroy();
  // A cell that has had no data yet looks the same as a locked one.
  const bool isLocked = state == BingoItemState::NONE || state == BingoItemState::Locked;
  const bool isMissing = state == BingoItemState::NoComplete, isThere = state == BingoItemState::Complete,
             isFilled = state == BingoItemState::Finished;
  LockedObj->SetActive(isLocked);
  NoCompleteObj->SetActive(isMissing);
  tip->Object().SetActive(isMissing);
  CompleteObj->SetActive(isThere);
  btn_complete->Object().SetActive(isThere);
  Icon_right->SetActive(isThere);
  FinishedObj->SetActive(isFilled);
  Icon_finished->SetActive(isFilled);
  itemRoot->Object().SetActive(!isLocked);
}

void UI_BingoItem::GetChessGameReward() {
  if (!ChessboardManager::Instance().ExchangeItem(chessBoard)) {
    // The items are no longer on the board. Refresh the panel, which still shows that the player has them.
    if (refreshAction) refreshAction();
    return;
  }
  if (const Ref<MergeController> board = *MergeController::CurrentController)
    board->RefreshMergeItemByCompleteTask();
  // Set only the field, so that the old view stays behind the check mark for now. The tap handler
  // opens the confirmation only for `Complete`, so taps during this second do nothing.
  ItemState = BingoItemState::Finished;
  if (!effectGo) effectGo = AssetSystem::Instance().Instantiate("duigou", GetNode());
  CallLater(1, [this] { SetFinishedAct(); });
  OspreyCore::UI_Manager::Instance()->InvokeRefreshEvent("", "CheckPlayAllRewardAni");
}

void UI_BingoItem::SetFinishedAct() {
  RefreshItemState(BingoItemState::Finished);
  if (refreshAction) refreshAction();
}

}  // namespace tansy
