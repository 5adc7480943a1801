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

/// Shows ads. The player can watch a limited number of rewarded videos. An hour after the first of them, the
/// full number is available again.
class AdManager {
 public:
  /// The place in the game where an ad is requested. The service SDK knows the places by these names.
  enum class ADTag { Default, ChestRoom, Energy, RefreshDiscount, ShopDaily, ClearItemCD, CycleGift };

  /// How often the player has watched videos for one purpose. The purpose is the `watchKey` that callers pass
  /// to `PlayAd`.
  struct ADData {
    std::string adKey;
    /// Time at which the last video was watched; `DateTime::Min` if there was none.
    DateTime lastWatchDate;
    int32_t todayWatchTimes = 0;
    int32_t totalWatchTimes = 0;
  };

  /// Shows a rewarded video. Calls `completion` once, when the player has watched the video to the end; the
  /// panel that requested it may be closed by then. If there is no video, a tip at the button says so. Videos
  /// with a `watchKey` are counted under this key.
  static void PlayAd(Vec3 buttonWorldPos, ADTag tag, std::function<void()> completion,
                     const std::string& watchKey = "");
  /// Whether the player may watch another rewarded video. If not, they must wait until an hour has passed
  /// since the first video.
  static bool CanShowAD_Normal();
  static void MinusAdTimes();
  /// Reads how often, and when, the videos of a key were watched. Returns false if the key is empty.
  /// Unused by this game.
  static bool TryGetADtWatchData(const std::string& watchKey, DateTime& lastWatchDate, int32_t& todayTimes,
                                 int32_t& totalTimes);

  /// Shows a full-screen ad without a reward. Unused by this game.
  static void PlayFullAd(ADTag tag);
  /// Shows a rewarded ad between two screens. It doesn't count against the limit of rewarded videos. Does
  /// nothing if there is no ad. Unused by this game.
  static void PlayInterstitial(ADTag tag, std::function<void()> completion, const std::string& watchKey = "");

  /// How many rewarded videos are left. `CanShowAD_Normal` loads the number, and resets it after an hour.
  static inline RunState<int32_t> remainDiscountADTimes;
  /// Time of the first rewarded video that counts against the current limit; `DateTime::Min` if there is
  /// none. An hour later, the full number of videos is available again.
  static inline RunState<DateTime> refreshLastDateTime;
  static inline RunState<bool> hasLoadData;
  static inline RunState<OrderedMap<std::string, ADData>> adDataDict;
  /// Listener for the events of the last requested ad. It stays registered when the ad is over, because it
  /// also pauses the music during ads that have no listener of their own, such as those of `PlayFullAd`.
  static inline RunState<Delegate<Osprey::AdEventType, int, const std::string&, int>> completedCB;

 private:
  struct Request;
  static void HandleAdEvents(Request request);
  static void OnWatched(Request& request, const std::string& tag);
  static void LoadBudget();
  static void SaveBudget();
  static void LoadADData(const std::string& watchKey);
  static void SaveADData(const std::string& watchKey);
};
ENUM_NAMES(AdManager::ADTag, Default, ChestRoom, Energy, RefreshDiscount, ShopDaily, ClearItemCD, CycleGift)

}  // namespace tansy
