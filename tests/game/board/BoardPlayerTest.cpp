#include <algorithm>
#include <cmath>
#include <random>
#include <set>

#include "game/board/items/MergeItemDefinition.h"
#include "game/board/items/MergeTwoSystem.h"
#include "game/board/player/PlayerData.h"
#include "game/board/record/MapDefinition.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rewards/RewardBoxManager.h"
#include "game/board/rules/MergeController.h"
#include "game/board/view/MergeGrid.h"
#include "game/board/view/MergeItem.h"
#include "game/board/view/UIPanel_Merge.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/wallet/Currencies.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

/// Plays the game's own board at random with a finger. Every item has a worth. One energy produces an item
/// worth 1, and two equal items merge into one that is worth their sum. Selling an item pays its worth, and
/// freeing it from its bubble costs as much. So the sum of all worths only changes if something is lost or
/// doubled.
class BoardPlayerTest : public GameTest {
 protected:
  using Cell = Osprey::IntVector2;
  using ItemRef = std::shared_ptr<MergeItemData>;
  using Category = MergeItemCategoryType;
  static constexpr int Plenty = 1'000'000;

  void Begin(uint64_t seed) {
    draws_.seed(seed);
    RestartWithoutMessages();
    SetWorths();
    for (const CurrencyID currency : {CurrencyID::Coins, CurrencyID::Gems, CurrencyID::Energy})
      Currencies::SetCurrencyAmount(currency, Plenty);
    Currencies::SaveData(true);
    Open();
    sum_ = Sum();
  }

  static void SetWorths() {
    MergeTwoSystem::UnlockDoubleEnergy() = true;
    GameManager::Instance()->playerData->CurrentExpLevel = 12;
    const auto all = *MergeItemDefinition::TotalDefinitionsDict;
    for (const auto& [name, definition] : all) {
      auto tuned = std::make_shared<MergeItemDefinition>(*definition);
      tuned->fixedSpawnList.clear();
      tuned->BubbleDieOutputPrefab.clear();
      // Items give no experience here. Otherwise, the player would reach new levels, and the gifts for them
      // would change the sum of all worths.
      if (definition->Strength.name == "exp") tuned->Strength.num = 0;
      if (IsThing(*definition)) {
        tuned->SellValue = tuned->BubbleUnlockCost = WorthOf(*definition);
        tuned->BubbleEqul = 10;
        tuned->DieTime = 20;
      }
      const auto next = all.Get(definition->MergeOutputPrefab);
      if (!IsThing(*definition) || (next && !IsThing(*next))) {
        // Forbid merges whose result could be worth more or less than the two merged items.
        tuned->CanMerge = false;
        tuned->MergeOutputPrefab.clear();
      }
      if (definition->CategoryType == Category::container) tuned->PondId = "A_a1";
      if (definition->CategoryType == Category::finiteContainer) tuned->PondId = "A_b1";
      MergeItemDefinition::TotalDefinitionsDict->Set(name, tuned);
    }
    // The boards have to be read again, because they refer to the old definitions.
    MapDefinition::Init();
    MergeLevelManager::Instance().InitManager();
  }

  static bool IsThing(const MergeItemDefinition& definition) {
    return definition.CategoryType == Category::simple && definition.HasChain();
  }
  static int32_t WorthOf(const MergeItemDefinition& thing) { return 1 << (thing.Level - 1); }
  static int64_t WorthOf(const MergeItemData& item) {
    const MergeItemDefinition& definition = *item.Definition;
    if (definition.CategoryType == Category::finiteContainer)
      return item.chargeRemainUseTimes + item.totalChargedCount * definition.CanSpawnCountByOneCharge;
    // Coins and gems on the board are worth the amount that the player gets for a tap. Stars only give
    // experience.
    if (definition.CategoryType == Category::consumable)
      return definition.Strength.name == "exp" ? 0 : definition.Strength.num;
    return IsThing(definition) && !item.IsInBubble ? WorthOf(definition) : 0;
  }

  static MergeMapData& Board() {
    return *MergeLevelManager::Instance().totalMapDataDict.At(MergeLevelManager::MapName_Main);
  }
  static std::vector<std::string>& Gifts() {
    return RewardBoxManager::Instance().rewardItemDic[MergeLevelManager::MapName_Main];
  }
  static std::vector<ItemRef> Items() {
    std::vector<ItemRef> all;
    for (const auto& [cell, item] : Board().itemDataDict) all.push_back(item);
    for (const auto* const list : {&Board().bubbleDataList, &Board().storePackList,
                                   &Board().containerPackList, &Board().toolsPackList})
      all.insert(all.end(), list->begin(), list->end());
    return all;
  }
  static int64_t Sum() {
    int64_t sum = int64_t{Currencies::Coins()} + Currencies::Gems() + Currencies::Energy();
    for (const ItemRef& item : Items()) sum += WorthOf(*item);
    for (const std::string& gift : Gifts()) sum += WorthOf(*MergeItemData::Create(gift, {1, 1}));
    return sum;
  }

  /// Checks that the sum of all worths is unchanged, and that each item is in one place and has its view.
  void Check() {
    EXPECT_EQ(Sum(), sum_)
        << "The sum of all worths has changed, so something was lost or doubled. If a rule gives or takes "
           "something on purpose, the test has to add it to `sum_`.";
    std::set<const void*> seen;
    for (const ItemRef& item : Items())
      EXPECT_TRUE(seen.insert(item.get()).second) << "An item is in two places.";
    for (const auto& [cell, item] : Board().itemDataDict) {
      EXPECT_EQ(item->GridPos, cell);
      EXPECT_TRUE(Board().gridDataDict.Has(cell));
      EXPECT_TRUE(item->ItemGO && item->ItemGO->ItemData == item)
          << cell.ToString() << " " << item->PrefabName;
    }
  }
  /// Waits until nothing moves, then checks that each item's view is on its cell and that there are no other
  /// views.
  void CheckAtRest() {
    const MergeController& rules = *screen_->mergeController;
    const auto hasOthers = [&] {
      return rules.mapRoot->ChildCount() + rules.dragPanelTran->ChildCount() != Board().itemDataDict.Count();
    };
    Run(1.5f);
    // A bubble can burst at any moment. Its view then takes a while to disappear.
    for (int i = 0; i < 3 && hasOthers(); ++i) Run(1);
    EXPECT_FALSE(hasOthers());
    for (const auto& [cell, item] : Board().itemDataDict) {
      const Vec3 home = Board().gridDataDict.At(cell).GridGO->GetNode().Position();
      EXPECT_TRUE(item->ItemGO && glm::length(item->ItemGO->GetNode().Position() - home) < 0.01f)
          << cell.ToString() << " " << item->PrefabName;
    }
  }

  void Open() {
    MergeLevelManager::Instance().ShowMergePanelByLevelType(MergeLevelManager::MapName_Main);
    Run(1.5f);
    ASSERT_TRUE(UISystem::Instance().TryGetUI("UIPanel_Merge", screen_));
  }
  void KillAndReturn() {
    Kill();
    SetWorths();
    EXPECT_EQ(Sum(), sum_);
    Open();
  }

  int Draw(int count) { return static_cast<int>(draws_() % static_cast<uint64_t>(count)); }
  Cell AnyCell() { return {1 + Draw(7), 1 + Draw(9)}; }
  static Vec2 PixelOf(Cell cell) { return MiddleOf(Board().gridDataDict.At(cell).GridGO->Object()); }

  void Carry() {
    const auto& items = Board().itemDataDict;
    if (items.Empty()) return;
    const ItemRef item = items.EntryAt(static_cast<size_t>(Draw(static_cast<int>(items.Count())))).second;
    Cell to = AnyCell();
    // In three of four cases, drag the item to an equal one.
    if (Draw(4) > 0)
      for (const auto& [cell, other] : items)
        if (other != item && other->PrefabName == item->PrefabName && !other->IsInBox) to = cell;
    Drag(PixelOf(item->GridPos), PixelOf(to));
  }
  void TapButton() {
    std::vector<Ref<Button>> buttons;
    for (const Ref<Button>& one : {screen_->btn_Unlock, screen_->btn_Sell, screen_->btn_RevokeSell,
                                   screen_->btn_ClearCD, screen_->btn_OpenBox, screen_->btn_DoubleEnergy})
      if (one->Object().ActiveInScene()) buttons.push_back(one);
    if (buttons.empty()) return;
    const Ref<Button> button = buttons[static_cast<size_t>(Draw(static_cast<int>(buttons.size())))];
    const ItemRef item = screen_->mergeController->currentSelectItemData;
    const bool buysTime = button == screen_->btn_ClearCD || (button == screen_->btn_Unlock && item->IsLocked);
    const int32_t gems = Currencies::Gems();
    Tap(button->Object());
    if (buysTime) sum_ -= gems - Currencies::Gems();
  }
  void UseBag() {
    if (Draw(2) == 0 && !Board().itemDataDict.Empty())
      return Drag(PixelOf(AnyCell()), MiddleOf(screen_->btn_OpenStore->Object()));
    Cell free;
    if (Board().storePackList.empty() || !screen_->mergeController->TryGetNearEmptyGrid(AnyCell(), free))
      return;
    screen_->mergeController->StorePackUIReturnMap(free, Board().storePackList[0]);
    Frame();
  }
  void UseRewardBox() {
    if (RewardBoxManager::Instance().HasItemNeedShow() && Draw(2) == 0)
      return Tap(screen_->btn_spawn->Object());
    const std::string gift = Draw(2) == 0 ? "A_a2" : "ToolBox_2";
    RewardBoxManager::Instance().AddRewardItem(MergeLevelManager::MapName_Main, MergeRewardItem{gift, 1},
                                               true);
    sum_ += WorthOf(*MergeItemData::Create(gift, {1, 1}));
    // Wait until the reward box stands at its place in the strip. Until then, a tap could reach a customer.
    Run(0.8f);
  }

  void Step() {
    const int kind = Draw(100);
    if (kind < 45) return Carry();
    if (kind < 70) {
      Cell cell = AnyCell();
      // In three of four cases, try to find an item that produces others.
      if (Draw(4) > 0)
        for (const auto& [there, item] : Board().itemDataDict)
          if (item->IsFree() && !IsThing(*item->Definition) && Draw(3) > 0) cell = there;
      const Vec2 place = PixelOf(cell);
      for (int taps = Draw(3); taps >= 0; --taps) Tap(place);
      return;
    }
    if (kind < 85) return TapButton();
    if (kind < 90) return UseBag();
    if (kind < 94) return UseRewardBox();
    if (kind < 99) return Run(0.05f * static_cast<float>(Draw(10)));
    CheckAtRest();
    Tap(screen_->btn_Close->Object());
    Run(0.05f * static_cast<float>(Draw(20)));
    Open();
  }

  void Play(uint64_t seed, int steps, int stepsUntilKill) {
    Begin(seed);
    for (int step = 1; step <= steps && !HasFailure(); ++step) {
      SCOPED_TRACE("seed " + std::to_string(seed) + ", step " + std::to_string(step));
      Step();
      Check();
      if (Draw(stepsUntilKill) == 0) KillAndReturn();
    }
    CheckAtRest();
  }

  std::mt19937_64 draws_;
  Ref<UIPanel_Merge> screen_;
  int64_t sum_ = 0;
};

TEST_F(BoardPlayerTest, NothingIsLostOrDoubledDuringRandomPlay) { Play(1, 1000, 500); }

}  // namespace
}  // namespace tansy
