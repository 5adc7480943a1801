#include "game/orders/cards/OrderGallery.h"

#include "game/board/items/MergeItemDefinition.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/orders/cards/SmoothTweenScrollRectExtend.h"
#include "game/orders/cards/UI_TaskItem.h"
#include "game/orders/customers/TaskOrderSystem.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/names/Consts.h"

namespace tansy {

COMPONENT(OrderGallery)

namespace {

struct Shown {
  const char* customer;
  const char* needs;
  const char* rewards;
  TaskOrderType type = TaskOrderType::TaskCoins;
  int32_t difficulty = 0;
  /// Id of the order's row in the tables. If the localized texts have an entry for it, the customer says this
  /// text. Empty for an order without a text.
  const char* row = "";
};

/// The items that the scene puts into the storage bag, so that the player has them. The player lacks all
/// other items that the orders need.
constexpr const char* Things[] = {"A_a6", "A_b4", "A_a9"};

/// The orders of the scene, one list for each of its strips of cards.
const std::vector<Shown> Strips[] = {
    {{"Figure_Man1", "A_a6,1;A_b4,1", "coins,120"},
     {"Figure_Man5", "A_a6,1;A_b6,1;A_a8,1", "coins,340", TaskOrderType::TaskCoins, 1, "still_life"},
     {"Figure_Man2", "A_b5,1;A_a7,1", "coins,85"},
     {"Figure_Man3", "A_b7,1", "Gem_2,2", TaskOrderType::Items, 2, "cold_hands_cold_feet"}},
    {{"Figure_Man6", "A_a6,1;A_b4,1;A_a9,1", "coins,1250"},
     {"Figure_Man7", "A_a9,1", "ToolBox_2,1", TaskOrderType::Items},
     {"Figure_Man8", "", "", TaskOrderType::levelUp}},
    {{"Figure_Man9", "A_b8,1;A_a4,1", "coins,50;gems,2", TaskOrderType::frenzy},
     {"Figure_Man10", "A_a9,1;A_b4,1", "coins,250;gems,5;energy,30", TaskOrderType::frenzy},
     {"Figure_Man1", "A_a5,1", "coins,45"}}};

TaskOrderRef MakeOrder(const Shown& shown) {
  const auto order = std::make_shared<TaskOrder>(6);
  order->orderType = shown.type;
  order->figure_npc = shown.customer;
  order->difficulty = shown.difficulty;
  order->itemTaskID = shown.row;
  order->needItems = MergeRewardItem::ParseList(shown.needs);
  if (shown.type == TaskOrderType::frenzy)
    order->timedRewardItems = MergeRewardItem::ParseList(shown.rewards);
  else
    order->rewardItem = MergeRewardItem::StringToItem(shown.rewards);
  return order;
}

}  // namespace

void OrderGallery::OnBegin() {
  MergeLevelManager& boards = MergeLevelManager::Instance();
  // If the scene was opened without the game's tables, the needed items don't exist, so no cards are created.
  if (!MergeItemDefinition::Find(Things[0]) ||
      !boards.ChangeMergeLevelByLevelType(MergeLevelManager::MapName_Main))
    return;
  for (const char* const thing : Things)
    boards.CurrentMapData->AddToStorePackList(MergeItemData::Create(thing, {0, 0}));
  // Starts an order rush of 8 seconds, in which every order pays an extra box. Afterwards, the cards show the
  // badges for the difficulty of the orders instead of the boxes.
  TaskOrderSystem::Instance().frenzyDataStruct = {Osprey::Timer::TimerSystem::ServerUtcNow(), 8, 2};
  auto cards = std::begin(Strips);
  for (const Ref<SmoothTweenScrollRectExtend>& strip :
       Object().AllInChildren<SmoothTweenScrollRectExtend>()) {
    if (cards == std::end(Strips)) return;
    SmoothTweenScrollRectExtend::Cards list;
    for (const Shown& shown : *cards++) {
      const Ref<UI_TaskItem> card = AssetSystem::Instance()
                                        .Instantiate(Consts::UI_TaskItem, strip->_scrollRect->Content())
                                        ->Get<UI_TaskItem>();
      const TaskOrderRef order = MakeOrder(shown);
      TaskOrderSystem::Instance().currentList.push_back(order);
      card->SetData(order, nullptr, static_cast<int32_t>(list.size()), true);
      card->RefreshUI();
      list.push_back(card->Get<SmoothTweenItem>());
    }
    strip->ResetElements(std::move(list), true);
  }
}

}  // namespace tansy
