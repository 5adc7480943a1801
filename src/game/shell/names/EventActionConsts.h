#pragma once

namespace tansy {

/// Names of the most common events on the event bus. Amounts are passed as int.
class EventActionConsts {
 public:
  /// Gems were spent. The argument is the amount.
  static constexpr const char* MergeEvent_SpendGems = "MergeEvent_SpendGems";
  /// Gems were added. The argument is the amount.
  static constexpr const char* MapEvent_AddGems = "MapEvent_AddGems";
  /// The player level rose.
  static constexpr const char* MapEvent_UpdateLevel = "MapEvent_UpdateLevel";
  /// Two board items were merged.
  static constexpr const char* MergeEvent_Merge = "MergeEvent_Merge";
  /// The items on a board, or their states, have changed.
  static constexpr const char* MergeEvent_MapDataChange = "MergeEvent_MapDataChange";
  /// An item was created on the board.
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
