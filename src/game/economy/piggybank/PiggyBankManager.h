#pragma once

#include <cstdint>
#include <string>

#include "base/Members.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// The part of `PiggyBankManager` that is saved on the device and in the cloud.
struct PiggerBankData {
  bool hasBuyPiggyBank = false;
  int32_t curGemNum = 0;
  int32_t leftMaxGems = 0;
  MEMBERS(PiggerBankData, hasBuyPiggyBank, curGemNum, leftMaxGems)
};

/// The piggy bank. It gets gems when the player builds an object in town or buys another look for it. After
/// the player has opened it once, they can take its gems at any time.
class PiggyBankManager : public Singleton<PiggyBankManager>, public PiggerBankData {
 public:
  /// Called once, at the start. Creates the bank if the player has none.
  void LoadData();
  void SaveData() const;

  void TryAddGemToPiggyBank();
  /// Moves the gems to the wallet.
  void TryGetReward();
  /// Opens the bank for good.
  void BuyPiggyBank();
  /// Returns whether the bank's button is shown: there are gems in the bank, or looks to buy, which bring
  /// more.
  bool IsUseful() const;

  Json GetSaveDataToFirestore() const { return WriteRecord<PiggerBankData>(*this); }
  void SetSaveDataFromFirestore(const Json& record);

 private:
  /// Limits the gems to what the bank can hold, because a record can contain any number.
  void KeepInBounds();
};

}  // namespace tansy
