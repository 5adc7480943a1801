#pragma once

#include <cstdint>
#include <string>

#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

struct TableRow;

/// A bag for gems with one thing for sure and two by chance.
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

/// The table of such bags, by their ids. No shop of this game sells them, and no start reads it.
class RandomBagConfig {
 public:
  static constexpr const char* configName = "RandomBag";
  static inline RunState<OrderedMap<int32_t, RandomBagItem>> randomBagDict;

  static void Init();
};

}  // namespace tansy
