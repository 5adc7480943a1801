#pragma once

#include <string>

#include "base/DateTime.h"
#include "base/OrderedMap.h"
#include "base/RunState.h"

namespace tansy {

/// Plans local notifications when the player leaves the game. They say that the energy is full, that all
/// generators on the board can give items again, or that a box on the board has opened. The player gets at
/// most two a day. The notifications are cancelled when the player returns.
class PushNotificationSystem {
 public:
  static constexpr const char* key_EnergyFull = "key_EnergyFull";
  static constexpr const char* key_ChargeOver = "key_ChargeOver";
  static constexpr const char* key_OpenBox = "key_OpenBox";
  static constexpr int maxPushCount = 2;

  static PushNotificationSystem& Instance() { return *instance_; }

  /// Called when the player starts the game or returns to it. Counts the notifications that the phone has
  /// shown in the meantime, and cancels the others.
  void InitSystem();
  /// Plans the notifications. Called when the player leaves the game.
  void PushNotification();

 private:
  void LoadData();
  void FindAllCanPush();
  int ReturnLeftPushCount() const;
  /// Chooses the notifications to plan: all from `allDic`, or `leftPushCount` random ones if there are more.
  void RefreshNeedPushData();
  void TryPush();
  /// Sets `pushCountToday` to 0 if it was counted on another day than `day`.
  void BeginDay(const DateTime& day);
  void SaveData();

  int pushCountToday = 0;
  /// The day on which the notifications in `pushCountToday` were shown.
  DateTime curTime;
  /// Times at which the planned notifications will be shown, by notification key.
  OrderedMap<std::string, DateTime> pushDataDic;
  /// Times of all notifications that would be useful to the player, by notification key. At most two a day
  /// are chosen from them and planned.
  OrderedMap<std::string, DateTime> allDic;
  int leftPushCount = 0;
  bool isLoaded_ = false;

  static inline RunState<PushNotificationSystem> instance_;
};

}  // namespace tansy
