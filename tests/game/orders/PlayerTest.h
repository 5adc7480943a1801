#pragma once

#include <functional>
#include <random>
#include <set>
#include <string>
#include <vector>

#include "game/board/items/MergeItemDefinition.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rules/MergeController.h"
#include "game/goals/daily/DailyTaskConfig.h"
#include "game/map/skins/SkinConfig.h"
#include "game/orders/SeenBoard.h"
#include "game/shell/services/AdManager.h"
#include "support/GameTest.h"

namespace tansy {

/// Plays the game by its rules alone, without panels. Chooses the actions that serve the customers with the
/// least work.
class PlayerTest : public GameTest, protected SeenBoard {
 public:
  struct Habits {
    /// Whether the player buys energy for gems while the price is low.
    bool buysEnergy = false;
    /// Whether the player merges, taps and sells without regard to what customers want.
    bool isCareless = false;
    /// The maximum number of videos in a day. The player watches them only while the energy isn't full.
    int videosADay = 3;
  };

 protected:
  using Cell = Osprey::IntVector2;
  using Category = MergeItemCategoryType;

  Habits habits_;

  /// Does the next useful action. Returns the seconds that it takes, or 0 if nothing can be done.
  float Act();
  /// Must be called at the start of each visit, so that the player looks for gifts first.
  void ComeIn() { looksAround_ = true; }
  /// Must be called at the end of each visit. Claims the goals that the last actions have reached.
  void Leave() {
    while (ClaimAGoal()) {
    }
  }
  /// Must be called at the start of each day, after the game has started.
  void OpenTheBoard();
  /// Returns the cheapest new look for a thing in the town that the player can still buy, or nullptr if they
  /// have all.
  static SkinConfig::ItemRef NextLook();

  // --- What has been done -------------------------------------------------------------------------

  int orders_ = 0, ordersForCoins_ = 0, goals_ = 0, looks_ = 0, sold_ = 0, stored_ = 0, bought_ = 0,
      videos_ = 0, gemPacks_ = 0;
  std::vector<std::string> storyTasks_;
  std::mt19937_64 draws_;

 private:
  // Each of these functions does one action of its kind, and returns false if there is none to do. The static
  // function only looks something up.
  bool TakeAGift();
  bool Watch(AdManager::ADTag tag, const std::function<void()>& take);
  bool ClaimAGoal();
  static bool HasGoal(dailyTaskType kind);
  bool ClaimAStage();
  bool OpenAParcel(const std::string& name);
  bool ClaimAPage();
  bool OpenAPresent();
  bool PayGems(int32_t price);
  bool TakeFromTheShop();
  bool TakeAnOffer();
  bool TakeFromTheRing();
  bool CatchBreath();
  bool HandInAnOrder();
  bool DoAStoryTask();
  bool BuyALook();
  bool BuyAHotThing();
  bool TakeAReward();
  bool PopABubble();
  bool Merge();
  bool TakeOutOfTheBag();
  bool UseAHelper();
  bool Improve(const ItemRef& tool);
  bool Sweep(const ItemRef& broom);
  bool TendAGuest();
  bool Feed(const ItemRef& guest);
  bool TapAGenerator();
  bool BuyABagSlot();
  bool SellASpare();
  bool MakeRoom();
  bool BuyEnergy();

  void Tap(const ItemRef& item);
  void Sell(const ItemRef& item);
  size_t Draw(size_t count) { return static_cast<size_t>(draws_() % count); }

  bool looksAround_ = false;
  int videosLeft_ = 0;
  Ref<MergeController> rules_;
};

}  // namespace tansy
