#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/RunState.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/shell/tables/RowsById.h"

namespace tansy {

/// An order that comes when its condition holds.
struct TaskOrderFixedDefinition {
  std::string id;
  std::vector<MergeRewardItem> needItems;
  /// "calc" pays coins that go with what is needed.
  MergeRewardItem rewardItem;
  std::string conditionsName1;
  std::string conditionsTarget1;

  static void Init();

  static inline RunState<RowsById<TaskOrderFixedDefinition>> TotalDefinitionDict;
  /// New orders may come when one of these items does.
  static inline RunState<std::vector<std::string>> addOrderByNewItemList;
};

}  // namespace tansy
