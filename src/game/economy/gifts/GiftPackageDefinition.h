#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/EnumNames.h"
#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

struct TableRow;

/// The kind of a gift pack; it decides which panel shows it.
enum class GiftPackageType : int32_t {
  None,
  NovicePackage,
  Novice2Package,
  Novice3Package,
  DressUpPackage,
  GourmetPackage,
  DreamBagPackage,
  SpecialOfferPackage,
  CommomPackage,
  SupremePackage,
  Daily,
  Dundaily,
  Dungeon1,
  Dungeon2,
  Dungeon3,
  DressUp_christmas,
  diamondShop_1,
  diamondShop_2,
  diamondShop_3,
  coinsShop_1,
  coinsShop_2,
  coinsShop_3,
  pushCandG,
};
ENUM_NAMES(GiftPackageType, None, NovicePackage, Novice2Package, Novice3Package, DressUpPackage,
           GourmetPackage, DreamBagPackage, SpecialOfferPackage, CommomPackage, SupremePackage, Daily,
           Dundaily, Dungeon1, Dungeon2, Dungeon3, DressUp_christmas, diamondShop_1, diamondShop_2,
           diamondShop_3, coinsShop_1, coinsShop_2, coinsShop_3, pushCandG)

/// A pack that is offered for a while, as the table "MergeGiftBagConfig" has it.
struct GiftPackageDefinition {
  int32_t GiftId = 0;
  GiftPackageType GiftType = GiftPackageType::None;
  std::string GiftName;
  std::string GiftViewIcon;
  std::string MainViewIcon;
  /// The level at which it is offered; 0 for none.
  int32_t UnlockLevel = 0;
  std::vector<MergeRewardItem> CoinOrGemRewardList;
  std::vector<MergeRewardItem> ItemRewardList;
  std::vector<MergeRewardItem> CoinsPushItemRewardList;
  std::string SaveID;
  /// Seconds that it is offered.
  int32_t DisappearTime = 0;
  int32_t Discount = 0;
  std::string DiscountKey;
  int32_t BuyTime = 0;
  /// The pack that comes when this one was not taken.
  int32_t ReplaceBag = 0;

  /// Coins and gems, then items: what a panel shows and what the player gets.
  std::vector<MergeRewardItem> AllRewards() const;
  /// One without an end in sight, or with none at all, would never make room for the next.
  bool CanBeOffered() const { return DisappearTime > 0; }

  static constexpr const char* configName = "MergeGiftBagConfig";
  static void Init();
  /// From the row's cells.
  void LoadBaseData(const TableRow& row);
  /// None for an unknown id.
  static std::shared_ptr<const GiftPackageDefinition> Find(int32_t id);

  static inline RunState<OrderedMap<int32_t, std::shared_ptr<const GiftPackageDefinition>>>
      GiftDefinitionsDict;
};

}  // namespace tansy
