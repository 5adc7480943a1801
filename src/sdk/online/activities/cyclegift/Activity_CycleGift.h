#pragma once

#include <string>
#include <vector>

#include "base/RunState.h"
#include "sdk/online/activities/ActivityBase.h"

namespace tansy {

namespace Osprey::InAppMessage {
struct InAppMessagePackData;
}

struct CyclePack {
  std::string type;
  int32_t payID = 0;
  std::string pack_id = "cycle_pack";
  int32_t cost = 0;
  Osprey::RewardPacks::RewardPackContainer rewards;
};

/// What a message of the makers says of its gifts.
struct ActivityConfig_CycleGift : ActivityConfigBase {
  ActivityConfig_CycleGift() = default;
  explicit ActivityConfig_CycleGift(const std::string& text);

  /// In seconds.
  int32_t duration = 0;
  std::string title;
  std::vector<CyclePack> GiftPacks;

 private:
  void Read(const Json& json);
};

class ActivityData_CycleGift : public ActivityDataBase {
 public:
  int32_t currentIndex = 0;
  std::string remoteConfig;
  /// Where the configuration came from. While there is something, it holds.
  std::string remoteConfigKey;
  std::string displayName = "cycle_gift";
  /// `DateTime::Min` while no gifts are there.
  DateTime EndDate;

  int32_t DataVersion() const override { return 4; }
  void LoadFromLocal() override;
  void SaveToLocal() override;
  static Json GetLocalDataForCloudData();
  static void SetCloudDataToLocalData(const Json& record);
};

/// A row of gifts that a message of the makers begins. They are taken in turn, each once, until their
/// time is over. Whoever shows them grants them, and then says here that one was taken.
class Activity_CycleGift : public ActivityBase {
 public:
  static Activity_CycleGift& Instance() { return *instance_; }

  struct CycleGiftPackInfo {
    DateTime endDate;
    std::string title;
    int32_t currentIndex = 0;
    std::vector<CyclePack> cycleGiftPacks;
    std::string displayName;
  };

  ActivityConfig_CycleGift ActivityConfig;
  ActivityData_CycleGift ActivityData;

  /// The configuration comes with what was saved, so this one isn't looked at.
  void InitActivity(const std::string& config) override;
  /// Takes the place of the gifts that are there.
  void SaveNewCycleGiftPack(const Osprey::InAppMessage::InAppMessagePackData& pack);
  bool HasCycleGift() const;
  const CycleGiftPackInfo& GetCurrentInfo() const { return _cycleGiftPackInfo; }
  bool CanBuy(int32_t index) const;
  bool ClaimReward(int32_t index);

 private:
  void CleanCycleGiftPack();
  void RefreshInfo();
  void RefreshTimer();

  CycleGiftPackInfo _cycleGiftPackInfo;

  static inline RunState<Activity_CycleGift> instance_;
};

}  // namespace tansy
