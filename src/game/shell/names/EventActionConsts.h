#pragma once

namespace tansy {

/// Names of the most common events on the event bus. Amounts and levels are passed as int.
class EventActionConsts {
 public:
  /// Gems were spent. The argument is the amount.
  static constexpr const char* MergeEvent_SpendGems = "MergeEvent_SpendGems";
  /// Gems were added. The argument is the amount.
  static constexpr const char* MapEvent_AddGems = "MapEvent_AddGems";
  /// The player's level rose. The argument is the new level.
  static constexpr const char* MapEvent_UpdateLevel = "MapEvent_UpdateLevel";
  /// Two items were merged on the board. The argument is the template name of one of the two.
  static constexpr const char* MergeEvent_Merge = "MergeEvent_Merge";
  /// The items on a board, or their states, have changed.
  static constexpr const char* MergeEvent_MapDataChange = "MergeEvent_MapDataChange";
  /// An item was put into a cell of a board, even if it only comes from another cell. The argument is the
  /// item's `MergeItemData`, as a shared pointer.
  static constexpr const char* MergeEvent_CreateItem = "MergeEvent_CreateItem";
  /// Coins were spent. The argument is the amount.
  static constexpr const char* MapEvent_SpendCoin = "MapEvent_SpendCoin";
  /// Coins were added. The argument is the amount.
  static constexpr const char* MapEvent_AddCoin = "MapEvent_AddCoin";
  /// An item was taken from the board for a task or an order. The argument is the item's template name.
  static constexpr const char* MapEvent_TaskPrefabComplete = "MapEvent_TaskPrefabComplete";
  /// A story task was completed.
  static constexpr const char* MapEvent_TaskComplete = "MapEvent_TaskComplete";
  /// The number of story tasks that the player can complete may have changed.
  static constexpr const char* MapEvent_RefreshTaskNum = "MapEvent_RefreshTaskNum";
};

}  // namespace tansy
