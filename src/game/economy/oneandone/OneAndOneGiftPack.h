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

/// An offer with two packs: if the player buys the first, they get the second for free. The offer is repeated
/// every few days. Both packs can then be taken again.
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
  /// Finds the offer that is available now, and lets the player take its packs. Doesn't open a panel.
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
  /// Which offers `TryOpen` can choose. `Present`: only the offer whose period is saved in `startTime` and
  /// `endTime`. `Any`: also a new offer.
  enum class Cycle { Present, Any };
  /// Finds the first configured offer that runs at `moment`, and lets the player take its packs. Skips an
  /// offer if the player has already taken both of its packs. Returns false if no offer is left.
  bool TryOpen(const DateTime& moment, Cycle cycle);
  /// Makes the free pack available to a player who has bought the first pack, even if the offer has been
  /// removed from the configuration since then. Returns false if no rewards are saved for the free pack.
  bool OpenOwed();
  void BeginCycle(const DateTime& start, const DateTime& end);
  void Open(const OneAndOneGiftConfig& config);

  std::shared_ptr<Osprey::Timer::TimerBase> endTimer;
};

}  // namespace tansy
