#pragma once

#include "game/board/items/MergeItemTypes.h"

namespace tansy {

class MergeItemData;

/// The traits of a category of items. Each category is a row of one table; a category without a row is a
/// plain item.
struct MergeItemKind {
  /// Which charges a generator has: those that taps use, those that it uses without a tap, or both.
  enum class Charges { ForTaps, ForItself, Both };

  MergeItemCategoryType category = MergeItemCategoryType::simple;
  Charges charges = Charges::ForTaps;
  /// Whether the item gives other items.
  bool gives = false;
  /// Whether the item also gives something without a tap.
  bool givesByItself = false;
  /// Whether the item's outputs are locked until they are merged.
  bool givesLocked = false;
  /// Whether the item has to be fed before it gives something.
  bool eats = false;
  /// Whether the item helps others for a limited time.
  bool isBuff = false;
  /// Whether a tap also removes the item if it was already empty. Otherwise only the tap that takes the last
  /// output removes it.
  bool isFinite = false;
  /// Whether the cooldown restores charges.
  bool recharges = false;

  /// Returns whether the item's cooldown is running. nullptr if the category has no cooldown.
  bool (*rests)(const MergeItemData&) = nullptr;
  bool (*hasSomethingToGive)(MergeItemData&) = nullptr;
  /// Uses up the charge for a tap. nullptr if taps give nothing.
  void (MergeItemData::*takeCharge)() = nullptr;
  /// Returns whether the item has given everything. nullptr if the category never ends.
  bool (MergeItemData::*isUsedUp)() const = nullptr;
  /// Returns whether the item is awake, full, switched or at work, so that the info bar shows the second of
  /// its two descriptions.
  bool (*hasTurned)(const MergeItemData&) = nullptr;
  /// Called once a second while the item is free on the board.
  void (*passTime)(MergeItemData&) = nullptr;

  static const MergeItemKind& Of(MergeItemCategoryType category);
};

}  // namespace tansy
