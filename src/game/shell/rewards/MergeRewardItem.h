#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Members.h"
#include "engine/text/Wording.h"

namespace tansy {

/// A name and a count: every reward, cost, need of an order and output of a generator.
/// The name is a currency word, an item's template name, a loot table ("Loot_...") or a
/// range of items that goes with the player's progress ("ObjectRange_3_8").
///
/// Everybody reads and shows rewards, so they stand below all features. What they come to is
/// defined in the board, which has the things and the tables: MergeRewardItem.Draws.cpp.
struct MergeRewardItem {
  std::string name;
  int32_t num = 0;
  /// A currency chest, from which the count is drawn in place of `num`.
  std::string randomNum;
  MEMBERS(MergeRewardItem, name, num, (randomNum, As("randNum"), OmitEmpty))

  bool IsRewardGems() const;
  bool IsRewardCoins() const;
  bool IsRewardExp() const;
  bool IsRewardEnergy() const;
  bool IsBatterPass() const;
  bool IsDressUpActiveCoin() const;
  bool IsCurrency() const;
  bool IsRewardPrefab() const { return !IsCurrency(); }
  bool IsRandomNum() const { return !randomNum.empty(); }
  bool IsValidReward() const { return !name.empty() && (num > 0 || IsRandomNum()); }
  /// The template that shows the reward.
  std::string ShowRewardPrefabName() const;
  std::string ShowRewardCountTxt() const;

  /// "coins,50"; none for anything else.
  static std::optional<MergeRewardItem> Parse(std::string_view entry);
  /// "coins,50;Wood_1,2", without what is no entry. Counts below 1 stay.
  static std::vector<MergeRewardItem> ParseList(std::string_view text);
  /// An empty reward for anything that is none.
  static MergeRewardItem StringToItem(std::string_view text);
  /// Only what can be granted.
  static std::vector<MergeRewardItem> StringToItemList(std::string_view text);

  // --- Defined in the board -----------------------------------------------------------------

  /// A currency, points of the pass, or a thing that the tables have.
  bool IsKnown() const;
  /// What the things of its family are called; empty for what is no thing.
  Wording FamilyName() const;

  /// What loot tables and ranges come to; every draw may come to something else. Empty when
  /// they come to nothing or are malformed, and a range that no item lies in stays as it is.
  static std::string GetRandomName(const std::string& name);
  static MergeRewardItem GetRandomItem(const std::string& name);
  static MergeRewardItem GetRandomItem(const MergeRewardItem& reward);
  static int32_t GetRandomNum(const std::string& chestId);
  /// An entry that comes to nothing stays as it was.
  static std::vector<MergeRewardItem> GetRandomItems(const std::vector<MergeRewardItem>& pondList);

  /// Everything that the name can come to.
  static std::vector<std::string> GetPotentialDefinitions(const std::string& name);
  static std::vector<std::string> GetPotentialPrefabs(const std::string& name) {
    return GetPotentialDefinitions(name);
  }
  struct CountRange {
    std::string name;
    int32_t least = 0;
    int32_t most = 0;
    friend bool operator==(const CountRange&, const CountRange&) = default;
  };
  static std::vector<CountRange> GetPotentialDefinitionsWithRange(
      const std::vector<MergeRewardItem>& pondList);

  friend bool operator==(const MergeRewardItem&, const MergeRewardItem&) = default;
};

}  // namespace tansy
