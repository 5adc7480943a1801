#pragma once

#include <cstdint>
#include <string>

#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

struct TableRow;

/// A bag that costs gems. It contains one fixed reward and two random rewards. Unused by this game.
struct RandomBagItem {
  int32_t Id = 0;
  std::string DiscountKey;
  int32_t Rareness = 0;
  int32_t RandomReward1 = 0, RandomReward2 = 0;
  MergeRewardItem FixedReward;
  int32_t SellDiamond = 0;
  int32_t refreshTime = 0;

  void LoadBaseData(const TableRow& row);
};

/// Reads the table "RandomBag" and stores its rows by id. Unused by this game.
class RandomBagConfig {
 public:
  static constexpr const char* configName = "RandomBag";
  static inline RunState<OrderedMap<int32_t, RandomBagItem>> randomBagDict;

  static void Init();
};

}  // namespace tansy
