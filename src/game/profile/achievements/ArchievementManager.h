#pragma once

#include <cstdint>
#include <string>

#include "base/Members.h"
#include "game/profile/achievements/AchievementConfig.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

enum class CurrencyID;

/// Counts what the player does, and reports each earned achievement once to the phone's games service.
class ArchievementManager : public Singleton<ArchievementManager> {
 public:
  int32_t getCoins = 0;
  int32_t getDiamonds = 0;
  int32_t costCoins = 0;
  int32_t costDiamonds = 0;
  int32_t costEnergy = 0;
  int32_t unlockBubble = 0;
  int32_t speedCharge = 0;
  int32_t task = 0;
  int32_t warehouse = 0;
  MEMBERS(ArchievementManager, getCoins, getDiamonds, costCoins, costDiamonds, costEnergy, unlockBubble,
          speedCharge, task, warehouse)

  void InitSystem();
  void SaveData();
  Json TryGetSaveData() const { return WriteRecord(*this); }
  Json GetSaveDataToFirestore() const { return TryGetSaveData(); }
  void SetSaveDataFromFirestore(const Json& record);
  /// Reads the counters from a saved record. If a counter is missing in the record or isn't a number, it
  /// keeps its current value.
  void TryInitData(const Json& record);

  /// Called when the player has spent an amount of a currency.
  void CountSpent(CurrencyID currency, int32_t amount);
  /// Called when the player has received an amount of a currency.
  void CountAdded(CurrencyID currency, int32_t amount);

  void TryUpdateGetCoinsArchievement(int32_t num) { AddToCounter(getCoins, num, AchievementType::getCoins); }
  void TryUpdateGetDiamondsArchievement(int32_t num) {
    AddToCounter(getDiamonds, num, AchievementType::getDiamonds);
  }
  void TryUpdateCostCoinsArchievement(int32_t num) {
    AddToCounter(costCoins, num, AchievementType::costCoins);
  }
  void TryUpdatecostDiamondsArchievement(int32_t num) {
    AddToCounter(costDiamonds, num, AchievementType::costDiamonds);
  }
  void TryUpdateCostEnergyArchievement(int32_t num) {
    AddToCounter(costEnergy, num, AchievementType::costEnergy);
  }
  void TryUpdateUnlockBubbleArchievement(int32_t num) {
    AddToCounter(unlockBubble, num, AchievementType::unlockBubble);
  }
  void TryUpdateSpeedChargeDataArchievement(int32_t num) {
    AddToCounter(speedCharge, num, AchievementType::speedCharge);
  }
  void TryUpdateTaskDataArchievement(int32_t num) { AddToCounter(task, num, AchievementType::task); }
  void TryUpdateWarehouseDataArchievement(int32_t num) {
    AddToCounter(warehouse, num, AchievementType::warehouse);
  }
  static bool GetAreaIsFnished(const std::string& areaId);
  /// Reports the achievement for finishing an area to the phone's games service, if the player has finished
  /// all tasks of the area.
  void TryUpdateAreaArchievement(const std::string& areaId);

 private:
  void AddToCounter(int32_t& counter, int32_t num, AchievementType type);
  void TryUpdateArchievement(const std::string& id, AchievementType type);
};

}  // namespace tansy
