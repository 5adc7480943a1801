#pragma once

#include <cstdint>

#include "base/Members.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// The bank that fills with gems as the town is built.
class PiggyBankManager : public Singleton<PiggyBankManager> {
 public:
  static constexpr int32_t initialNum = 150;
  static constexpr int32_t maxNum = 300;
  static constexpr int32_t addNum = 5;

  bool hasBuyPiggyBank = false;
  int32_t curGemNum = initialNum;
  int32_t leftMaxGems = maxNum;
  MEMBERS(PiggyBankManager, hasBuyPiggyBank, curGemNum, leftMaxGems)

  /// As it was saved.
  PiggyBankManager();

  void SaveData();
  void TryAddGemToPiggyBank();
};

}  // namespace tansy
