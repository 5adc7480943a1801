#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "engine/text/Wording.h"
#include "game/board/items/MergeItemTypes.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/shell/tables/RowsById.h"

namespace tansy {

class MergeItemChain;
struct TableRow;

/// A kind of item, read from a row of the table "MergeObjectConfig". Items, rewards and orders refer to it by
/// its template name. Loaded at the start and never changed.
class MergeItemDefinition {
 public:
  using DefinitionRef = std::shared_ptr<const MergeItemDefinition>;

  int32_t ItemId = 0;
  /// Id of the pool from which a random output is chosen; empty if the table lists several entries instead.
  std::string PondId;
  /// What a generator or bag can give: items or ids of pools, with their counts.
  std::vector<MergeRewardItem> PondList;
  std::string PrefabName;
  /// The level in the table: the item's position in its chain, from 1.
  int32_t Level = 0;
  ItemRarityType RarityType = ItemRarityType::Common;
  MergeRewardItem BookUnlockReward;
  int32_t PrefabSpecialDisplay = 0;
  MergeItemCategoryType CategoryType = MergeItemCategoryType::simple;
  MergeItemCategoryType SecondCategoryType = MergeItemCategoryType::simple;
  MergeItemWindowType WindowType = MergeItemWindowType::none;
  /// Items of a higher layer are drawn over those of a lower one.
  int32_t Hierarchy = 0;
  bool CanSelect = false;
  bool CanMove = false;
  bool CanMerge = false;
  bool NeedEnergy = false;
  int32_t PriceCoins = 0;
  int32_t PriceGems = 0;
  /// Coins for which the item can be sold. Without a value, it can be neither sold nor deleted; with a value
  /// of 0, it can only be deleted.
  std::optional<int32_t> SellValue;
  /// Price in gems to free the item from a bubble.
  int32_t BubbleUnlockCost = 0;
  /// Price in gems to unlock a locked item on the board.
  int32_t UnLockCost = 0;
  /// The item that two of these merge into; empty for the last of a chain.
  std::string MergeOutputPrefab;
  /// The chance, in percent, that a merge also creates a bubble.
  float BubbleEqul = 0;
  /// Seconds until a bubble that contains the item bursts.
  int32_t DieTime = 0;
  /// The reward that the bubble leaves behind when it bursts.
  std::string BubbleDieOutputPrefab;
  /// Seconds that the item takes to open after the player has started it.
  int32_t BoxOpenTime = 0;
  /// Items that fly out when two of these merge, besides the result.
  std::vector<MergeRewardItem> fixedSpawnList;
  /// Price in gems to skip a whole cooldown. The price falls as the cooldown passes.
  int32_t FinishChargeCost = 0;
  int32_t Rareness = 0;
  /// Number of outputs in each charge that taps use.
  int32_t CanSpawnCountByOneCharge = 0;
  /// The most charges for taps that a generator can store.
  int32_t TotalChargeCount = 0;
  /// Seconds until a charge for taps is restored.
  int32_t ChargeLoopCDSecond = 0;
  /// Number of outputs in each charge that is used without taps.
  int32_t CanSpawnCountByOneCharge_Auto = 0;
  /// The most charges for outputs without taps that a generator can store.
  int32_t TotalChargeCount_Auto = 0;
  /// Seconds until a charge for outputs without taps is restored.
  int32_t ChargeLoopCDSecond_Auto = 0;
  std::string autoSpawnPrefab;
  bool NeedShowChargeIcon = false;
  bool NeedShowParticle = false;
  bool NeedShowSpawnEffect = false;
  /// The item that replaces this one when it is used up; empty for none.
  std::string DieCreatePrefab;
  /// Ids of the pools from which the dishes that the item eats are chosen at random.
  std::vector<std::string> swallowPondIdList;
  /// How many dishes the item eats from each pool in `swallowPondIdList`, in the same order.
  std::vector<int32_t> swallowCountList;
  bool NeedShowSwallowIcon = false;
  int32_t EatenCount = 0;
  /// The generators from which the item comes.
  std::vector<std::string> originList;
  std::vector<std::string> secondList;
  /// The reward for tapping a consumable.
  MergeRewardItem Strength;
  std::string OnTapCustomScript;
  /// Groups to which the item belongs. "Con" allows `VariableConfig` to change the item's numbers. "Object"
  /// allows rewards such as "ObjectRange_3_8" to choose the item.
  std::vector<std::string> SameKind;
  std::string locKey_Name;
  std::string locKey_Description;
  std::string locKey_Chain;
  std::string locKey_Output;
  int32_t SpeedUpSenconds = 0;
  int32_t ModelSwitchSpawnCount1 = 0;
  int32_t ModelSwitchSpawnCount2 = 0;
  std::string ModelSwitchPondID1;
  std::string ModelSwitchPondID2;
  int32_t ModelSwitchCDTime = 0;
  int32_t BatterPassExp = 0;
  /// Always empty.
  std::string GemsAmount;
  /// The fewest gems that a tap on a chest gives.
  int32_t GemsAmount_Min = 0;
  /// The most gems that a tap on a chest gives.
  int32_t GemsAmount_Max = 0;
  /// Always empty.
  std::string EnergyAmount;
  /// The least energy that a tap on a chest gives.
  int32_t EnergyAmount_Min = 0;
  /// The most energy that a tap on a chest gives.
  int32_t EnergyAmount_Max = 0;
  /// Whether the joker and the splitter can be used on the item.
  bool CanUseTool = false;
  /// The item's lifetime in seconds; 0 means that it stays forever.
  int32_t dieEndTime = 0;
  /// `Level`, limited to the positions that a chain can have; -1 if the item has no chain.
  int32_t ChainPosition = -1;
  std::vector<int32_t> ShopRandomBagID;
  std::vector<int32_t> PushGemsBagID;
  std::vector<int32_t> PushCoinsBagID;
  std::string KeyGiftName;
  /// The item's group in the collection book; empty if the book doesn't show it.
  std::string BookType;
  std::string GiftPic;
  /// How hard the item is to make. Orders and rewards choose items by this score.
  int32_t taskScoreBase = 0;
  /// The first player level at which orders may ask for the item.
  int32_t taskLevelStart = 0;
  /// The last player level at which orders may ask for the item.
  int32_t taskLevelEnd = 0;

  /// Returns the localization key of the name, not the translated name.
  const std::string& ItemName() const { return locKey_Name; }
  Wording ItemDescription() const;
  const std::string& ChainID() const { return locKey_Chain; }
  const std::string& ChainName() const { return locKey_Chain; }
  bool HasChain() const { return !locKey_Chain.empty(); }
  /// Returns nullptr if the item has no chain.
  std::shared_ptr<const MergeItemChain> ChainObj() const;
  bool IsMaxLevel() const { return MergeOutputPrefab.empty(); }
  bool CanUseDoubleEnergy() const { return CategoryType == MergeItemCategoryType::container; }
  bool NeedJoinCollection() const { return !BookType.empty(); }
  bool IsSpawnPrefabWithDie() const { return !DieCreatePrefab.empty(); }
  MergeItemDiscoveryState m_discoveryState() const;
  bool HasKind(const std::string& kind) const;
  /// Finds the next lower item in the chain, skipping gaps. Returns false for the lowest one.
  bool TryGetLowerLevelItemInChain(DefinitionRef& definition) const;

  void LoadBaseData(const TableRow& row);
  /// Reads the table "MergeObjectConfig" and builds the chains.
  static void LoadDefinition();

  /// All items by template name.
  static inline RunState<RowsById<MergeItemDefinition>> TotalDefinitionsDict;
  /// Returns nullptr if no item has this name.
  static DefinitionRef Find(const std::string& templateName) {
    return TotalDefinitionsDict->Get(templateName);
  }
  /// Returns the tools that have a slot in the tool bag, whether or not the player owns them.
  static std::vector<DefinitionRef> GetCanShowListInToolBag();
  static inline RunState<OrderedMap<std::string, std::vector<DefinitionRef>>> Definitions_BySameKind;
  /// Groups of items (`SameKind`), in the order in which the player reaches them.
  static const std::vector<std::string> SameKindInOrder;
};

}  // namespace tansy
