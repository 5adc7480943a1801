// The functions of `MergeRewardItem` that choose a reward at random. They are defined here because they need
// the board's items and tables.

#include "game/shell/rewards/MergeRewardItem.h"

#include <algorithm>

#include "base/Numbers.h"
#include "base/Random.h"
#include "base/Utf.h"
#include "engine/assets/Texts.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/rewards/CurrencyChest.h"
#include "game/board/rewards/LootTable.h"

namespace tansy {

namespace {

constexpr std::string_view LootWord = "Loot_";
/// Prefix of reward names that stand for a random item. For example, "ObjectRange_3_8" is a random item whose
/// score in the table is from 3 to 8.
constexpr std::string_view RangeWord = "ObjectRange_";
/// The most loot tables that are followed for one reward. An entry of a loot table can be the id of another
/// table; without this limit, two tables that refer to each other would cause an endless loop.
constexpr int MostDraws = 51;
/// Number of item groups (see `SameKindInOrder`) from which a name such as "ObjectRange_3_8" chooses: the
/// latest group that the player has reached, and the five before it.
constexpr size_t FamiliesInRange = 6;

using Definition = MergeItemDefinition::DefinitionRef;

bool IsKnown(const std::string& family) {
  const std::vector<Definition>* const items = MergeItemDefinition::Definitions_BySameKind->Find(family);
  return items && std::any_of(items->begin(), items->end(), [](const Definition& item) {
           return item->m_discoveryState() >= MergeItemDiscoveryState::Unlock;
         });
}

/// Returns the items from which a range such as "ObjectRange_3_8" chooses. Their score in the table,
/// `taskScoreBase`, is from 3 to 8, and the player has reached their group. Returns nullopt if the text isn't
/// a valid range.
std::optional<std::vector<Definition>> ItemsInRange(std::string_view range) {
  const std::vector<std::string> ends = Split(range.substr(RangeWord.size()), "_");
  int32_t least = 0, most = 0;
  if (ends.size() != 2 || !TryParseInt32(ends[0], least) || !TryParseInt32(ends[1], most) || most < least)
    return {};

  std::vector<Definition> found;
  const std::vector<std::string>& families = MergeItemDefinition::SameKindInOrder;
  size_t reach = 0;
  for (size_t i = families.size(); i-- > 0 && reach < FamiliesInRange;) {
    const bool isKnown = IsKnown(families[i]);
    if (isKnown || reach > 0) ++reach;
    if (!isKnown) continue;
    for (const Definition& item : MergeItemDefinition::Definitions_BySameKind->At(families[i]))
      if (item->taskScoreBase >= least && item->taskScoreBase <= most && item->HasKind("Object") &&
          std::find(found.begin(), found.end(), item) == found.end())
        found.push_back(item);
  }
  return found;
}

bool IsRange(const std::string& name) { return name.starts_with(RangeWord); }

void AddOutcomes(const std::string& name, std::vector<std::string>& visited,
                 std::vector<std::string>& found) {
  const auto has = [](const std::vector<std::string>& names, const std::string& one) {
    return std::find(names.begin(), names.end(), one) != names.end();
  };
  if (name.empty() || has(visited, name)) return;
  visited.push_back(name);
  const auto add = [&](const std::string& outcome) {
    if (!has(found, outcome)) found.push_back(outcome);
  };
  if (name.starts_with(LootWord)) {
    if (const auto table = LootTable::LootTableDic->Get(name))
      for (const MergeRewardItemWithWidget& entry : table->pool.rewardItemsList)
        if (entry.weight > 0) AddOutcomes(entry.rewardItem.name, visited, found);
  } else if (IsRange(name)) {
    for (const Definition& item : ItemsInRange(name).value_or(std::vector<Definition>()))
      add(item->PrefabName);
  } else {
    add(name);
  }
}

}  // namespace

bool MergeRewardItem::IsKnown() const {
  return IsCurrency() || IsBatterPass() || MergeItemDefinition::Find(name);
}

Wording MergeRewardItem::FamilyName() const {
  const auto definition = MergeItemDefinition::Find(ShowRewardPrefabName());
  return definition ? Texts::Get(definition->locKey_Chain) : "";
}

std::string MergeRewardItem::GetRandomName(const std::string& name) {
  std::string current = name;
  for (int draws = 0; current.starts_with(LootWord); ++draws) {
    const auto table = LootTable::LootTableDic->Get(current);
    if (!table || draws == MostDraws) return "";
    const MergeRewardItem drawn = table->pool.GetRandomRewardItem();
    if (drawn.IsValidReward()) current = drawn.name;
  }
  if (!IsRange(current)) return current;
  const auto items = ItemsInRange(current);
  if (!items) return "";
  return items->empty() ? current : (*items)[static_cast<size_t>(Random::Index(items->size()))]->PrefabName;
}

MergeRewardItem MergeRewardItem::GetRandomItem(const std::string& name) {
  return {GetRandomName(name), 1, ""};
}
MergeRewardItem MergeRewardItem::GetRandomItem(const MergeRewardItem& reward) {
  return {GetRandomName(reward.name), reward.IsRandomNum() ? GetRandomNum(reward.randomNum) : reward.num, ""};
}

int32_t MergeRewardItem::GetRandomNum(const std::string& chestId) {
  const auto chest = CurrencyChest::randomNumDic->Get(chestId);
  return chest ? chest->pool.GetRandomRewardItem().num : 0;
}

std::vector<MergeRewardItem> MergeRewardItem::GetRandomItems(const std::vector<MergeRewardItem>& pondList) {
  std::vector<MergeRewardItem> items = pondList;
  for (MergeRewardItem& item : items)
    if (MergeRewardItem drawn = GetRandomItem(item); drawn.IsValidReward()) item = std::move(drawn);
  return items;
}

std::vector<std::string> MergeRewardItem::GetPotentialDefinitions(const std::string& name) {
  std::vector<std::string> visited, found;
  AddOutcomes(name, visited, found);
  return found;
}

std::vector<MergeRewardItem::CountRange> MergeRewardItem::GetPotentialDefinitionsWithRange(
    const std::vector<MergeRewardItem>& pondList) {
  std::vector<CountRange> ranges;
  for (const MergeRewardItem& entry : pondList) {
    int32_t least = entry.num, most = entry.num;
    if (entry.IsRandomNum()) {
      const auto chest = CurrencyChest::randomNumDic->Get(entry.randomNum);
      // If no `CurrencyChest` has the id `entry.randomNum`, the count is 0.
      least = most = 0;
      if (chest && chest->pool.HasMergeRewardItem()) {
        const auto [low, high] = std::minmax_element(
            chest->pool.rewardItemsList.begin(), chest->pool.rewardItemsList.end(),
            [](const auto& a, const auto& b) { return a.rewardItem.num < b.rewardItem.num; });
        least = low->rewardItem.num;
        most = high->rewardItem.num;
      }
    }
    for (const std::string& outcome : GetPotentialDefinitions(entry.name)) {
      const auto known = std::find_if(ranges.begin(), ranges.end(),
                                      [&](const CountRange& range) { return range.name == outcome; });
      if (known == ranges.end()) {
        ranges.push_back({outcome, least, most});
      } else {
        known->least = std::min(known->least, least);
        known->most = std::max(known->most, most);
      }
    }
  }
  return ranges;
}

}  // namespace tansy
