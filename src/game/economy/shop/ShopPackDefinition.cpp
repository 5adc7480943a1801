/*
 * Loads the shop's packs from a table and makes them available by id, as a list and grouped by
 * tag. `Init` first attaches the loot pools to the rows, then fills the map by id, and derives the
 * list and the groups from that map. The loot tables must therefore be loaded earlier.
 * `MergeLevelManager` is initialized last, when all three collections are complete.
 */
#include "game/economy/shop/ShopPackDefinition.h"

#include <algorithm>
#include <map>

#include "base/Log.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rewards/LootTable.h"
#include "game/shell/tables/TableReader.h"
#include "game/shell/wallet/Currencies.h"

namespace tansy {

namespace {

using Pack = ShopPackDefinition;

/// The names that the table uses for the values of an enum.
template <class Choice>
using Words = std::map<std::string, Choice, std::less<>>;

// The text must match a key exactly. An unknown word is logged and leaves `choice` at the value it
// had.
template <class Choice>
void ReadWord(const TableCell& cell, const Words<Choice>& words, Choice& choice, const std::string& problem) {
  if (const auto found = words.find(cell.Text()); found != words.end())
    choice = found->second;
  else
    Log::Error(problem);
}

void ReadCurrency(const TableCell& cell, CurrencyID& currency) {
  // An empty text counts as a known word here and means the same as "gemsorcoins".
  static const Words<CurrencyID> words{
      {"free", CurrencyID::Free},   {"ad", CurrencyID::AD},        {"gems", CurrencyID::Gems},
      {"coins", CurrencyID::Coins}, {"", CurrencyID::GemsOrCoins}, {"gemsorcoins", CurrencyID::GemsOrCoins}};
  ReadWord(
      cell, words, currency,
      "商城配表Currency Type无法解析!:[" + cell.Text() + "] (MergeShopNormal: unknown \"Currency Type\")");
}

void ReadTag(const TableCell& cell, Pack::ShopTag& tag) {
  using Tag = Pack::ShopTag;
  // The word "pack" stands for `boxpack`. Unlike the currencies, this list has no entry for an
  // empty text.
  static const Words<Tag> words{{"daily", Tag::daily}, {"discount", Tag::discount}, {"pack", Tag::boxpack}};
  ReadWord(cell, words, tag, "商城配表Tag无法解析!" + cell.Text() + " (MergeShopNormal: unknown \"Tag\")");
}

}  // namespace

void ShopPackDefinition::Init() {
  static const TableColumns<Pack> columns = {
      {"Save ID", &Pack::SaveID},
      {"PrefabName", &Pack::PrefabName},
      {"Currency Type", &Pack::currencyID, ReadCurrency},
      {"Cost", &Pack::Cost},
      {"Cost Increment", &Pack::CostIncrement},
      {"Tag", &Pack::shopTag, ReadTag},
      {"Purchase Limit", &Pack::purchaseLimit},
      {"Order", &Pack::order},
      {"Initialization",
       [](Pack& pack, const TableCell& cell) { pack.Initialization = pack.initItemName = cell.Text(); }},
      {"ShopType", &Pack::ShopType},
      {"PondID", &Pack::pondID},
      {"RefreshTime", &Pack::refreshTime},
  };

  std::vector<Pack> rows = ReadTable("MergeShopNormal", columns);
  // The pointer refers to the pool but shares ownership of the whole loot table, so the table
  // lives as long as a pack uses its pool. A row whose `pondID` is not found keeps its `itemPool`
  // unchanged.
  for (Pack& row : rows)
    if (const auto table = LootTable::LootTableDic->Get(row.pondID))
      row.itemPool = std::shared_ptr<const MergeRewardItemPool>(table, &table->pool);
  DefinitionMap->Fill("MergeShopNormal", std::move(rows), &Pack::SaveID);
  // Without clearing both collections, a second `Init` would append the packs again.
  Definitions->clear();
  ShopDefinitionDict->Clear();
  for (const auto& [id, pack] : *DefinitionMap) {
    Definitions->push_back(pack);
    (*ShopDefinitionDict)[pack->shopTag].push_back(pack);
  }
  // Packs with equal `order` keep their sequence from the map: A with 2, B with 1 and C with 1
  // become B, C, A. Only the groups are sorted; `Definitions` stays in the sequence of the map.
  for (auto& [tag, packs] : *ShopDefinitionDict)
    std::stable_sort(packs.begin(), packs.end(),
                     [](const PackRef& a, const PackRef& b) { return a->order < b->order; });
  MergeLevelManager::Instance().InitManager();
}

}  // namespace tansy
