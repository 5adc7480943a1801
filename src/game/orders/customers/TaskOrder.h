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

/// What a customer asks for and pays. It is open as long as the order system lists it; who
/// shows or finishes it holds the very same record.
class TaskOrder {
 public:
  /// Of the player, when the order came.
  int32_t level = 0;
  TaskOrderType orderType = TaskOrderType::TaskCoins;
  /// From 0 to 2.
  int32_t difficulty = 0;
  /// Empty only for the order that waits for the next level.
  std::vector<MergeRewardItem> needItems;
  MergeRewardItem rewardItem;
  /// Paid only while the rush lasts.
  std::vector<MergeRewardItem> timedRewardItems;
  /// The row of a table that the order comes from; empty for one that was made up.
  std::string itemTaskID;
  /// The template of the customer.
  std::string figure_npc;
  MEMBERS(TaskOrder, level, orderType, (difficulty, OmitEmpty), needItems, rewardItem,
          (timedRewardItems, OmitEmpty), (itemTaskID, OmitEmpty), figure_npc)

  /// Whether all, or some, of what it needs is there. The order's card finds out.
  bool isCompleteAll = false;
  bool isCompletePart = false;
  /// Stays with the order, so that a card that is built anew goes on where the last one was.
  TaskItemNPCState npcState = TaskItemNPCState::None;
  Ref<UI_TaskItem> taskItemGO;

  TaskOrder() = default;
  explicit TaskOrder(int32_t playerLevel) : level(playerLevel) {}

  /// What the rush adds comes first.
  std::vector<MergeRewardItem> GetTotalRewardList() const;
  /// Whether it needs something, and nothing but items that there are.
  bool CanBeFilled() const { return CanBeFilled(needItems); }
  static bool CanBeFilled(const std::vector<MergeRewardItem>& needs);
};

using TaskOrderRef = std::shared_ptr<TaskOrder>;

}  // namespace tansy
