#pragma once

#include <cstdint>
#include <string>

#include "base/Members.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// What the store and the cloud keep of the piggy bank.
struct PiggerBankData {
  bool hasBuyPiggyBank = false;
  int32_t curGemNum = 0;
  int32_t leftMaxGems = 0;
  MEMBERS(PiggerBankData, hasBuyPiggyBank, curGemNum, leftMaxGems)
};

/// The bank that fills with gems as the town is built and gets other looks. Once the player has opened it,
/// for good, the gems can be taken whenever there are some.
class PiggyBankManager : public Singleton<PiggyBankManager>, public PiggerBankData {
 public:
  /// Once, at the start. A player without a bank gets one.
  void LoadData();
  void SaveData() const;

  void TryAddGemToPiggyBank();
  /// Moves the gems to the wallet.
  void TryGetReward();
  void BuyPiggyBank();
  /// Whether the bank is of any use: it holds gems, or there are looks to buy.
  bool IsUseful() const;

  Json GetSaveDataToFirestore() const { return WriteRecord<PiggerBankData>(*this); }
  void SetSaveDataFromFirestore(const Json& record);

 private:
  /// No record brings more gems than the bank holds.
  void KeepInBounds();
};

}  // namespace tansy
