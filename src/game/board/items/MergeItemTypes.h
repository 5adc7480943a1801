#pragma once

#include <cstdint>

#include "base/EnumNames.h"

namespace tansy {

/// What an item does. Some are only ever the second category of an item.
enum class MergeItemCategoryType : int32_t {
  simple,
  used,
  container,
  consumable,
  finiteContainer,
  boxed,
  bag,
  produced,
  wake,
  dualSkills,
  modelSwitch,
  booster,
  timeBoster,
  universal,
  splitUp,
  dressUp,
  clean,
  swallowC,
  swallowZ,
  swallowT,
  swallowF,
  switchProps,
  portal,
  tool,
  chest,
  cardpack,
  nocdbuff,
  giftbuff,
};
ENUM_NAMES(MergeItemCategoryType, simple, used, container, consumable, finiteContainer, boxed, bag, produced,
           wake, dualSkills, modelSwitch, booster, timeBoster, universal, splitUp, dressUp, clean, swallowC,
           swallowZ, swallowT, swallowF, switchProps, portal, tool, chest, cardpack, nocdbuff, giftbuff)

/// The layout of an item's tip; an item with none has no tip.
enum class MergeItemWindowType : int32_t { none, universal, count, output, special, rare, nochain, tool };
ENUM_NAMES(MergeItemWindowType, none, universal, count, output, special, rare, nochain, tool)

/// A rare item is only sold after a question.
enum class ItemRarityType : int32_t { Common, Rare };
ENUM_NAMES(ItemRarityType, Common, Rare)

/// How far the player has got with an item in the collection book: met on the board,
/// then claimed in the book.
enum class MergeItemDiscoveryState : int32_t { NONE, Undiscovered, Unlock, Discovered };
ENUM_NAMES(MergeItemDiscoveryState, NONE, Undiscovered, Unlock, Discovered)

/// Which board a level is.
enum class MergeLevelType : int32_t { none, mainLine };
ENUM_NAMES(MergeLevelType, none, mainLine)

}  // namespace tansy
