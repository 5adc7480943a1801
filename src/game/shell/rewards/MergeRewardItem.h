#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/Members.h"
#include "engine/text/Wording.h"

namespace tansy {

/// A name and a count: a reward, a cost, an item that an order needs, or an output of a generator. The name
/// is a currency, the template name of an item, a loot table ("Loot_...") or a range of items that depends on
/// the player's progress ("ObjectRange_3_8").
///
/// All features use this type, so it is declared in `game/shell`. The functions that select rewards at random
/// need the tables of the board, so they are defined in the board's folder, in MergeRewardItem.Draws.cpp.
struct MergeRewardItem {
  std::string name;
  int32_t num = 0;
  /// Id of the `CurrencyChest` from which the count is chosen at random. If empty, `num` is the count.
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
  /// Returns the name of the template that shows the reward.
  std::string ShowRewardPrefabName() const;
  std::string ShowRewardCountTxt() const;

  /// Reads a text such as "coins,50". Returns nullopt for anything else.
  static std::optional<MergeRewardItem> Parse(std::string_view entry);
  /// Reads a text such as "coins,50;Wood_1,2". Skips invalid entries, but keeps entries with a count below 1.
  static std::vector<MergeRewardItem> ParseList(std::string_view text);
  /// Reads a text such as "coins,50". Returns an empty reward if the text is invalid.
  static MergeRewardItem StringToItem(std::string_view text);
  /// Reads a text such as "coins,50;Wood_1,2". Skips invalid entries, and entries without a name or with a
  /// count below 1.
  static std::vector<MergeRewardItem> StringToItemList(std::string_view text);

  // --- Defined in the board -----------------------------------------------------------------

  /// Whether the name is a currency, the points of the battle pass, or an item in the tables.
  bool IsKnown() const;
  /// Returns the translated name of the merge chain that the item belongs to; empty if the reward isn't an
  /// item.
  Wording FamilyName() const;

  /// If `name` is a loot table or a range, returns the name of one of its entries, selected at random. An
  /// example of a range is "ObjectRange_3_8": it contains items with a `taskScoreBase` from 3 to 8. Returns
  /// any other name unchanged, and also a range that contains no items. Returns an empty string if the loot
  /// table is missing, or if the range is malformed.
  static std::string GetRandomName(const std::string& name);
  /// Returns a reward with the name that `GetRandomName` selects. Its count is 1 if only a name is passed.
  /// Otherwise it is the count of `reward`, selected at random if `reward` has a `randomNum`.
  static MergeRewardItem GetRandomItem(const std::string& name);
  static MergeRewardItem GetRandomItem(const MergeRewardItem& reward);
  /// Selects a count at random from the numbers of the `CurrencyChest` with this id. Returns 0 if there is no
  /// such chest.
  static int32_t GetRandomNum(const std::string& chestId);
  /// Selects a reward at random for each entry of the list. If an entry yields no valid reward, it is
  /// returned unchanged.
  static std::vector<MergeRewardItem> GetRandomItems(const std::vector<MergeRewardItem>& pondList);

  /// Returns all items that `GetRandomName` can return for the name.
  static std::vector<std::string> GetPotentialDefinitions(const std::string& name);
  static std::vector<std::string> GetPotentialPrefabs(const std::string& name) {
    return GetPotentialDefinitions(name);
  }
  /// An item that a list of rewards can yield, with its lowest and highest count.
  struct CountRange {
    std::string name;
    int32_t least = 0;
    int32_t most = 0;
    friend bool operator==(const CountRange&, const CountRange&) = default;
  };
  /// Returns all items that `GetRandomItems` can return for the list.
  static std::vector<CountRange> GetPotentialDefinitionsWithRange(
      const std::vector<MergeRewardItem>& pondList);

  friend bool operator==(const MergeRewardItem&, const MergeRewardItem&) = default;
};

}  // namespace tansy
