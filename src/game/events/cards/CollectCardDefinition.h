#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/Members.h"

namespace tansy {

/// The kind of a row in the card tables: a card (`common`), a pack (`pond`) or a joker (`jokey`). The tables
/// use the same names.
enum class ItemType : int32_t { none, common, pond, jokey };
ENUM_NAMES(ItemType, none, common, pond, jokey)

/// A card, a pack of cards or a joker.
struct CollectCardDefinition {
  std::string cardName;
  ItemType itemType = ItemType::none;
  /// The rarity in stars.
  int32_t rarity = 0;
  bool isGold = false;
  /// The number of cards in a pack.
  int32_t createCount = 0;
  /// The tag by which pools refer to the card. Several cards can have the same tag.
  std::string cardTag;
  /// The pool from which a pack draws its cards.
  std::string pondName;
  std::string key_Name;
  /// The card's group in the album. Also the key of the group's picture.
  std::string groupName;
  std::string key_GroupName;
  /// Whether the player can exchange this card for any other card, except for golden ones.
  bool isJokeyCard = false;
  /// Whether the player can exchange this card for any other card, including golden ones.
  bool isGoldJokeyCard = false;
  /// The first week of the season in which packs contain the card.
  int32_t open_week = 0;

  bool IsJoker() const { return isJokeyCard || isGoldJokeyCard; }
};
using CardRef = std::shared_ptr<const CollectCardDefinition>;

/// A group of cards, which is a page of the album.
struct CardGroupData {
  std::string groupName;
  std::string key_GroupName;
  std::vector<CardRef> cardList;
};

/// An entry of a pool: a card tag or the name of another pool, with its weight in the draw.
struct RandomCardWithWidget {
  std::string cardTag;
  int32_t weight = 0;
};

/// A pool from which packs draw their cards.
struct PondDefinition {
  std::string pondName;
  /// The tags that are drawn first. Each gives one card. The remaining cards of the pack come from
  /// `randomCardTagList`.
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
