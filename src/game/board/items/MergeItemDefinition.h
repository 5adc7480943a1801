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
  /// Id of the pool from which a generator chooses at random what it gives. Empty if the table lists several
  /// entries instead; see `PondList`.
  std::string PondId;
  /// What a generator or a bag of rewards can give: names of items or ids of pools, with their counts.
  std::vector<MergeRewardItem> PondList;
  std::string PrefabName;
  /// The level of the item in the table, which is its position in its chain, from 1.
  int32_t Level = 0;
  ItemRarityType RarityType = ItemRarityType::Common;
  MergeRewardItem BookUnlockReward;
  int32_t PrefabSpecialDisplay = 0;
  MergeItemCategoryType CategoryType = MergeItemCategoryType::simple;
  MergeItemCategoryType SecondCategoryType = MergeItemCategoryType::simple;
  MergeItemWindowType WindowType = MergeItemWindowType::none;
  /// The layer in which the item is drawn on the board. Items of a higher layer cover those of a lower one.
  int32_t Hierarchy = 0;
  bool CanSelect = false;
  bool CanMove = false;
  bool CanMerge = false;
  bool NeedEnergy = false;
  int32_t PriceCoins = 0;
  int32_t PriceGems = 0;
  /// The number of coins that the player gets for selling the item. If it is 0, the item can only be deleted;
  /// if it is nullopt, the item can neither be sold nor deleted.
  std::optional<int32_t> SellValue;
  /// Price in gems to free the item from a bubble.
  int32_t BubbleUnlockCost = 0;
  /// Price in gems to unlock a locked item on the board.
  int32_t UnLockCost = 0;
  /// Name of the item into which two items of this kind merge; empty for the last item of a chain.
  std::string MergeOutputPrefab;
  /// The chance, in percent, that merging two items of this kind also creates a bubble with another copy of
  /// the result.
  float BubbleEqul = 0;
  /// Lifetime, in seconds, of a bubble that is created by merging two items of this kind. All items of a
  /// chain need the same value, since the clock on a bubble uses the value of the item inside.
  int32_t DieTime = 0;
  /// The reward that appears if a bubble with this item bursts before the player has paid for it.
  std::string BubbleDieOutputPrefab;
  /// Seconds that the item, such as a chest, takes to open after the player has started to open it. 0 if it
  /// is open from the start.
  int32_t BoxOpenTime = 0;
  /// Extra items that appear when two items of this kind merge, in addition to the result of the merge.
  std::vector<MergeRewardItem> fixedSpawnList;
  /// Price in gems to skip the item's whole cooldown. While the cooldown runs, the price falls in proportion
  /// to the time that is left.
  int32_t FinishChargeCost = 0;
  int32_t Rareness = 0;
  /// Number of items in one charge, which is a supply of items in a generator. Each tap on the generator
  /// takes one item from the charge.
  int32_t CanSpawnCountByOneCharge = 0;
  /// The most charges (supplies of items) for taps that a generator can store.
  int32_t TotalChargeCount = 0;
  /// Seconds that a generator takes to restore one charge (a supply of items) for taps.
  int32_t ChargeLoopCDSecond = 0;
  /// Number of items in one charge that a generator gives on its own, without taps. A charge is a supply of
  /// items.
  int32_t CanSpawnCountByOneCharge_Auto = 0;
  /// The most charges (supplies of items) that a generator can store for items that it gives without taps.
  int32_t TotalChargeCount_Auto = 0;
  /// Seconds that a generator takes to restore one charge (a supply of items) for items that it gives
  /// without taps.
  int32_t ChargeLoopCDSecond_Auto = 0;
  std::string autoSpawnPrefab;
  bool NeedShowChargeIcon = false;
  bool NeedShowParticle = false;
  bool NeedShowSpawnEffect = false;
  /// What appears in place of this item when it is used up: the name of an item, or the id of a loot table
  /// from which an item is chosen. Empty if nothing appears.
  std::string DieCreatePrefab;
  /// Ids of the pools from which the game chooses at random what this item wants to eat. Empty if it doesn't
  /// eat, and for the category `swallowT`, whose food is in the table "SpecialEatenPropsPond".
  std::vector<std::string> swallowPondIdList;
  /// For each pool in `swallowPondIdList`, the number of items that this item wants to eat from it.
  std::vector<int32_t> swallowCountList;
  bool NeedShowSwallowIcon = false;
  int32_t EatenCount = 0;
  /// Names of the generators from which the item comes.
  std::vector<std::string> originList;
  std::vector<std::string> secondList;
  /// The reward that the player gets for tapping the item, if its category is `consumable`.
  MergeRewardItem Strength;
  std::string OnTapCustomScript;
  /// Names of the groups to which the item belongs. The group "Con" allows `VariableConfig` to change the
  /// numbers of the item for some players. The group "Object" allows rewards such as "ObjectRange_3_8", which
  /// choose an item at random, to choose this one.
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
  /// Never set, so always empty. `GemsAmount_Min` and `GemsAmount_Max` contain the amount.
  std::string GemsAmount;
  /// The fewest gems that a tap on a chest gives.
  int32_t GemsAmount_Min = 0;
  /// The most gems that a tap on a chest gives.
  int32_t GemsAmount_Max = 0;
  /// Never set, so always empty. `EnergyAmount_Min` and `EnergyAmount_Max` contain the amount.
  std::string EnergyAmount;
  /// The least energy that a tap on a chest gives.
  int32_t EnergyAmount_Min = 0;
  /// The most energy that a tap on a chest gives.
  int32_t EnergyAmount_Max = 0;
  /// Whether the tools "Joker" and "Splitter" can be used on the item. The joker merges with any item; the
  /// splitter turns an item into two lower ones.
  bool CanUseTool = false;
  /// The item's lifetime in seconds; 0 means that it stays forever.
  int32_t dieEndTime = 0;
  /// The item's position in its chain, from 1; -1 if the item has no chain. If `Level` is not a possible
  /// position, this is 0 or `MergeItemChain::k_MAX_CHAIN_PLANNED_FOR + 1`, and no chain contains the item.
  int32_t ChainPosition = -1;
  std::vector<int32_t> ShopRandomBagID;
  std::vector<int32_t> PushGemsBagID;
  std::vector<int32_t> PushCoinsBagID;
  std::string KeyGiftName;
  /// The section of the collection book that shows the item; empty if the book doesn't show it.
  std::string BookType;
  std::string GiftPic;
  /// How hard the item is to make. Orders and rewards choose items by this score.
  int32_t taskScoreBase = 0;
  /// The first player level at which orders may ask for the item.
  int32_t taskLevelStart = 0;
  /// The last player level at which orders may ask for the item.
  int32_t taskLevelEnd = 0;

  /// Returns the localization key of the item's name, not the translated name.
  const std::string& ItemName() const { return locKey_Name; }
  Wording ItemDescription() const;
  const std::string& ChainID() const { return locKey_Chain; }
  const std::string& ChainName() const { return locKey_Chain; }
  bool HasChain() const { return !locKey_Chain.empty(); }
  /// Returns the chain to which the item belongs; nullptr if there is none.
  std::shared_ptr<const MergeItemChain> ChainObj() const;
  bool IsMaxLevel() const { return MergeOutputPrefab.empty(); }
  bool CanUseDoubleEnergy() const { return CategoryType == MergeItemCategoryType::container; }
  bool NeedJoinCollection() const { return !BookType.empty(); }
  bool IsSpawnPrefabWithDie() const { return !DieCreatePrefab.empty(); }
  MergeItemDiscoveryState m_discoveryState() const;
  bool HasKind(const std::string& kind) const;
  /// Finds the nearest lower item in the item's chain, skipping gaps. Returns false if there is no lower
  /// item.
  bool TryGetLowerLevelItemInChain(DefinitionRef& definition) const;

  void LoadBaseData(const TableRow& row);
  /// Reads all items from the table "MergeObjectConfig" and puts them into their chains.
  static void LoadDefinition();

  /// All items by template name.
  static inline RunState<RowsById<MergeItemDefinition>> TotalDefinitionsDict;
  /// Returns the item with this template name; nullptr if there is none.
  static DefinitionRef Find(const std::string& templateName) {
    return TotalDefinitionsDict->Get(templateName);
  }
  /// Returns the tools that have a slot in the tool bag, whether or not the player owns them.
  static std::vector<DefinitionRef> GetCanShowListInToolBag();
  static inline RunState<OrderedMap<std::string, std::vector<DefinitionRef>>> Definitions_BySameKind;
  /// Names of item groups (see `SameKind`), in the order in which the player reaches these groups during the
  /// game. The group " B" begins with a space, because it does so in the table, too.
  static const std::vector<std::string> SameKindInOrder;
};

}  // namespace tansy
