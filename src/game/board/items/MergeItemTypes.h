#pragma once

#include <cstdint>

#include "base/EnumNames.h"

namespace tansy {

/// What an item does. content/README.md has a table that explains the categories. An item can have two; some
/// of these values are only used as the second one.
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

/// Decides which sections `UIPanel_ShowTip`, the panel that explains an item, shows. If it is `none`, the
/// panel doesn't open for the item.
enum class MergeItemWindowType : int32_t { none, universal, count, output, special, rare, nochain, tool };
ENUM_NAMES(MergeItemWindowType, none, universal, count, output, special, rare, nochain, tool)

/// How rare an item is. The player has to confirm the sale of a `Rare` item.
enum class ItemRarityType : int32_t { Common, Rare };
ENUM_NAMES(ItemRarityType, Common, Rare)

/// The player's progress with an item in the collection book. `Unlock`: the player has found the item and can
/// claim a reward for it. `Discovered`: they have claimed the reward. `NONE`: the saved progress can't be
/// read; this counts like `Undiscovered`.
enum class MergeItemDiscoveryState : int32_t { NONE, Undiscovered, Unlock, Discovered };
ENUM_NAMES(MergeItemDiscoveryState, NONE, Undiscovered, Unlock, Discovered)

/// The kind of a board; `none` while no board is open.
enum class MergeLevelType : int32_t { none, mainLine };
ENUM_NAMES(MergeLevelType, none, mainLine)

}  // namespace tansy
