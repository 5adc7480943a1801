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

/// One kind of item, as the table "MergeObjectConfig" has it. Items, rewards and orders name
/// it by its template. Read once at the start and never changed.
class MergeItemDefinition {
 public:
  using DefinitionRef = std::shared_ptr<const MergeItemDefinition>;

  int32_t ItemId = 0;
  /// The one pool that the item draws from, when it has just one.
  std::string PondId;
  /// What a generator or bag gives.
  std::vector<MergeRewardItem> PondList;
  std::string PrefabName;
  /// From 1, its place in the chain.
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
  /// In coins. An item without one can be neither sold nor deleted.
  std::optional<int32_t> SellValue;
  /// In gems, to free it from a bubble and to unlock it on the board.
  int32_t BubbleUnlockCost = 0;
  int32_t UnLockCost = 0;
  /// What two of them become; empty for the last of a chain.
  std::string MergeOutputPrefab;
  /// The chance, in percent, that a merge also brings a bubble.
  float BubbleEqul = 0;
  /// Seconds until that bubble breaks, and what it leaves behind.
  int32_t DieTime = 0;
  std::string BubbleDieOutputPrefab;
  /// Seconds that the item takes to open once it was started.
  int32_t BoxOpenTime = 0;
  /// These fly out when two of them merge.
  std::vector<MergeRewardItem> fixedSpawnList;
  /// In gems, for a whole recharge.
  int32_t FinishChargeCost = 0;
  int32_t Rareness = 0;
  /// Charges of generators: how often one gives something, how many are stored and how many
  /// seconds one takes to come back. By taps, then by itself.
  int32_t CanSpawnCountByOneCharge = 0;
  int32_t TotalChargeCount = 0;
  int32_t ChargeLoopCDSecond = 0;
  int32_t CanSpawnCountByOneCharge_Auto = 0;
  int32_t TotalChargeCount_Auto = 0;
  int32_t ChargeLoopCDSecond_Auto = 0;
  std::string autoSpawnPrefab;
  bool NeedShowChargeIcon = false;
  bool NeedShowParticle = false;
  bool NeedShowSpawnEffect = false;
  /// What stands in its place when it is used up.
  std::string DieCreatePrefab;
  /// The pools that name what it eats, and how many of each.
  std::vector<std::string> swallowPondIdList;
  std::vector<int32_t> swallowCountList;
  bool NeedShowSwallowIcon = false;
  int32_t EatenCount = 0;
  /// The items that bring it forth.
  std::vector<std::string> originList;
  std::vector<std::string> secondList;
  /// What a tap on a consumable grants.
  MergeRewardItem Strength;
  std::string OnTapCustomScript;
  /// Its families, and "Con" when the player's segment may change its numbers, "Object" when
  /// ranges of rewards may come to it.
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
  /// What one tap on a chest gives, from the least to the most. The texts are always empty.
  std::string GemsAmount;
  int32_t GemsAmount_Min = 0;
  int32_t GemsAmount_Max = 0;
  std::string EnergyAmount;
  int32_t EnergyAmount_Min = 0;
  int32_t EnergyAmount_Max = 0;
  /// The joker and the splitter may be used on it.
  bool CanUseTool = false;
  /// Seconds that it lives; 0 for ever.
  int32_t dieEndTime = 0;
  /// From 1; -1 outside any chain.
  int32_t ChainPosition = -1;
  std::vector<int32_t> ShopRandomBagID;
  std::vector<int32_t> PushGemsBagID;
  std::vector<int32_t> PushCoinsBagID;
  std::string KeyGiftName;
  /// Its group in the collection book; empty for items that don't stand there.
  std::string BookType;
  std::string GiftPic;
  /// How hard it is to make, and at which levels orders may ask for it.
  int32_t taskScoreBase = 0;
  int32_t taskLevelStart = 0;
  int32_t taskLevelEnd = 0;

  /// The term of the name, not the name itself.
  const std::string& ItemName() const { return locKey_Name; }
  Wording ItemDescription() const;
  const std::string& ChainID() const { return locKey_Chain; }
  const std::string& ChainName() const { return locKey_Chain; }
  bool HasChain() const { return !locKey_Chain.empty(); }
  /// None outside any chain.
  std::shared_ptr<const MergeItemChain> ChainObj() const;
  bool IsMaxLevel() const { return MergeOutputPrefab.empty(); }
  bool CanUseDoubleEnergy() const { return CategoryType == MergeItemCategoryType::container; }
  bool NeedJoinCollection() const { return !BookType.empty(); }
  bool IsSpawnPrefabWithDie() const { return !DieCreatePrefab.empty(); }
  MergeItemDiscoveryState m_discoveryState() const;
  bool HasKind(const std::string& kind) const;
  /// The nearest one below it in the chain, over gaps. False for the first.
  bool TryGetLowerLevelItemInChain(DefinitionRef& definition) const;

  void LoadBaseData(const TableRow& row);
  /// Reads the table "MergeObjectConfig" and links the chains.
  static void LoadDefinition();

  /// By template name.
  static inline RunState<RowsById<MergeItemDefinition>> TotalDefinitionsDict;
  /// None for a name that is no item.
  static DefinitionRef Find(const std::string& templateName) {
    return TotalDefinitionsDict->Get(templateName);
  }
  /// The tools that the tool bag has a place for, whether the player owns one or not.
  static std::vector<DefinitionRef> GetCanShowListInToolBag();
  static inline RunState<OrderedMap<std::string, std::vector<DefinitionRef>>> Definitions_BySameKind;
  /// The families in the order in which the player gets to them.
  static const std::vector<std::string> SameKindInOrder;
};

}  // namespace tansy
