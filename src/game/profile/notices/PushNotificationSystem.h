#pragma once

#include <string>

#include "base/DateTime.h"
#include "base/OrderedMap.h"
#include "base/RunState.h"

namespace tansy {

/// Calls the player back: when the game is left it plans notices for full energy, charged
/// generators and opened boxes, at most two on a day, and takes them back on return.
class PushNotificationSystem {
 public:
  static constexpr const char* key_EnergyFull = "key_EnergyFull";
  static constexpr const char* key_ChargeOver = "key_ChargeOver";
  static constexpr const char* key_OpenBox = "key_OpenBox";
  static constexpr int maxPushCount = 2;

  static PushNotificationSystem& Instance() { return *instance_; }

  /// Counts what was shown meanwhile, and cancels the rest.
  void InitSystem();
  void PushNotification();

 private:
  void LoadData();
  void FindAllCanPush();
  int ReturnLeftPushCount() const;
  void RefreshNeedPushData();
  void TryPush();
  /// Counts from 0 unless it is the day that is counted already.
  void BeginDay(const DateTime& day);
  void SaveData();

  int pushCountToday = 0;
  /// The day of that count.
  DateTime curTime;
  /// What is planned, and what could be.
  OrderedMap<std::string, DateTime> pushDataDic;
  OrderedMap<std::string, DateTime> allDic;
  int leftPushCount = 0;
  bool isLoaded_ = false;

  static inline RunState<PushNotificationSystem> instance_;
};

}  // namespace tansy
