#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/DateTime.h"
#include "game/economy/shop/PayPackDefinition.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

namespace Osprey::Timer {
class TimerBase;
}

/// When a pack is sold that brings another one for free, and what is in both.
struct OneAndOneGiftConfig {
  bool isOpen = false;
  int32_t openLv = 0;
  DateTime startTime, endTime;
  /// After how many days it comes back; below 1 it doesn't.
  int32_t cycle = 0;
  std::vector<MergeRewardItem> buyRewards, freeRewards;
};

/// Sells a pack, and gives a second one once the first was bought. The offer comes back every few
/// days, with both parts to take again.
class OneAndOneGiftPack : public Singleton<OneAndOneGiftPack> {
 public:
  /// The window of the present offer.
  DateTime startTime, endTime;
  bool isBuy = false;
  bool isClaimed_Free = false;
  bool isShow = false;
  /// There is something to buy or to take.
  bool hasPackOpen = false;
  std::vector<OneAndOneGiftConfig> giftConfigList;
  OneAndOneGiftConfig currentConfig;
  PayPackDefinition::PackRef payPack;

  /// Once, at the start of the game.
  void Init();
  void ParseConfig();
  void LoadData();
  void SaveData() const;
  /// Looks for the offer that is there now.
  void RefreshActivity();

  /// Grants the pack that is sold. False, and nothing happens, when there is none, or it was bought.
  bool Buy();
  void BuySuccessCallBack();
  /// Grants the other one. False before the first was bought, and the second time.
  bool ClaimFree();

 private:
  /// Whether an offer may begin anew, or only the one that the player knows is looked for.
  enum class Cycle { Present, Any };
  /// The first offer that was there at this moment, and isn't used up.
  bool TryOpen(const DateTime& moment, Cycle cycle);
  /// The makers have taken the offer away since the player bought its first pack.
  bool OpenOwed();
  void BeginCycle(const DateTime& start, const DateTime& end);
  void Open(const OneAndOneGiftConfig& config);

  std::shared_ptr<Osprey::Timer::TimerBase> endTimer;
};

}  // namespace tansy
