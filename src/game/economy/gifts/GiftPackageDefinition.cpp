/*
 * Turns the rows of the gift pack table into definitions that can be looked up by id.
 * `LoadBaseData` maps columns to fields, with the helpers above it converting cells that hold a
 * type, a level or rewards. `Init` fills the shared dictionary with constant definitions, and
 * `Find` reads from it, so packs can be found only after `Init`.
 */
#include "game/economy/gifts/GiftPackageDefinition.h"

#include <map>

#include "base/Format.h"
#include "base/Log.h"
#include "base/Numbers.h"
#include "game/board/rewards/RewardCells.h"

namespace tansy {

namespace {

using Pack = GiftPackageDefinition;

// Leaves `type` unchanged if the word is unknown, so a new definition keeps `None`. The comparison
// is case-sensitive: "Dundaily" matches, "dundaily" doesn't.
void ReadType(const TableCell& cell, GiftPackageType& type) {
  // The names that the table uses for the types of gift packs.
  static const std::map<std::string, GiftPackageType> words = {
      {"novice", GiftPackageType::NovicePackage},
      {"novice_2", GiftPackageType::Novice2Package},
      {"novice_3", GiftPackageType::Novice3Package},
      {"dressUp", GiftPackageType::DressUpPackage},
      {"gourmet", GiftPackageType::GourmetPackage},
      {"dreamBag", GiftPackageType::DreamBagPackage},
      {"specialOffer", GiftPackageType::SpecialOfferPackage},
      {"usual", GiftPackageType::CommomPackage},
      {"supreme", GiftPackageType::SupremePackage},
      {"daily", GiftPackageType::Daily},
      {"Dundaily", GiftPackageType::Dundaily},
      {"dungeon1", GiftPackageType::Dungeon1},
      {"dungeon2", GiftPackageType::Dungeon2},
      {"dungeon3", GiftPackageType::Dungeon3},
      {"christmas1", GiftPackageType::DressUp_christmas},
      {"diamondShop_1", GiftPackageType::diamondShop_1},
      {"diamondShop_2", GiftPackageType::diamondShop_2},
      {"diamondShop_3", GiftPackageType::diamondShop_3},
      {"coinsShop_1", GiftPackageType::coinsShop_1},
      {"coinsShop_2", GiftPackageType::coinsShop_2},
      {"coinsShop_3", GiftPackageType::coinsShop_3},
      {"pushCandG", GiftPackageType::pushCandG},
  };
  const auto found = words.find(cell.Text());
  if (found != words.end()) type = found->second;
}

/// Reads the player level at which a pack is offered, from a text such as "Level_12".
void ReadUnlock(const TableCell& cell, int32_t& level) {
  const std::vector<std::string> parts = cell.Split('_');
  // A text of another form leaves `level` as it was, which is 0 in a new definition. "Level_1_2"
  // has three parts and is therefore ignored.
  if (parts.size() == 2 && parts[0] == "Level") TryParseInt32(parts[1], level);
}

/// Returns the definition of a reward column. Its rewards are added to `list` and, if `isForCoins` is true,
/// to `CoinsPushItemRewardList`.
TableColumn<Pack> Rewards(std::string_view column, std::vector<MergeRewardItem> Pack::*list,
                          bool isForCoins) {
  // Captures by value, because the function is kept in the static `columns` and runs long after
  // `Rewards` has returned.
  return {column, [=](Pack& pack, const TableCell& cell) {
            // Reads into a local list and then appends, because several columns share a target:
            // `Reward2` to `Reward7` all go to `ItemRewardList`, and each must keep what the
            // others have added.
            std::vector<MergeRewardItem> rewards;
            Cells::Rewards(cell, rewards);
            const auto add = [&](std::vector<MergeRewardItem>& to) {
              to.insert(to.end(), rewards.begin(), rewards.end());
            };
            add(pack.*list);
            if (isForCoins) add(pack.CoinsPushItemRewardList);
          }};
}

}  // namespace

void GiftPackageDefinition::LoadBaseData(const TableRow& row) {
  // Static, so the definitions of the columns are built once, at the first row, and reused for the
  // others. Columns with a third argument need a function of their own to convert the cell.
  static const TableColumns<Pack> columns = {
      {"ID", &Pack::GiftId},
      {"BagType", &Pack::GiftType, ReadType},
      {"Discount", &Pack::Discount},
      {"DiscountKey", &Pack::DiscountKey},
      {"ReplaceBag", &Pack::ReplaceBag},
      {"PagName", &Pack::GiftName},
      {"PagPic", &Pack::GiftViewIcon},
      {"PagEntrancePic", &Pack::MainViewIcon},
      {"Unlock", &Pack::UnlockLevel, ReadUnlock},
      {"Save ID", &Pack::SaveID},
      Rewards("Reward1", &Pack::CoinOrGemRewardList, true),
      Rewards("Reward2", &Pack::ItemRewardList, true),
      Rewards("Reward3", &Pack::ItemRewardList, true),
      Rewards("Reward4", &Pack::ItemRewardList, false),
      Rewards("Reward5", &Pack::ItemRewardList, false),
      Rewards("Reward6", &Pack::ItemRewardList, false),
      Rewards("Reward7", &Pack::ItemRewardList, false),
      {"Continued", &Pack::DisappearTime},
      {"BuyTime", &Pack::BuyTime},
  };
  ReadRow(*this, configName, row, columns);
}

void GiftPackageDefinition::Init() {
  // Drops the previous definitions, so calling `Init` again doesn't report every id as a
  // duplicate. Callers that still hold a pack keep it alive through their `shared_ptr`.
  GiftDefinitionsDict->Clear();
  for (Pack& row : ReadTable<Pack>(configName)) {
    // The id 0 isn't allowed, because `ReplaceBag` uses it for "no pack".
    const int32_t id = row.GiftId;
    // `GiftId` is 0 by default, so this also skips rows for which no id was read.
    if (id == 0) continue;
    // The first row with an id wins. If two rows have the id 7, the second is logged and dropped.
    if (GiftDefinitionsDict->Has(id))
      Log::Warning(Format("{0} has two rows for {1}.", configName, id));
    else
      GiftDefinitionsDict->Set(id, std::make_shared<const Pack>(std::move(row)));
  }
}

// Returns nullptr for 0, because `Init` never stores that id. Callers can therefore pass
// `ReplaceBag` without checking it first.
std::shared_ptr<const Pack> GiftPackageDefinition::Find(int32_t id) {
  const auto* const pack = GiftDefinitionsDict->Find(id);
  return pack ? *pack : nullptr;
}

// Builds a new list at each call, so the caller may change it. With 2 entries of coins or gems and
// 3 items, the first item is at index 2.
std::vector<MergeRewardItem> GiftPackageDefinition::AllRewards() const {
  std::vector<MergeRewardItem> rewards = CoinOrGemRewardList;
  rewards.insert(rewards.end(), ItemRewardList.begin(), ItemRewardList.end());
  return rewards;
}

}  // namespace tansy
