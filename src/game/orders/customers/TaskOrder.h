#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/EnumNames.h"
#include "base/Members.h"
#include "base/Ref.h"
#include "game/orders/customers/TaskOrderType.h"
#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

class UI_TaskItem;

/// What the customer of an order is doing.
enum class TaskItemNPCState : int32_t { None, Enter, Idle, StartSmile, Smile, Exit };
ENUM_NAMES(TaskItemNPCState, None, Enter, Idle, StartSmile, Smile, Exit)

/// An order: what a customer needs and pays. It is open as long as `TaskOrderSystem` lists it. Everything
/// that shows or finishes the order shares this object.
class TaskOrder {
 public:
  /// The player's level when the order was created.
  int32_t level = 0;
  TaskOrderType orderType = TaskOrderType::TaskCoins;
  /// How hard the order is: 0 (the easiest), 1 or 2.
  int32_t difficulty = 0;
  /// The items that the customer needs. Only empty for the order that announces new orders for the next
  /// level.
  std::vector<MergeRewardItem> needItems;
  MergeRewardItem rewardItem;
  /// Extra rewards that are only paid during an order rush, which is a limited time once a day.
  std::vector<MergeRewardItem> timedRewardItems;
  /// The id of the table row from which the order comes; empty for an order that was made up at random.
  std::string itemTaskID;
  /// The name of the template that shows the customer.
  std::string figure_npc;
  MEMBERS(TaskOrder, level, orderType, (difficulty, OmitEmpty), needItems, rewardItem,
          (timedRewardItems, OmitEmpty), (itemTaskID, OmitEmpty), figure_npc)

  /// Whether the player has all needed items. Updated by the order's card.
  bool isCompleteAll = false;
  /// Whether the player has at least one of the needed items. Updated by the order's card.
  bool isCompletePart = false;
  /// What the customer is doing. Stored in the order, so that the customer goes on when the order gets a new
  /// card.
  TaskItemNPCState npcState = TaskItemNPCState::None;
  Ref<UI_TaskItem> taskItemGO;

  TaskOrder() = default;
  explicit TaskOrder(int32_t playerLevel) : level(playerLevel) {}

  /// Returns all rewards, beginning with the extra rewards that are only paid during an order rush.
  std::vector<MergeRewardItem> GetTotalRewardList() const;
  /// Whether the order needs something, and all needed items exist in the game's tables.
  bool CanBeFilled() const { return CanBeFilled(needItems); }
  static bool CanBeFilled(const std::vector<MergeRewardItem>& needs);
};

using TaskOrderRef = std::shared_ptr<TaskOrder>;

}  // namespace tansy
