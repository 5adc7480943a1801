#include "game/economy/shop/ShopPackDefinition.h"

#include <algorithm>

#include "base/Log.h"
#include "base/Utf.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/shell/tables/TableReader.h"
#include "game/shell/wallet/Currencies.h"

namespace tansy {

namespace {

using Pack = ShopPackDefinition;

void ReadCurrency(const TableCell& cell, CurrencyID& currency) {
  const std::string text = cell.Text();
  if (text.empty())
    currency = CurrencyID::GemsOrCoins;
  else if (!TryParseEnum(text, currency, LetterCase::Any))
    Log::Error("商城配表Currency Type无法解析!:[" + text + "]");
}

void ReadTag(const TableCell& cell, Pack::ShopTag& tag) {
  const std::string text = cell.Text();
  if (text == "pack")
    tag = Pack::ShopTag::boxpack;
  else if (!TryParseEnum(text, tag))
    Log::Error("商城配表Tag无法解析!" + text);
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
      {"Initialization", &Pack::Initialization},
      {"ShopType", &Pack::ShopType},
      {"PondID", &Pack::pondID},
      {"RefreshTime", &Pack::refreshTime},
  };

  DefinitionMap->Fill("MergeShopNormal", ReadTable("MergeShopNormal", columns), &Pack::SaveID);
  ShopDefinitionDict->Clear();
  for (const auto& [id, pack] : *DefinitionMap) (*ShopDefinitionDict)[pack->shopTag].push_back(pack);
  for (auto& [tag, packs] : *ShopDefinitionDict)
    std::stable_sort(packs.begin(), packs.end(),
                     [](const PackRef& a, const PackRef& b) { return a->order < b->order; });
  MergeLevelManager::Instance().InitManager();
}

}  // namespace tansy
