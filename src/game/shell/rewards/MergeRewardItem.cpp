/*
 * Classifies rewards by name and reads them from texts. The text functions build on each other:
 * `Parse` reads one entry, `ParseList` collects the entries that `Parse` accepts, and
 * `StringToItemList` also drops those that aren't valid rewards.
 */
#include "game/shell/rewards/MergeRewardItem.h"

#include <algorithm>
#include <initializer_list>

#include "base/Format.h"
#include "base/Numbers.h"
#include "base/Utf.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/tools/ExtensionTool.h"

namespace tansy {

namespace {

// Compares whole names and ignores case, so "Coins" matches "coins" but "coins2" doesn't.
bool IsAnyOf(std::string_view name, std::initializer_list<std::string_view> words) {
  return std::any_of(words.begin(), words.end(),
                     [name](std::string_view word) { return EqualsIgnoringCase(name, word); });
}

}  // namespace

bool MergeRewardItem::IsRewardGems() const { return IsAnyOf(name, {"Diamonds", "gems", "gem"}); }
bool MergeRewardItem::IsRewardCoins() const {
  return IsAnyOf(name, {"coin", "coins", "taskcoins", "taskcoin"});
}
bool MergeRewardItem::IsRewardExp() const { return IsAnyOf(name, {"exp"}); }
bool MergeRewardItem::IsRewardEnergy() const { return IsAnyOf(name, {"energy"}); }
bool MergeRewardItem::IsBatterPass() const { return IsAnyOf(name, {"batterpass", "battlepass"}); }
bool MergeRewardItem::IsDressUpActiveCoin() const { return IsAnyOf(name, {"Points"}); }
// Battle pass points and "Points" aren't included, so `IsRewardPrefab` is true for them.
bool MergeRewardItem::IsCurrency() const {
  return IsRewardCoins() || IsRewardEnergy() || IsRewardExp() || IsRewardGems();
}

std::string MergeRewardItem::ShowRewardPrefabName() const {
  // If this yields a different name, that name is returned without checking that its template
  // exists.
  const std::string shown = ExtensionTool::GetShowPrefabName(name);
  // Show a wrapped present if there is no template of this name. A mail, for example, can contain an item
  // that only a later version of the game has.
  return shown != name || name.empty() || AssetSystem::Instance().ContainsKey(name) ? shown : "Icon_Present";
}
std::string MergeRewardItem::ShowRewardCountTxt() const { return Format("{0:n0}", num); }

std::optional<MergeRewardItem> MergeRewardItem::Parse(std::string_view entry) {
  const std::vector<std::string> parts = Split(entry, ",");
  MergeRewardItem read;
  // An entry needs exactly two parts and a count that fits into 32 bits: "coins,50,1" is rejected,
  // while "coins,0" is accepted.
  if (parts.size() != 2 || !TryParseInt32(parts[1], read.num)) return {};
  read.name = parts[0];
  return read;
}

std::vector<MergeRewardItem> MergeRewardItem::ParseList(std::string_view text) {
  std::vector<MergeRewardItem> rewards;
  for (const std::string& piece : Split(text, ";"))
    if (auto reward = Parse(piece)) rewards.push_back(std::move(*reward));
  return rewards;
}

MergeRewardItem MergeRewardItem::StringToItem(std::string_view text) {
  return Parse(text).value_or(MergeRewardItem());
}

std::vector<MergeRewardItem> MergeRewardItem::StringToItemList(std::string_view text) {
  std::vector<MergeRewardItem> rewards = ParseList(text);
  // Parsed entries have no `randomNum`, so here only a count above 0 makes a named reward valid.
  std::erase_if(rewards, [](const MergeRewardItem& reward) { return !reward.IsValidReward(); });
  return rewards;
}

}  // namespace tansy
