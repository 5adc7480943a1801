#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/Members.h"

namespace tansy {

/// What a row of the card tables stands for. The words are those of the tables.
enum class ItemType : int32_t { none, common, pond, jokey };
ENUM_NAMES(ItemType, none, common, pond, jokey)

/// A card of the season, a pack of them, or a joker.
struct CollectCardDefinition {
  std::string cardName;
  ItemType itemType = ItemType::none;
  /// Shown as stars.
  int32_t rarity = 0;
  bool isGold = false;
  /// How many cards a pack gives.
  int32_t createCount = 0;
  /// The cards among which a draw chooses have the same.
  std::string cardTag;
  /// Where a pack draws from.
  std::string pondName;
  std::string key_Name;
  /// Also the key of the group's picture.
  std::string groupName;
  std::string key_GroupName;
  /// A joker stands for any card; only a golden one also for the golden cards.
  bool isJokeyCard = false;
  bool isGoldJokeyCard = false;
  /// The week of the season from which packs hold it.
  int32_t open_week = 0;
  /// What the player gets in place of a pack or joker that can bring no new card.
  int32_t gemsInstead = 0;

  bool IsJoker() const { return isJokeyCard || isGoldJokeyCard; }
};
using CardRef = std::shared_ptr<const CollectCardDefinition>;

/// A page of the album.
struct CardGroupData {
  std::string groupName;
  std::string key_GroupName;
  std::vector<CardRef> cardList;
};

/// A tag, or another pool, and how likely it is.
struct RandomCardWithWidget {
  std::string cardTag;
  int32_t weight = 0;
};

/// What packs draw from.
struct PondDefinition {
  std::string pondName;
  /// Each gives one card that the player misses, if it has any, before chance decides.
  std::vector<std::string> defaultCardTagList;
  std::vector<RandomCardWithWidget> randomCardTagList;
};

/// A joker that the player holds.
struct JokeyCardSaveData {
  std::string jokeyCardName;
  DateTime getCardTime;
  HAS_MEMBERS(JokeyCardSaveData)
};

}  // namespace tansy
