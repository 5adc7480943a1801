#pragma once

#include <cstdint>
#include <string>

#include "base/Members.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// The data of `PiggyBankManager` that is saved on the device and in the cloud.
struct PiggerBankData {
  bool hasBuyPiggyBank = false;
  int32_t curGemNum = 0;
  int32_t leftMaxGems = 0;
  MEMBERS(PiggerBankData, hasBuyPiggyBank, curGemNum, leftMaxGems)
};

/// The piggy bank. Gems are added when the player builds an object in town. Once the player has unlocked the
/// bank, they can take its gems at any time.
class PiggyBankManager : public Singleton<PiggyBankManager>, public PiggerBankData {
 public:
  /// Loads the piggy bank, or creates it if the player has none. Called once, at the start of the game.
  void LoadData();
  void SaveData() const;

  void TryAddGemToPiggyBank();
  /// Moves all gems from the piggy bank to the player's wallet. Doesn't check whether the bank is unlocked.
  void TryGetReward();
  /// Unlocks the piggy bank permanently.
  void BuyPiggyBank();

  Json GetSaveDataToFirestore() const { return WriteRecord<PiggerBankData>(*this); }
  void SetSaveDataFromFirestore(const Json& record);

 private:
  /// Limits the number of gems to the maximum, because a record from the cloud can contain any number.
  void KeepInBounds();
};

}  // namespace tansy
