/*
 * Plays out single special items on an otherwise empty board by calling the merge controller
 * directly; only the last test opens the board's screen. Clear, which the constructor also calls,
 * replaces the controller and empties the board. Then Put places items, Tap and Feed act on them,
 * and the results are read back from the board's map. After a Restart or Kill, Open has to run
 * again before rules_ can be used. Clear leaves the bag alone, and the test of the three days
 * relies on that.
 */
#include <algorithm>

#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rules/MergeController.h"
#include "game/board/tips/ShowItemInfo.h"
#include "game/board/tips/UIPanel_ShowTip.h"
#include "game/board/view/MergeItem.h"
#include "game/board/view/SwallowItem.h"
#include "game/board/view/UIPanel_Merge.h"
#include "support/GameTest.h"
#include "support/MainBoard.h"

namespace tansy {
namespace {

/// Tests special items of the game on an empty board. Helpers are tools such as the broom. Guests are
/// animals and people who give the player items, often in return for food.
class GuestsTest : public GameTest, protected MainBoard {
 protected:
  // The board's columns run from 1 to 7 and its rows from 1 to 9, so this cell is the centre and
  // has neighbours on all sides.
  static constexpr Cell Middle{4, 5};
  static constexpr float Minute = 60, Day = 24 * 60 * Minute;

  GuestsTest() { Clear(); }

  void Open() {
    MergeLevelManager::Instance().ChangeMergeLevelByLevelType(MergeLevelManager::MapName_Main);
    rules_ = Scene::Create("Rules")->Add<MergeController>();
    rules_->SetMergeSystem({});
    rules_->AddEvent_CreateItem();
  }
  void Clear() {
    // The first call comes from the constructor, when there is no controller to destroy yet.
    if (rules_) rules_->Object().Destroy();
    Open();
    Board().itemDataDict.Clear();
  }

  static ItemRef Put(const std::string& name, Cell cell = Middle) { return MainBoard::Put(name, cell); }
  // Hides GameTest::Tap, which taps an object on the screen. The clicks go to the given item even
  // if an earlier click has taken it off the board, so callers may ask for more taps than the item
  // can use.
  void Tap(const ItemRef& item, int times) {
    for (int i = 0; i < times; ++i) rules_->OnClickSelectItem(item);
  }
  /// Gives the guest all the food that it wants now.
  void Feed(const ItemRef& guest) {
    // Loops over a copy, so the guest can change its own map while it eats. Each dish is first put
    // on the corner cell and then merged into the guest.
    const auto recipe = guest->curSwallowItemDic;
    for (const auto& [dish, count] : recipe)
      for (int i = 0; i < count; ++i) rules_->TryMergeItem(Put(dish, {1, 1}), guest->GridPos);
  }
  /// Returns the item in the middle cell of the board and the number of other items, such as "Coin_2 + 3".
  static std::string Left() {
    const ItemRef there = At(Middle);
    // With Coin_2 in the middle and three more items, the count is 4, and 4 - 1 gives "Coin_2 +
    // 3". If the middle is empty, nothing is subtracted.
    const size_t others = Board().itemDataDict.Count() - (there ? 1 : 0);
    return (there ? there->PrefabName : "nothing") + " + " + std::to_string(others);
  }
  static std::vector<std::string> Guests() {
    std::vector<std::string> guests;
    for (const auto& [cell, item] : Board().itemDataDict)
      if (item->PrefabName.starts_with("Guest_")) guests.push_back(item->PrefabName);
    return guests;
  }

  Ref<MergeController> rules_;
};

TEST_F(GuestsTest, AfterThreeDaysOnlyTheHenIsLeft) {
  // Added once, before the loop. Clear doesn't touch the bag, so both rounds expect this same pig
  // to be there still. Guests() looks only at the board and doesn't count it.
  Board().AddToStorePackList(MergeItemData::Create("Guest_Pig", {1, 1}));
  for (const bool isAway : {false, true}) {
    SCOPED_TRACE(isAway ? "away" : "at the board");
    Clear();
    Cell cell{1, 1};
    // The guests take the columns 1 to 7 of the first row, which is exactly the width of the
    // board.
    for (const auto& [name, definition] : *MergeItemDefinition::TotalDefinitionsDict)
      if (name.starts_with("Guest_")) Put(name, {cell.x++, 1});
    ASSERT_EQ(Guests().size(), 7u);
    Run(0.1f);
    // The three days pass either while the game is closed or in a single step with the board open.
    // Both ways must end with the same guests.
    if (isAway) {
      Restart(3 * Day + Minute);
      Open();
    } else {
      Engine::Step(3 * Day);
    }
    Run(3);
    ASSERT_EQ(Guests(), std::vector<std::string>{"Guest_Hen"});
    EXPECT_EQ(Board().storePackList.size(), 1u) << "A guest has left the bag.";
    const auto hen = std::ranges::find_if(
        Board().itemDataDict, [](const auto& entry) { return entry.second->PrefabName == "Guest_Hen"; });
    // The taps replace the hen's entry in the map. So its cell is copied first, and Tap gets its
    // own reference to the item instead of one into the map.
    const Cell nest = hen->first;
    Tap(ItemRef(hen->second), 3);
    EXPECT_EQ(At(nest)->PrefabName, "B_a4");
  }
}

TEST_F(GuestsTest, GuestsAndHelpersDoWhatTheirTextsPromise) {
  const auto eat = [this](const ItemRef& guest) { Feed(guest); };
  // The seconds are captured by value, because the returned function runs after this call has
  // ended. A wait of 10 minutes takes 602 seconds in all: one second, the long step, and one more
  // second.
  const auto wait = [](float seconds) {
    return [seconds](const ItemRef& /*item*/) {
      for (const float step : {1.0f, seconds, 1.0f}) Engine::Step(step);
    };
  };
  // Each row is one case: `before` prepares the item and may be null, then the item in the middle
  // gets the taps, and `left` is the text expected from Left(). Nine taps are more than an item
  // has to give, so these rows also show that it stops by itself.
  const struct {
    const char* name;
    std::function<void(const ItemRef&)> before;
    int taps;
    const char* left;
  } cases[] = {
      {"Guest_Hen", nullptr, 9, "Guest_Hen + 0"},
      {"Guest_Hen", wait(10 * Minute), 9, "B_a4 + 3"},
      {"Helper_Dough", nullptr, 9, "nothing + 3"},
      {"Helper_Dough", wait(10 * Minute), 9, "nothing + 2"},
      {"Helper_Dough",
       [&](const ItemRef& dough) {
         // The dough must give as much after the game was killed as in the row above, so its age
         // has to survive in the save.
         wait(10 * Minute)(dough);
         Kill();
         Open();
       },
       9, "nothing + 2"},
      {"Helper_Dough",
       [this](const ItemRef& /*dough*/) {
         // The timer vanishes when it is tapped, as its own row shows, so it isn't among the three
         // others. The dough gives as many items as fresh dough, not the two that it gives after
         // ten minutes.
         Engine::Step(1);
         Tap(Put("Helper_EggTimer", {1, 1}), 1);
         Engine::Step(1);
       },
       9, "nothing + 3"},
      {"Helper_Trunk", nullptr, 3, "Coin_2 + 3"},
      {"Helper_Radio", nullptr, 1, "Helper_Radio + 0"},
      {"Helper_EggTimer", nullptr, 1, "nothing + 0"},
      {"Guest_Rabbit", nullptr, 9, "Guest_Rabbit + 0"},
      {"Guest_Rabbit", eat, 9, "nothing + 3"},
      {"Guest_Pig", eat, 9, "Guest_Pig + 2"},
      {"Guest_Critic", eat, 9, "Guest_Critic + 2"},
      {"Guest_Cat", nullptr, 9, "Guest_Cat + 6"},
      {"Guest_Cat", wait(3), 9, "Guest_Cat + 7"},
      {"Guest_Magpie", wait(3), 9, "Guest_Magpie + 1"},
      {"Guest_Bees",
       [this](const ItemRef& bees) {
         // The bees get no taps at all. Three meals with three seconds after each are enough for
         // the whole result.
         for (int tulip = 0; tulip < 3; ++tulip) {
           Feed(bees);
           for (int i = 0; i < 3; ++i) Engine::Step(1);
         }
       },
       0, "Energy_2 + 6"},
  };
  for (const auto& one : cases) {
    Clear();
    Put(one.name);
    if (one.before) one.before(At(Middle));
    // Looks up the middle cell again, because `before` may have reloaded the board or changed what
    // stands there.
    Tap(At(Middle), one.taps);
    EXPECT_EQ(Left(), one.left) << one.name << " after " << one.taps << " taps";
  }

  // The broom removes a cobweb and opens the boxes beside it. The clover raises an item by one level. Unlike
  // the tool "Joker", it also works on gems.
  Clear();
  Put("A_a1")->IsLocked = true;
  Put("A_a2", {5, 5})->IsInBox = true;
  rules_->TryMergeItem(Put("Helper_Broom", {1, 1}), Middle);
  EXPECT_TRUE(At(Middle)->IsFree() && At({5, 5})->IsFree());
  Put("Gem_1");
  rules_->TryMergeItem(Put("Helper_Clover", {1, 1}), Middle);
  EXPECT_EQ(At(Middle)->PrefabName, "Gem_2");
}

TEST_F(GuestsTest, HelpersWorkOnlyOnTheBoard) {
  // Reads the controller's flag anew on each call, so the same check works before and after the
  // helper moves.
  const auto helps = [this](const std::string& name) {
    return name == "Helper_Rainbow" ? rules_->IsInNoCDTime : rules_->hasExtraRewardBuff;
  };
  for (const std::string name : {"Helper_Rainbow", "Helper_TipJar"}) {
    const ItemRef helper = Put(name);
    EXPECT_TRUE(helps(name)) << name;
    // Takes the helper off the board before it goes into the bag, so that it is never in two
    // places. Its effect may last a moment longer, hence the wait of 1.1 seconds, but it has to
    // return at once when the helper does.
    Board().ChangeItemData(Middle, nullptr, true);
    Board().AddToStorePackList(helper);
    Run(1.1f);
    EXPECT_FALSE(helps(name)) << name << " still works although it is in the bag";
    rules_->StorePackUIReturnMap(Middle, helper);
    EXPECT_TRUE(helps(name)) << name << " doesn't work after it was put back on the board";
    // After half an hour, both the effect and the helper itself must be gone.
    Engine::Step(30 * Minute);
    Run(1.1f);
    EXPECT_FALSE(helps(name) || At(Middle)) << name;
  }
}

TEST_F(GuestsTest, TipAndInfoBarShowTheGuestsCurrentState) {
  const ItemRef pig = Put("Guest_Pig"), other = Put("Guest_Pig", {1, 1}), hen = Put("Guest_Hen", {1, 2});
  for (const ItemRef& item : {pig, other}) {
    // Replaces the food that the pig got when it was created, so that the expected counts are
    // fixed: three of A_a2 and one of C_a2.
    item->curSwallowItemDic.Clear();
    item->SetSwallowDic({{{"A_a2", 3}, {"C_a2", 1}}}, {});
  }
  pig->SwallowMergeItem("A_a2");
  pig->SwallowMergeItem("C_a2");
  // The screen brings its own controller, which is used from here on.
  rules_->Object().Destroy();
  const Ref<UIPanel_Merge> screen = Show<UIPanel_Merge>();
  const auto select = [&screen](const ItemRef& item) { screen->mergeController->SetCurrentSelectData(item); };
  // Opens the tip, reads one entry per dish and closes the tip again, so that the next call starts
  // afresh. A finished dish shows a mark instead of its count. Without a tip, the result is empty
  // and the comparison fails.
  const auto counts = [&] {
    GameTest::Tap(screen->btn_ItemTips->Object());
    Run(1);
    Ref<UIPanel_ShowTip> tip;
    std::string counts;
    if (!UISystem::Instance().TryGetUI("UIPanel_ShowTip", tip)) return counts;
    for (const Ref<SceneObject>& dish : tip->dishes) {
      const Ref<SwallowItem> row = dish->Get<SwallowItem>();
      counts += row->_itemComplete->ActiveSelf() ? "done " : row->_itemCout->GetText() + " ";
    }
    GameTest::Tap(tip->btn_Close->Object());
    Run(1);
    return counts;
  };
  select(pig);
  EXPECT_EQ(counts(), "1/3 done ");
  select(other);
  EXPECT_EQ(counts(), "0/3 0/1 ") << "The info bar shows the counts of the other pig.";
  EXPECT_EQ(screen->showTip_State->GetText(), "2d");

  select(hen);
  const Ref<Node> snore = hen->ItemGO->mainIconSprite->GetNode().FindChild("Snore");
  EXPECT_TRUE(snore->Object().ActiveSelf());
  // Matches the hen's rows in the table above: she gives nothing at first and wakes up within ten
  // minutes.
  Engine::Step(10 * Minute);
  Run(1.1f);
  EXPECT_FALSE(snore->Object().ActiveSelf());
}

}  // namespace
}  // namespace tansy
