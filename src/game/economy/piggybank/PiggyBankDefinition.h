#pragma once

#include <cstdint>
#include <string>

#include "base/RunState.h"

namespace tansy {

/// The settings of the piggy bank. Empty until `Init` is called.
struct PiggyBankDefinition {
  std::string id;
  /// Number of gems in a new piggy bank.
  int32_t initialNum = 0;
  /// Maximum number of gems in the piggy bank.
  int32_t maxNum = 0;
  /// Number of gems that are added when the player builds an object in town.
  int32_t addNum = 0;
  std::string title_Key;
  std::string describe_Key;
  /// `PayPackDefinition::SaveID` of the pack that is granted when the player unlocks the piggy bank.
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
