#pragma once

#include "game/board/items/MergeItemTypes.h"

namespace tansy {

class MergeItemData;

/// What sets the categories of items apart. Each is a row of one table, so a new one is a new row; a
/// category without a row is a plain thing.
struct MergeItemKind {
  /// Generators have charges twice: those that taps use, and those that they use by themselves.
  enum class Charges { ForTaps, ForItself, Both };

  MergeItemCategoryType category = MergeItemCategoryType::simple;
  Charges charges = Charges::ForTaps;
  /// Other items come out of it.
  bool gives = false;
  /// Also without a tap.
  bool givesByItself = false;
  /// What it gives still has to be opened by a merge.
  bool givesLocked = false;
  /// It wants to be fed before it gives.
  bool eats = false;
  /// It helps others for a while.
  bool isBuff = false;
  /// It ends when it is empty, also by a tap that gives nothing.
  bool isFinite = false;
  /// Its cooldown brings charges back.
  bool recharges = false;

  /// Whether its cooldown runs; none for what has no such thing.
  bool (*rests)(const MergeItemData&) = nullptr;
  bool (*hasSomethingToGive)(MergeItemData&) = nullptr;
  /// What a tap uses up; none for what gives nothing to taps.
  void (MergeItemData::*takeCharge)() = nullptr;
  /// None for what never ends.
  bool (MergeItemData::*isUsedUp)() const = nullptr;
  /// Whether it is awake, full, risen or at work by now, so that its second text says what to do.
  bool (*hasTurned)(const MergeItemData&) = nullptr;
  /// Once a second, while it lies free on the board.
  void (*passTime)(MergeItemData&) = nullptr;

  static const MergeItemKind& Of(MergeItemCategoryType category);
};

}  // namespace tansy
