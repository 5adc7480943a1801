#pragma once

#include "game/board/items/MergeItemTypes.h"

namespace tansy {

class MergeItemData;

/// What all items of a category have in common. The table in MergeItemKind.cpp has a row for each category
/// whose items give other items or are buffs; all other categories have the default values below.
struct MergeItemKind {
  /// The charges that a generator has. A charge is a supply of items that time restores. The generator gives
  /// the items when it is tapped (`ForTaps`) or on its own (`ForItself`). With `Both`, it has separate
  /// charges for each.
  enum class Charges { ForTaps, ForItself, Both };

  MergeItemCategoryType category = MergeItemCategoryType::simple;
  Charges charges = Charges::ForTaps;
  /// Whether the item creates other items on the board, as generators and chests do.
  bool gives = false;
  /// Whether the item creates other items on its own, without a tap.
  bool givesByItself = false;
  /// Whether the items that this item gives are locked. A locked item becomes free when it is merged.
  bool givesLocked = false;
  /// Whether the player has to feed other items to this item before it gives something.
  bool eats = false;
  /// Whether the item has a limited lifetime in which it helps other items or orders.
  bool isBuff = false;
  /// Whether a tap also removes an item that was already empty. If false, only the tap that empties an item
  /// removes it.
  bool isFinite = false;
  /// Whether the item gets new charges (supplies of items to give) when its cooldown ends.
  bool recharges = false;

  /// Returns whether the item's cooldown is running. nullptr if the category has no cooldown.
  bool (*rests)(const MergeItemData&) = nullptr;
  bool (*hasSomethingToGive)(MergeItemData&) = nullptr;
  /// Reduces what the item can still give by one. Called after a tap has made the item give something.
  /// nullptr if the item gives nothing for taps.
  void (MergeItemData::*takeCharge)() = nullptr;
  /// Returns whether the item has given everything that it ever will. nullptr if items of the category never
  /// run out.
  bool (MergeItemData::*isUsedUp)() const = nullptr;
  /// Called once a second while the item is on the board and neither locked nor in a box or bubble. nullptr
  /// if nothing changes with time.
  void (*passTime)(MergeItemData&) = nullptr;

  static const MergeItemKind& Of(MergeItemCategoryType category);
};

}  // namespace tansy
