#pragma once

#include "engine/core/Clock.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rewards/RewardBoxManager.h"
#include "game/shell/wallet/Currencies.h"
#include "support/GameTest.h"

namespace tansy {

/// What the player owns, or how much of each a purchase adds. `things` is the number of items in the reward
/// box.
struct Purse {
  int gems = 0, energy = 0, coins = 0, things = 0;
  friend bool operator==(const Purse&, const Purse&) = default;
  friend void PrintTo(const Purse& purse, std::ostream* out) {
    *out << purse.gems << " gems, " << purse.energy << " energy, " << purse.coins << " coins, "
         << purse.things << " things";
  }
};

class PurchaseTest : public GameTest {
 protected:
  static Purse Owned() {
    const auto* box = RewardBoxManager::Instance().rewardItemDic.Find(MergeLevelManager::MapName_Main);
    return {Currencies::Gems(), Currencies::Energy(), Currencies::Coins(),
            box ? static_cast<int>(box->size()) : 0};
  }
  static Purse Since(const Purse& before) {
    const Purse now = Owned();
    return {now.gems - before.gems, now.energy - before.energy, now.coins - before.coins,
            now.things - before.things};
  }
  /// Moves the phone's clock forward by an hour and then back again. Restarts the game after each change.
  void PlayWithTheClock() {
    Run(0.2f);
    Clock::ShiftDevice(TimeSpan::FromHours(1));
    Restart();
    Clock::ShiftDevice(TimeSpan::FromHours(-1));
    Restart();
  }
};

}  // namespace tansy
