#pragma once

#include <algorithm>
#include <cstdint>
#include <string>
#include <vector>

#include "game/shell/rewards/MergeRewardItem.h"
#include "game/shell/wallet/Currencies.h"

namespace tansy {

/// A pack in the shop that costs coins, gems or a video, or is free. It also stores how often it was bought
/// since the shelf was last restocked.
struct ShopPackData {
  std::string saveID;
  std::vector<MergeRewardItem> rewardItem;
  /// Maximum number of purchases until the shelf is restocked; 0 for no limit.
  int32_t countLimit = 0;
  int32_t cost = 0;
  CurrencyID currencyID = CurrencyID::NONE;
  std::string OriginalPrice;
  /// End of the offer in Unix seconds; 0 for no end.
  int64_t refreshTime = 0;
  std::string sameKind;
  int32_t todayBuyCount = 0;

  int32_t LeftToday() const { return countLimit - std::clamp(todayBuyCount, 0, std::max(countLimit, 0)); }
  bool IsSoldOut() const { return countLimit > 0 && LeftToday() <= 0; }
  /// Returns whether the pack costs no coins or gems. A video counts as free.
  bool IsFree() const { return currencyID == CurrencyID::Free || currencyID == CurrencyID::AD; }

  MEMBERS(ShopPackData, saveID, rewardItem, countLimit, cost, currencyID, OriginalPrice, refreshTime,
          sameKind, todayBuyCount)
};

}  // namespace tansy
