#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "base/RunState.h"
#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

/// The player's experience and level, sound switches, energy purchases, name and portrait. `GameManager` owns
/// the only instance and saves it, except for the name, the portrait and the id, which are saved here.
class PlayerData {
 public:
  PlayerData(int32_t experience, int32_t level);

  /// Returns the player's level; 0 or 1 until the saved data is loaded.
  static int32_t Level();

  /// All experience that the player has gained since the beginning of the game.
  int32_t Experience = 0;
  int32_t CurrentExpLevel = 1;
  bool IsEffectOn = true;
  bool IsMusicOn = true;
  bool IsHapticOn = true;
  DateTime firstPlayDate;
  bool isFirstEnterLevel = true;

  /// The player's purchases of energy: how many they have made today, and when they made the last one. Shared
  /// by all instances of `PlayerData`, so that nothing is lost when `GameManager` creates a new one.
  struct Purchases {
    /// Whether the next purchase of energy is the first one, which is free.
    bool FirstBuyEnergy = true;
    int32_t BuyEnergyCount = 0;
    DateTime BuyEnergyTime;
    int32_t BuyEnergyChestCount = 0;
    DateTime BuyEnergyChestTime;
    /// Never set by this game. It is kept because saved games and the cloud contain it.
    DateTime BuyDailyEnergyTime;
    /// When the player last claimed a reward of the sign-in calendar.
    DateTime ReceiveDailySignTime;
  };
  static bool& FirstBuyEnergy() { return purchases_->FirstBuyEnergy; }
  static int32_t& BuyEnergyCount() { return purchases_->BuyEnergyCount; }
  static DateTime& BuyEnergyTime() { return purchases_->BuyEnergyTime; }
  static int32_t& BuyEnergyChestCount() { return purchases_->BuyEnergyChestCount; }
  static DateTime& BuyEnergyChestTime() { return purchases_->BuyEnergyChestTime; }
  static DateTime& BuyDailyEnergyTime() { return purchases_->BuyDailyEnergyTime; }
  static DateTime& ReceiveDailySignTime() { return purchases_->ReceiveDailySignTime; }

  /// Prices of energy in gems: the first entry is the price of the first purchase of the day, and so on. The
  /// last entry also applies to all further purchases.
  static const std::vector<int32_t> energyPriceList;
  static const std::vector<int32_t> energyChestPriceList;
  /// Returns the price of the next purchase of energy, in gems; 0 for the first purchase ever. Call
  /// `RefreshEnergyCurrentDay` before, so that the price starts again on a new day.
  static int32_t GetBuyEnergyPrice();
  static int32_t GetBuyEnergyChestPrice();
  /// Loads how often the player has bought energy today. The server's clock decides when a day begins.
  static void RefreshEnergyCurrentDay();
  /// Loads how often the player has bought an energy chest today. The server's clock decides when a day
  /// begins.
  static void RefreshEnergyChestCurrentDay();

  /// Returns the id of the player on this device. Creates and saves one if there is none.
  static std::string GetLocalPlayerID();
  /// Sets the player's id until the game is closed, without saving it.
  static void SetLocalPlayerID(const std::string& id);
  /// Returns the player's id, split into two lines.
  static std::string GetLocalPlayerIDDisplay();
  static std::string GetLocalPlayerName();
  /// Returns the default name of a player who hasn't chosen one: the last characters of the id.
  static std::string NameFor(const std::string& id);
  static void SetPlayerName(const std::string& name);
  /// Removes the name that the player has chosen, so that they have the default name again.
  static void ForgetPlayerName();
  static std::string GetLocalPlayerHeadIcon();
  static void SetLocalPlayerHeadIcon(const std::string& icon);

  /// Sets the values from a record in the cloud. Ignores the parameter `firstSession`, since the date of the
  /// player's first session never changes.
  void ResetData(int32_t experience, int32_t level, bool effect, bool music, bool haptic,
                 const std::string& firstSession);
  /// Loads the saved experience and level.
  void LoadExperience();
  /// Adds experience and saves it. The level doesn't rise before `CollectedExpOneLevel` is called.
  void AddExperience(int32_t delta);
  /// Returns whether the player has enough experience for the next level. Sets `rewards` to the rewards that
  /// they get when they reach it.
  bool CanCollectedExp(std::vector<MergeRewardItem>& rewards) const;
  /// Raises the player's level by one and grants the rewards for it. Returns false and does nothing if the
  /// player doesn't have enough experience.
  bool CollectedExpOneLevel();
  /// Key of the saved number of the new level whose panel hasn't opened yet. The panel waits while a cut
  /// scene or a tutorial runs, and the player may close the game in the meantime.
  static constexpr const char* MissedLevelKey = "SaveKey_LevelUp_Waiting";
  /// Opens the panel of the present level if the player closed the game before it could open.
  void CelebrateMissedLevel() const;

  /// Returns the total experience at which the current level begins.
  int32_t CollectedExp() const;
  /// Returns the experience that the player has to gain within the current level to reach the next one; 0 if
  /// the table has no row for the current level.
  int32_t NextExpLevelNeedExp() const;
  /// Returns the experience that the player has gained since the current level began.
  int32_t UnCollectedExp() const;

 private:
  /// Cached copies of saved texts about the player. Each is empty until it is first read or set.
  struct Profile {
    std::string LocalplayerID;
    std::string LocalPlayerName;
    std::string LocalPlayerHeadIcon;
  };

  static inline RunState<Purchases> purchases_;
  static inline RunState<Profile> profile_;
};

}  // namespace tansy
