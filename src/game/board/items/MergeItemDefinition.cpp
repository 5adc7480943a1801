#include "game/board/items/MergeItemDefinition.h"

#include <algorithm>

#include "base/Numbers.h"
#include "base/Utf.h"
#include "engine/assets/Texts.h"
#include "game/board/items/MergeItemChain.h"
#include "game/board/items/MergeItemKind.h"
#include "game/board/record/BookSaveSystem.h"
#include "game/board/rewards/RewardCells.h"
#include "game/shell/tables/VariableConfig.h"

namespace tansy {

const std::vector<std::string> MergeItemDefinition::SameKindInOrder = {"A", " B", "C", "F", "G", "D",
                                                                       "E", "H",  "I", "J", "K"};

namespace {

using Item = MergeItemDefinition;
using Category = MergeItemCategoryType;
using Number = int32_t Item::*;

const std::string TableName = "MergeObjectConfig";

/// Returns the number that `VariableConfig` sets for this player in place of `number`, the value of the table
/// cell. Returns `number` if it sets none.
int32_t Varied(const Item& item, const TableCell& cell, int32_t number) {
  return VariableConfig::GetCachedVariableInt(TableName, std::string(cell.Column()), number, item.SameKind);
}

void ReadVaried(Item& item, const TableCell& cell, Number field) {
  if (cell.Read(item.*field)) item.*field = Varied(item, cell, item.*field);
}

TableColumn<Item> VariedNumber(std::string_view column, Number field) {
  return {column, [field](Item& item, const TableCell& cell) { ReadVaried(item, cell, field); }};
}

/// Reads two numbers from one cell into the fields `first` and `second` of the item. If a number is missing
/// or invalid, its field stays unchanged.
void ReadPair(Item& item, const TableCell& cell, char separator, Number first, Number second) {
  const std::vector<std::string> pieces = cell.Split(separator);
  bool isSound = pieces.size() <= 2;
  for (size_t i = 0; i < pieces.size() && i < 2; ++i) {
    int32_t number = 0;
    if (TryParseInt32(pieces[i], number))
      item.*(i == 0 ? first : second) = Varied(item, cell, number);
    else
      isSound &= pieces[i].empty();
  }
  if (!isSound) cell.Reject("pair of whole numbers");
}

/// Returns a column whose cells contain a range such as "5_10". Stores the limits in `least` and `most`.
TableColumn<Item> Range(std::string_view column, Number least, Number most) {
  return {column, [=](Item& item, const TableCell& cell) {
            if (cell.Split('_').size() == 2)
              ReadPair(item, cell, '_', least, most);
            else if (!cell.Text().empty())
              cell.Reject("range like \"5_10\"");
          }};
}

/// Returns a column with a number about a generator's charges, such as how many it can store. A charge is a
/// supply of items that time restores. Some generators have separate charges for taps and for items that
/// they give on their own. Their cells contain two numbers, in this order.
TableColumn<Item> Charges(std::string_view column, Number byTaps, Number byItself) {
  return {column, [=](Item& item, const TableCell& cell) {
            using Kind = MergeItemKind;
            const Kind::Charges charges = Kind::Of(item.CategoryType).charges;
            if (charges == Kind::Charges::Both) return ReadPair(item, cell, ';', byTaps, byItself);
            ReadVaried(item, cell, charges == Kind::Charges::ForItself ? byItself : byTaps);
          }};
}

void ReadParameters(Item& item, const TableCell& cell) {
  const bool isSwitch = item.CategoryType == Category::modelSwitch;
  ReadVaried(item, cell, isSwitch ? &Item::ModelSwitchCDTime : &Item::SpeedUpSenconds);
}

/// Reads `text`, a part of the cell, as the name or the number of an enum value.
template <NamedEnum Choice>
void ReadChoice(const TableCell& cell, const std::string& text, Choice& choice) {
  int32_t number = 0;
  if (TryParseInt32(text, number) &&
      std::ranges::count(EnumMembers<Choice>(), number, &EnumMember::value) > 0)
    choice = static_cast<Choice>(number);
  else
    cell.ReadName(text, choice);
}

void ReadCategories(Item& item, const TableCell& cell) {
  const std::vector<std::string> names = cell.Split(',');
  ReadChoice(cell, names[0], item.CategoryType);
  if (names.size() > 1) ReadChoice(cell, names[1], item.SecondCategoryType);
}

/// Reads what a generator gives: a single pool id, or a list of `item,count` pairs. A count that is not a
/// number is the id of the `CurrencyChest` from which the count is chosen at random. An item of the category
/// `modelSwitch` has one pool for each of its two modes.
void ReadPond(Item& item, const TableCell& cell) {
  const std::string text = cell.Text();
  if (item.CategoryType == Category::modelSwitch) {
    const std::vector<std::string> pools = cell.Split(';');
    if (pools.size() < 2) return cell.Reject("pair of pools");
    item.ModelSwitchPondID1 = pools[0];
    item.ModelSwitchPondID2 = pools[1];
  } else if (text.find_first_of(";,") == std::string::npos) {
    item.PondId = text;
    item.PondList = {{text, 1, ""}};
  } else {
    for (const std::string& piece : cell.Split(';')) {
      const std::vector<std::string> parts = Split(piece, ",");
      const bool isWhole = std::find(parts.begin(), parts.end(), "") == parts.end();
      MergeRewardItem entry{parts[0], 1, ""};
      if (parts.size() == 2 && !TryParseInt32(parts[1], entry.num)) {
        entry.num = 0;
        entry.randomNum = parts[1];
      }
      if (isWhole && parts.size() <= 2)
        item.PondList.push_back(std::move(entry));
      else if (!piece.empty())
        cell.Reject("list of pools");
    }
  }
}

void ReadEatenProps(Item& item, const TableCell& cell) {
  std::vector<MergeRewardItem> dishes;
  Cells::Rewards(cell, dishes);
  for (const MergeRewardItem& dish : dishes) {
    item.swallowPondIdList.push_back(dish.name);
    item.swallowCountList.push_back(dish.num);
  }
}

/// Reads the names of the generators from which the item comes. Ignores the text after "&", which is a note
/// for the authors of the table.
void ReadOrigin(Item& item, const TableCell& cell) {
  item.originList = Split(Split(cell.Text(), "&")[0], ";");
  std::erase(item.originList, "");
}

/// Returns the columns of the table, in the order in which they are read. "SameKind" and "Categories" come
/// early, since their values decide how later columns are read.
const TableColumns<Item>& Columns() {
  static const TableColumns<Item> columns = {
      {"ItemID", &Item::ItemId},
      {"PrefabName", &Item::PrefabName},
      {"SameKind",
       [](Item& item, const TableCell& cell) {
         item.SameKind = cell.Split(',');
         std::erase(item.SameKind, "");
       }},
      {"Level", &Item::Level},
      {"Rarity",
       [](Item& item, const TableCell& cell) {
         int32_t rarity = 0;
         if (cell.Read(rarity) && (rarity == 0 || rarity == 1))
           item.RarityType = static_cast<ItemRarityType>(rarity);
       }},
      {"PrefabUnlockReward", &Item::BookUnlockReward, Cells::Reward},
      {"PrefabSpecialDisplay", &Item::PrefabSpecialDisplay},
      {"Categories", ReadCategories},
      {"WindowType",
       [](Item& item, const TableCell& cell) { ReadChoice(cell, cell.Text(), item.WindowType); }},
      {"AutomaticOutput", &Item::autoSpawnPrefab},
      {"Can Select", &Item::CanSelect, Cells::Cross},
      {"Can Move", &Item::CanMove, Cells::Cross},
      {"Can Merge", &Item::CanMerge, Cells::Cross},
      {"NeedEnergy", &Item::NeedEnergy, Cells::Cross},
      {"PriceCoins", &Item::PriceCoins},
      VariedNumber("PriceGems", &Item::PriceGems),
      {"SellValue",
       [](Item& item, const TableCell& cell) {
         if (int32_t value = 0; cell.Read(value)) item.SellValue = Varied(item, cell, value);
       }},
      VariedNumber("Dupe Cost", &Item::BubbleUnlockCost),
      VariedNumber("unlockcost", &Item::UnLockCost),
      {"Default Output", &Item::MergeOutputPrefab},
      {"Hierarchy", &Item::Hierarchy},
      {"Bubble_equl",
       [](Item& item, const TableCell& cell) {
         if (cell.Read(item.BubbleEqul))
           item.BubbleEqul = VariableConfig::GetCachedVariableFloat(TableName, "Bubble_equl", item.BubbleEqul,
                                                                    item.SameKind);
       }},
      VariedNumber("BubbleBreakTime", &Item::DieTime),
      {"BubbleDieCoin", &Item::BubbleDieOutputPrefab},
      VariedNumber("BoxOpenTime", &Item::BoxOpenTime),
      {"FixdSpawn", &Item::fixedSpawnList, Cells::Rewards},
      {"Pond", ReadPond},
      VariedNumber("ResetCDCost", &Item::FinishChargeCost),
      {"CreateCount",
       [](Item& item, const TableCell& cell) {
         if (item.CategoryType == Category::modelSwitch)
           ReadPair(item, cell, ';', &Item::ModelSwitchSpawnCount1, &Item::ModelSwitchSpawnCount2);
         else
           Charges("CreateCount", &Item::CanSpawnCountByOneCharge, &Item::CanSpawnCountByOneCharge_Auto)
               .Read(item, cell);
       }},
      {"ShopRandomBagID", &Item::ShopRandomBagID, Cells::Numbers},
      {"PushGemsBagID", &Item::PushGemsBagID, Cells::Numbers},
      {"PushCoinsBagID", &Item::PushCoinsBagID, Cells::Numbers},
      {"Rareness", &Item::Rareness},
      Charges("LoopTime", &Item::TotalChargeCount, &Item::TotalChargeCount_Auto),
      Charges("LoopCD", &Item::ChargeLoopCDSecond, &Item::ChargeLoopCDSecond_Auto),
      {"LightningDisplay", &Item::NeedShowChargeIcon, Cells::True},
      {"StarDisplay", &Item::NeedShowParticle, Cells::True},
      {"OutputDisplay", &Item::NeedShowSpawnEffect, Cells::True},
      {"DieCreate", &Item::DieCreatePrefab},
      {"GiftPic", &Item::GiftPic},
      {"EatenProps", ReadEatenProps},
      {"EatenDisplay", &Item::NeedShowSwallowIcon, Cells::True},
      VariedNumber("EatenCount", &Item::EatenCount),
      {"Origin", ReadOrigin},
      {"Strength", &Item::Strength, Cells::Reward},
      {"On Tap: Custom Script", &Item::OnTapCustomScript},
      {"Key - Name", &Item::locKey_Name},
      {"Key - Desc", &Item::locKey_Description},
      {"Key - Chain", &Item::locKey_Chain},
      {"Key-GiftName", &Item::KeyGiftName},
      {"Key-Output", &Item::locKey_Output},
      {"Parameters", ReadParameters},
      VariedNumber("BPexp", &Item::BatterPassExp),
      VariedNumber("TaskScore", &Item::taskScoreBase),
      VariedNumber("TaskLevelStart", &Item::taskLevelStart),
      VariedNumber("TaskLevelEnd", &Item::taskLevelEnd),
      {"BookType", &Item::BookType},
      Range("GemsAmount", &Item::GemsAmount_Min, &Item::GemsAmount_Max),
      Range("EnergyAmount", &Item::EnergyAmount_Min, &Item::EnergyAmount_Max),
      {"Can Useditem", &Item::CanUseTool, Cells::Cross},
      {"DieTime", &Item::dieEndTime},
  };
  return columns;
}

}  // namespace

Wording MergeItemDefinition::ItemDescription() const {
  return locKey_Description.empty() ? "" : Texts::Get(locKey_Description);
}

std::shared_ptr<const MergeItemChain> MergeItemDefinition::ChainObj() const {
  const auto* const chain = MergeItemChain::TotalChainsDict->Find(ChainID());
  return chain ? *chain : nullptr;
}

MergeItemDiscoveryState MergeItemDefinition::m_discoveryState() const {
  return BookSaveSystem::StateOf(PrefabName);
}

bool MergeItemDefinition::HasKind(const std::string& kind) const {
  return std::find(SameKind.begin(), SameKind.end(), kind) != SameKind.end();
}

bool MergeItemDefinition::TryGetLowerLevelItemInChain(DefinitionRef& definition) const {
  definition = nullptr;
  if (const auto chain = ChainObj())
    for (int32_t place = ChainPosition - 1; place > 0 && !definition; --place) definition = chain->At(place);
  return definition != nullptr;
}

std::vector<MergeItemDefinition::DefinitionRef> MergeItemDefinition::GetCanShowListInToolBag() {
  std::vector<DefinitionRef> tools;
  for (const auto& [name, item] : *TotalDefinitionsDict)
    if (item->IsMaxLevel() && item->SecondCategoryType == MergeItemCategoryType::tool) tools.push_back(item);
  return tools;
}

void MergeItemDefinition::LoadBaseData(const TableRow& row) {
  ReadRow(*this, TableName, row, Columns());
  EatenCount = std::max(1, EatenCount);
  dieEndTime = std::max(0, dieEndTime);
  // If the level is too high for any chain, the item gets the position after the last possible one. No chain
  // has an item at that position.
  if (HasChain()) ChainPosition = std::clamp(Level, 0, MergeItemChain::k_MAX_CHAIN_PLANNED_FOR + 1);
}

void MergeItemDefinition::LoadDefinition() {
  TotalDefinitionsDict->Fill(TableName, ReadTable<MergeItemDefinition>(TableName),
                             &MergeItemDefinition::PrefabName);
  Definitions_BySameKind->Clear();
  MergeItemChain::TotalChainsDict->Clear();
  for (const auto& [name, item] : *TotalDefinitionsDict) {
    for (const std::string& kind : item->SameKind) (*Definitions_BySameKind)[kind].push_back(item);
    MergeItemChain::AddToChain(item);
  }
}

}  // namespace tansy
