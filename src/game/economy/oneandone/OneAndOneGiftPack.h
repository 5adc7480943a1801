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

/// The configuration of an offer with two packs: its period and its rewards.
struct OneAndOneGiftConfig {
  bool isOpen = false;
  int32_t openLv = 0;
  DateTime startTime, endTime;
  /// Days from one start of the offer to the next. If below 1, the offer isn't repeated.
  int32_t cycle = 0;
  std::vector<MergeRewardItem> buyRewards, freeRewards;
};

/// An offer with two packs: if the player buys the first, they get the second for free, until the offer ends.
/// The offer is repeated every few days. Both packs can then be taken again.
class OneAndOneGiftPack : public Singleton<OneAndOneGiftPack> {
 public:
  /// The period of the current offer.
  DateTime startTime, endTime;
  bool isBuy = false;
  bool isClaimed_Free = false;
  bool isShow = false;
  /// Whether the player can buy or take a pack now.
  bool hasPackOpen = false;
  std::vector<OneAndOneGiftConfig> giftConfigList;
  OneAndOneGiftConfig currentConfig;
  PayPackDefinition::PackRef payPack;

  /// Called once, at the start of the game.
  void Init();
  void ParseConfig();
  void LoadData();
  void SaveData() const;
  /// Finds the first configured offer that is available now, and lets the player take its packs. Skips an
  /// offer if the player has already taken both. Doesn't open a panel.
  void RefreshActivity();

  /// Grants the first pack. Returns false and does nothing if there is no offer, or if the pack was already
  /// bought.
  bool Buy();
  /// Saves that the first pack was bought, but doesn't grant it. Called by `Buy`.
  void BuySuccessCallBack();
  /// Grants the free pack. Returns false and does nothing if the first pack wasn't bought yet, or if the free
  /// pack was already taken.
  bool ClaimFree();

 private:
  /// Starts a new period, in which both packs can be taken again.
  void BeginCycle(const DateTime& start, const DateTime& end);
  void Open(const OneAndOneGiftConfig& config);

  std::shared_ptr<Osprey::Timer::TimerBase> endTimer;
};

}  // namespace tansy
