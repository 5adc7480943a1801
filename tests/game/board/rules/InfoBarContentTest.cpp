/*
 * Checks what the info bar offers for an item: its state, the possible actions, the price and the
 * text. The cases put one item at a time on the board, change it and compare `InfoBarContent::Of`,
 * flattened to one line by `Offer`, with the expected line. The content depends on more than the
 * item itself, namely on the player's level and on other boxes that are opening.
 */
#include "game/board/rules/InfoBarContent.h"
#include "game/board/rules/RulesTest.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {
namespace {

using Osprey::Timer::TimerSystem;

class InfoBarContentTest : public RulesTest {
 protected:
  static void Empty(const ItemRef& item, double seconds) {
    // Both counters must be 0, since a charge that is already open would let the well give more
    // items instead of waiting.
    item->chargeRemainUseTimes = item->totalChargedCount = 0;
    item->ChargeFinishDate = TimerSystem::UtcNow().AddSeconds(seconds);
  }
  /// Returns the state, the actions and the price that the info bar shows, such as "1 / 9: Sell 5".
  static std::string Offer(const ItemRef& item) {
    const InfoBarContent content = InfoBarContent::Of(*item);
    std::string text = content.state + ":";
    for (const auto action : content.actions) text += " " + EnumText(action);
    if (content.price != 0) text += " " + std::to_string(content.price);
    return text + (content.openTime.empty() ? "" : " in " + content.openTime);
  }
};

TEST_F(InfoBarContentTest, EachStateOffersItsActionsAndPrice) {
  Define("Rose", [](MergeItemDefinition& rose) {
    rose.locKey_Name = "A rose";
    rose.locKey_Description = "{0} of love.";
    rose.locKey_Chain = "Flowers";
    rose.Level = rose.ChainPosition = 1;
    rose.SellValue = 5;
    rose.BubbleUnlockCost = 8;
    rose.UnLockCost = 3;
  });
  Define("Weed", [](MergeItemDefinition& weed) { weed.SellValue = 0; });
  Define("Well", [](MergeItemDefinition& well) {
    well.locKey_Name = "The well";
    well.CategoryType = Category::container;
    well.TotalChargeCount = well.CanSpawnCountByOneCharge = 1;
    well.ChargeLoopCDSecond = 3600;
    well.FinishChargeCost = 10;
  });
  Define("Chest", [](MergeItemDefinition& chest) {
    chest.locKey_Name = "A chest";
    chest.CategoryType = Category::finiteContainer;
    chest.TotalChargeCount = chest.CanSpawnCountByOneCharge = 1;
    chest.BoxOpenTime = 120;
    chest.FinishChargeCost = 4;
  });
  const auto bubble = [](const ItemRef& item) { item->IsInBubble = true; };
  const auto lock = [](const ItemRef& item) { item->IsLocked = true; };
  const auto open = [](const ItemRef& item) { item->StartOpenDelay(); };
  // A sale value of 0 turns Sell into Delete, and a locked item without an unlock cost offers
  // nothing. DoubleEnergy is there at level 11 but not at 10. The well costs 10 for a wait of 3600
  // s, so 5 for half of that and 1 for the last second.
  const struct {
    const char* name;
    std::function<void(const ItemRef&)> change;
    int32_t level;
    const char* offer;
  } cases[] = {
      {"Rose", nullptr, 1, "1 / 1: Sell 5"},
      {"Rose", bubble, 1, ": Unlock 8"},
      {"Rose", lock, 1, ": Unlock 3"},
      {"Weed", nullptr, 1, ": Delete"},
      {"Weed", lock, 1, ":"},
      {"Stone", nullptr, 99, ":"},
      {"Well", nullptr, 10, ":"},
      {"Well", nullptr, 11, ": DoubleEnergy"},
      {"Well", [](const ItemRef& well) { Empty(well, 1800); }, 11, "30:00: ClearCD 5"},
      {"Well", [](const ItemRef& well) { Empty(well, 1); }, 11, "01: ClearCD 1"},
      {"Chest", nullptr, 1, ": OpenBox in 2m"},
      {"Chest", open, 1, "02:00: ClearCD 4"},
      {"Chest", lock, 1, ": in 2m"},
  };
  for (const auto& one : cases) {
    GameManager::Instance()->playerData->CurrentExpLevel = one.level;
    // Each item takes the place of the last one in the same cell, so the chest opened in one case
    // can't block the next chest.
    const ItemRef item = Put(one.name, {1, 1});
    if (one.change) one.change(item);
    EXPECT_EQ(Offer(item), one.offer) << one.name;
  }

  const ItemRef rose = Put("Rose", {1, 1});
  // The `{0}` of the description is filled with the level.
  EXPECT_EQ(InfoBarContent::Of(*rose).text, "A rose, Level 1 of love.");
  rose->IsInBubble = true;
  EXPECT_EQ(InfoBarContent::Of(*rose).text, "In a bubble: A rose, it pops soon. Catch it!");
  const ItemRef well = Put("Well", {1, 1});
  Empty(well, 1800);
  EXPECT_EQ(InfoBarContent::Of(*well).text, "The well, good things take time.");

  // While one box is opening, no other box can be opened.
  const ItemRef other = Put("Chest", {2, 1});
  Put("Chest", {1, 1})->StartOpenDelay();
  EXPECT_EQ(Offer(other), ":");
  EXPECT_EQ(InfoBarContent::Of(*other).text, "A chest, boxes open one at a time. Patience!");
}

}  // namespace
}  // namespace tansy
