#pragma once

#include <cstdint>
#include <string>

#include "base/RunState.h"

namespace tansy {

/// What the piggy bank is like. There is one kind; empty until `Init`.
struct PiggyBankDefinition {
  std::string id;
  /// Gems in a new bank, and the most that it holds.
  int32_t initialNum = 0;
  int32_t maxNum = 0;
  /// Gems for each thing that is built.
  int32_t addNum = 0;
  std::string title_Key;
  std::string describe_Key;
  /// Its pack in the table of packs.
  std::string SaveID;

  static void Init() {
    *PiggyBankDef = {.id = "1",
                     .initialNum = 150,
                     .maxNum = 300,
                     .addNum = 5,
                     .title_Key = "Obj/PiggyBank/Title",
                     .describe_Key = "Obj/PiggyBank/Describe1",
                     .SaveID = "PiggyBank"};
  }

  static inline RunState<PiggyBankDefinition> PiggyBankDef;
};

}  // namespace tansy
