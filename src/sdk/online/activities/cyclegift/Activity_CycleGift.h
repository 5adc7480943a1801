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

/// The configuration of the gifts, which comes from the in-app message that starts them.
struct ActivityConfig_CycleGift : ActivityConfigBase {
  ActivityConfig_CycleGift() = default;
  explicit ActivityConfig_CycleGift(const std::string& text);

  /// How long the gifts are available, in seconds.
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
  /// The key of the remote configuration that `remoteConfig` was read from. If that key has a value when the
  /// data is loaded, the value replaces the saved text.
  std::string remoteConfigKey;
  std::string displayName = "cycle_gift";
  /// The time until which the gifts are available; `DateTime::Min` if there were none yet.
  DateTime EndDate;

  int32_t DataVersion() const override { return 4; }
  void LoadFromLocal() override;
  void SaveToLocal() override;
  static Json GetLocalDataForCloudData();
  static void SetCloudDataToLocalData(const Json& record);
};

/// A series of gifts that an in-app message starts. The player can take each gift once, in the given order,
/// until the time is over. The caller of `ClaimReward` grants the gift. Unused by this game.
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

  /// Starts the activity. `config` is ignored, because the configuration is saved with the player's progress.
  void InitActivity(const std::string& config) override;
  /// Makes the gifts available that an in-app message describes. They replace the current gifts.
  void SaveNewCycleGiftPack(const Osprey::InAppMessage::InAppMessagePackData& pack);
  bool HasCycleGift() const;
  const CycleGiftPackInfo& GetCurrentInfo() const { return _cycleGiftPackInfo; }
  // `CanBuy` and `ClaimReward` also accept gifts that are no longer available. Check `HasCycleGift` first.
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
