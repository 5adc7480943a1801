// The part of `TaskOrderSystem` that finishes orders when the player hands them in.

#include "game/orders/customers/TaskOrderSystem.h"

#include <algorithm>

#include "engine/tween/Tween.h"
#include "engine/ui/Canvas.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rules/MergeController.h"
#include "game/orders/customers/TaskOrderFixedDefinition.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/services/AnalyticsUtil.h"
#include "sdk/foundation/assets/SystemHostEvent.h"

namespace tansy {

namespace {

/// Whether the player has everything that the order needs, on the board or in its bags. Locked items don't
/// count.
bool IsThere(const TaskOrder& order, const MergeMapData& board) {
  return !order.needItems.empty() && std::ranges::all_of(order.needItems, [&](const MergeRewardItem& need) {
    return board.CountItems(need.name) >= need.num;
  });
}

/// Animates a copy of the handed-in item to fly to its slot on the order's card. The copy shrinks to the size
/// of the items on the card.
void Fly(const std::string& name, Vec3 from, Vec3 to) {
  const Ref<SceneObject> item = AssetSystem::Instance().SpawnUI(name, UISystem::Instance().topRootTran);
  if (!item) return;
  // Let touches pass through the item.
  item->GetOrAdd<CanvasGroup>()->SetBlocksHits(false);
  item->GetNode().SetPosition(from);
  item->GetNode().SetLocalScale(1);
  Tween::Scale(item->GetNode(), 0.6f, 0.6f).Ease(Ease::InQuad);
  const Ref<GameManager> game = GameManager::Instance();
  Tween::Position(item->GetNode(), to, 0.6f).Ease(Ease::OutQuad).OnComplete(game.Get(), [name, item] {
    if (item) AssetSystem::Instance().UnspawnUI(name, item, 5);
  });
  game->CallLater(0.5f, [to] { GameManager::ShowArrival(to); });
}

}  // namespace

void TaskOrderSystem::CheckTaskOrderFinishState(Osprey::IntVector2 gridPos, TaskOrderState& orderState) {
  orderState = TaskOrderState::None;
  const auto board = MergeLevelManager::Instance().CurrentMapData;
  const auto* const item = board ? board->itemDataDict.Find(gridPos) : nullptr;
  if (!item || !(*item)->IsFree()) return;
  for (const TaskOrderRef& order : currentList) {
    const auto& needs = order->needItems;
    if (std::ranges::find(needs, (*item)->PrefabName, &MergeRewardItem::name) == needs.end()) continue;
    orderState = IsThere(*order, *board) ? TaskOrderState::Completed : TaskOrderState::PartlyComplete;
    if (orderState == TaskOrderState::Completed) return;
  }
}

std::vector<MergeRewardItem> TaskOrderSystem::PayOf(const TaskOrder& order) const {
  std::vector<MergeRewardItem> pay = {order.rewardItem};
  if (GetFrenzyOrderState() == FrenzyOrderState::InProgress) {
    if (order.orderType == TaskOrderType::frenzy) {
      pay.insert(pay.end(), order.timedRewardItems.begin(), order.timedRewardItems.end());
      AnalyticsUtil::trackActivityEnd("OrderFrenzy_1");
    } else if (frenzyDataStruct.orderType == FrenzyDataStruct::BoxOnEveryOrder) {
      for (const MergeRewardItem& box : order.timedRewardItems)
        pay.push_back(GetExtraRewardByBoxName(box.ShowRewardPrefabName()));
      AnalyticsUtil::trackActivityStep("OrderFrenzy_2", order.difficulty + 1);
    }
  }
  const Ref<MergeController> board = *MergeController::CurrentController;
  if (board && board->hasExtraRewardBuff)
    pay.push_back(GetExtraRewardByBoxName(GetFrenzyExtraRewardName(order.difficulty)));
  std::erase_if(pay, [](const MergeRewardItem& reward) { return reward.name.empty() || reward.num < 1; });
  return pay;
}

Routine TaskOrderSystem::FinishOrder(TaskOrderRef taskOrder, Vec3 startworldPos,
                                     std::vector<std::pair<std::string, Vec3>> itemPos, bool refresUI) {
  const auto board = MergeLevelManager::Instance().CurrentMapData;
  if (!HasTaskOrder(taskOrder) || (refresUI && !(board && IsThere(*taskOrder, *board)))) co_return;

  std::erase(currentList, taskOrder);
  const std::string& row = taskOrder->itemTaskID;
  if (taskOrder->orderType == TaskOrderType::LevelFixed && !TaskOrderFixedDefinition::ComesAgain(row))
    finishedFixedList.push_back(row);
  // Keep only the finished orders that are needed to avoid using a table row twice at the same level.
  // Otherwise, the list would grow forever for players at the last level.
  std::erase_if(currentLevelFinishedList, [&](const TaskOrderRef& finished) {
    return finished->level < taskOrder->level || finished->itemTaskID.empty() || finished->itemTaskID == row;
  });
  currentLevelFinishedList.push_back(taskOrder);
  SaveData();

  const std::vector<MergeRewardItem> pay = PayOf(*taskOrder);
  const auto give = [&](RewardShow show) {
    GameManager::Instance()->Give(
        {.rewards = pay, .reason = "TaskOrderFinish", .show = show, .from = startworldPos});
  };
  give(RewardShow::Nothing);
  if (refresUI && !pay.empty()) {
    const auto taken = MergeLevelManager::Instance().RemoveDateFromMap(
        board->LevelName, taskOrder->needItems, /*unspwanItem=*/true, /*onlyToolBag=*/false);
    for (const auto& [name, from] : taken) {
      const auto place = std::ranges::find(itemPos, name, &std::pair<std::string, Vec3>::first);
      if (place == itemPos.end()) continue;
      Fly(name, from, place->second);
      itemPos.erase(place);
    }
    co_await Seconds(0.8f);
    give(RewardShow::FlightAlone);
  }
  RefreshOrder();
  // Update the strip of cards now, unless the player handed in the order on its card. That card updates the
  // strip itself after the customer has left.
  if (!refresUI) ShowOrders();
  co_await Seconds(0.9f);
}

void TaskOrderSystem::TryFinishOrderOnLevelUp() {
  // Iterates over a copy, since finishing an order changes the list.
  for (const TaskOrderRef& order : std::vector<TaskOrderRef>(currentList))
    if (order->orderType == TaskOrderType::levelUp && order->level < CurrentLevel())
      Osprey::SystemHostEvent::Instance()->Start(FinishOrder(order, Vec3(0), {}, false));
}

}  // namespace tansy
