#pragma once

#include <cstdint>
#include <string>

#include "base/RunState.h"

namespace tansy {

/// The settings of the piggy bank. Empty until `Init` is called.
struct PiggyBankDefinition {
  std::string id;
  /// Gems in a new bank, and the largest number that the bank can hold.
  int32_t initialNum = 0;
  int32_t maxNum = 0;
  /// Gems that are added for each object that the player builds in town, and for each look that they buy.
  int32_t addNum = 0;
  std::string title_Key;
  std::string describe_Key;
  /// Name of its pack in `PayPackDefinition`.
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
