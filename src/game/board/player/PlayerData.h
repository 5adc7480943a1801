#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/RunState.h"
#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

/// The player: experience and level, the switches of the sounds, what was bought of energy
/// today, name and picture. The game manager holds the one there is, and saves it; only the
/// name, the picture and the id are saved here.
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

  /// In gems, by how much was bought today; from the last price on it stays.
  static const std::vector<int32_t> energyPriceList;
  static const std::vector<int32_t> energyChestPriceList;
  /// 0 for the first purchase ever.
  static int32_t GetBuyEnergyPrice();
  static int32_t GetBuyEnergyChestPrice();
  /// A new day of the server's clock begins with the first price again.
  static void RefreshEnergyCurrentDay();
  static void RefreshEnergyChestCurrentDay();

  /// What the player is called in lists and on this phone. An id is made when there is none.
  static std::string GetLocalPlayerID();
  /// Only for this run.
  static void SetLocalPlayerID(const std::string& id);
  /// On two lines.
  static std::string GetLocalPlayerIDDisplay();
  static std::string GetLocalPlayerName();
  /// What somebody goes by until a name is chosen: the end of the id.
  static std::string NameFor(const std::string& id);
  static void SetPlayerName(const std::string& name);
  /// As before one was chosen.
  static void ForgetPlayerName();
  static std::string GetLocalPlayerHeadIcon();
  static void SetLocalPlayerHeadIcon(const std::string& icon);

  /// What a cloud record holds. The first play date stays.
  void ResetData(int32_t experience, int32_t level, bool effect, bool music, bool haptic,
                 const std::string& firstSession);
  /// Takes over what is saved of experience and level.
  void LoadExperience();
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
  /// Empty until they are asked for.
  struct Profile {
    std::string LocalplayerID;
    std::string LocalPlayerName;
    std::string LocalPlayerHeadIcon;
  };

  static inline RunState<Purchases> purchases_;
  static inline RunState<Profile> profile_;
};

}  // namespace tansy
