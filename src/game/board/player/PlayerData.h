#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/RunState.h"
#include "game/board/rewards/MergeRewardItem.h"

namespace tansy {

/// The player: experience and level, the switches of the sounds, and what was bought of
/// energy today. The game manager holds the one there is, and saves it.
class PlayerData {
 public:
  PlayerData(int32_t experience, int32_t level);

  /// All that was ever gained.
  int32_t Experience = 0;
  int32_t CurrentExpLevel = 1;
  bool IsEffectOn = true;
  bool IsMusicOn = true;
  bool IsHapticOn = true;
  DateTime firstPlayDate;
  bool isFirstEnterLevel = true;

  /// What is known of the purchases, whoever the player is.
  struct Purchases {
    /// The next purchase of energy is the free one.
    bool FirstBuyEnergy = true;
    int32_t BuyEnergyCount = 0;
    DateTime BuyEnergyTime;
    int32_t BuyEnergyChestCount = 0;
    DateTime BuyEnergyChestTime;
    DateTime BuyDailyEnergyTime;
    DateTime ReceiveDailySignTime;
  };
  static bool& FirstBuyEnergy() { return purchases_->FirstBuyEnergy; }
  static int32_t& BuyEnergyCount() { return purchases_->BuyEnergyCount; }
  static DateTime& BuyEnergyTime() { return purchases_->BuyEnergyTime; }
  static int32_t& BuyEnergyChestCount() { return purchases_->BuyEnergyChestCount; }
  static DateTime& BuyEnergyChestTime() { return purchases_->BuyEnergyChestTime; }
  static DateTime& BuyDailyEnergyTime() { return purchases_->BuyDailyEnergyTime; }
  static DateTime& ReceiveDailySignTime() { return purchases_->ReceiveDailySignTime; }

  /// What a cloud record holds. The first play date stays.
  void ResetData(int32_t experience, int32_t level, bool music, bool effect, bool haptic,
                 const std::string& firstSession);
  /// Saves it. The level stays until the rewards are collected.
  void AddExperience(int32_t delta);
  /// Whether the player can leave the level, and what that grants.
  bool CanCollectedExp(std::vector<MergeRewardItem>& rewards) const;
  /// One level up, with everything that comes with it.
  bool CollectedExpOneLevel();

  /// The experience with which the level began, what it takes, and what of that is there.
  int32_t CollectedExp() const;
  int32_t NextExpLevelNeedExp() const;
  int32_t UnCollectedExp() const;

 private:
  static inline RunState<Purchases> purchases_;
};

}  // namespace tansy
