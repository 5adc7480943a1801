#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "base/DateTime.h"
#include "base/Delegate.h"
#include "base/EnumNames.h"
#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "base/Vectors.h"
#include "sdk/foundation/bridge/KestrelSdkTypes.h"

namespace tansy {

/// The game's one front to rewarded videos. A player has a number of them, which comes back whole
/// an hour after the first one was watched.
class AdManager {
 public:
  /// Where a video is asked for. The service SDK knows the places by these names.
  enum class ADTag { Default, ChestRoom, Energy, RefreshDiscount, ShopDaily, ClearItemCD, CycleGift };

  /// How often the videos of one watch key were seen.
  struct ADData {
    std::string adKey;
    /// `DateTime::Min` before the first one.
    DateTime lastWatchDate;
    int32_t todayWatchTimes = 0;
    int32_t totalWatchTimes = 0;
  };

  /// The completion runs once, when the video has been watched to the end, and may outlive the panel
  /// that asked. A tip at the button says when there is no video. What is watched under a watch key
  /// is counted.
  static void PlayAd(Vec3 buttonWorldPos, ADTag tag, std::function<void()> completion,
                     const std::string& watchKey = "");
  /// Whether the player has videos left.
  static bool CanShowAD_Normal();
  static void MinusAdTimes();
  /// False, with no date and no counts, without a key.
  static bool TryGetADtWatchData(const std::string& watchKey, DateTime& lastWatchDate, int32_t& todayTimes,
                                 int32_t& totalTimes);

  /// A full-screen ad that brings nothing.
  static void PlayFullAd(ADTag tag);
  /// A rewarded ad between two screens: it costs none of the player's videos. Nothing happens when
  /// there is none.
  static void PlayInterstitial(ADTag tag, std::function<void()> completion, const std::string& watchKey = "");

  static inline RunState<int32_t> remainDiscountADTimes;
  /// When the first video since the last refill was watched; `DateTime::Min` before that.
  static inline RunState<DateTime> refreshLastDateTime;
  static inline RunState<bool> hasLoadData;
  static inline RunState<OrderedMap<std::string, ADData>> adDataDict;
  /// Hears what becomes of the ad that was asked for last. It stays when that is over, since the
  /// music pauses for every ad.
  static inline RunState<Delegate<Osprey::AdEventType, int, const std::string&, int>> completedCB;

 private:
  struct Request;
  static void Listen(Request request);
  static void OnWatched(Request& request, const std::string& tag);
  static void LoadBudget();
  static void SaveBudget();
  static void LoadADData(const std::string& watchKey);
  static void SaveADData(const std::string& watchKey);
};
ENUM_NAMES(AdManager::ADTag, Default, ChestRoom, Energy, RefreshDiscount, ShopDaily, ClearItemCD, CycleGift)

}  // namespace tansy
