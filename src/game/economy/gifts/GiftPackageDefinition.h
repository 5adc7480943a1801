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

/// A gift pack that is offered for a limited time. It is a row of the table "MergeGiftBagConfig".
struct GiftPackageDefinition {
  int32_t GiftId = 0;
  GiftPackageType GiftType = GiftPackageType::None;
  std::string GiftName;
  std::string GiftViewIcon;
  std::string MainViewIcon;
  /// The player level at which the pack is offered; 0 if the pack doesn't depend on a level.
  int32_t UnlockLevel = 0;
  std::vector<MergeRewardItem> CoinOrGemRewardList;
  std::vector<MergeRewardItem> ItemRewardList;
  /// The rewards of the table's first three reward columns. Unused by this game.
  std::vector<MergeRewardItem> CoinsPushItemRewardList;
  std::string SaveID;
  /// Seconds for which the pack is offered.
  int32_t DisappearTime = 0;
  /// Discount in percent.
  int32_t Discount = 0;
  std::string DiscountKey;
  int32_t BuyTime = 0;
  /// Id of the pack that is offered next if the player doesn't take this one; 0 for none.
  int32_t ReplaceBag = 0;

  /// Returns all rewards, with coins and gems before items.
  std::vector<MergeRewardItem> AllRewards() const;
  /// Returns whether the table contains a duration for the pack. Without one, the offer would end as soon as
  /// it starts.
  bool CanBeOffered() const { return DisappearTime > 0; }

  static constexpr const char* configName = "MergeGiftBagConfig";
  static void Init();
  /// Reads the definition from a row of the table.
  void LoadBaseData(const TableRow& row);
  /// Returns the pack with this id; nullptr if there is none.
  static std::shared_ptr<const GiftPackageDefinition> Find(int32_t id);

  static inline RunState<OrderedMap<int32_t, std::shared_ptr<const GiftPackageDefinition>>>
      GiftDefinitionsDict;
};

}  // namespace tansy
