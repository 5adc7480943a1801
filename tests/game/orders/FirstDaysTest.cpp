#include <algorithm>
#include <cstdlib>
#include <iomanip>
#include <iostream>
#include <random>
#include <set>

#include "base/Random.h"
#include "game/board/bags/StorageDefinition.h"
#include "game/board/bags/StoreManager.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/player/PlayerData.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rewards/RewardBoxManager.h"
#include "game/board/rules/MergeController.h"
#include "game/orders/customers/TaskOrderSystem.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/wallet/Currencies.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/user/UserModel.h"
#include "sdk/foundation/assets/SystemHostEvent.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

/// Somebody of moderate skill plays the first days of the game as it ships: half an hour at first,
/// then three short sessions a day. Only the rules take part, so a day passes in a second; but the
/// hands need their time for everything, which shows the pace of the tables:
///
///     DAYS=10 SEED=3 build/dev/tansy-tests --gtest_filter='FirstDays*'
class FirstDaysTest : public GameTest {
 protected:
  using Cell = Osprey::IntVector2;
  using ItemRef = std::shared_ptr<MergeItemData>;
  using DefinitionRef = MergeItemDefinition::DefinitionRef;
  using Category = MergeItemCategoryType;

  static constexpr float Action = 1.3f, Order = 4, StoryTask = 12, Rest = 5;
  static constexpr float FirstSession = 30 * 60, Session = 8 * 60, Away = 8 * 3600;
  static constexpr int SessionsADay = 3;
  /// Free cells with which nobody thinks about room, and the level from which a thing is worth keeping.
  static constexpr int Plenty = 16, GoodLevel = 5;

  // --- What the player sees -----------------------------------------------------------------------

  static MergeMapData& Board() { return *MergeLevelManager::Instance().CurrentMapData; }
  static std::vector<TaskOrderRef>& Orders() { return TaskOrderSystem::Instance().currentList; }
  static int FreeCells() {
    return static_cast<int>(Board().gridDataDict.Count() - Board().itemDataDict.Count());
  }
  static std::vector<ItemRef> FreeItems() {
    std::vector<ItemRef> items;
    for (const auto& [cell, item] : Board().itemDataDict)
      if (item->IsFree()) items.push_back(item);
    return items;
  }
  static bool IsThere(const MergeRewardItem& need) { return Board().CountItems(need.name) >= need.num; }
  static int32_t Wanted(const std::string& name) {
    int32_t count = 0;
    for (const TaskOrderRef& order : Orders())
      for (const MergeRewardItem& need : order->needItems)
        if (need.name == name) count += need.num;
    return count;
  }
  static bool Gives(const MergeItemDefinition& generator, const std::string& itemName) {
    const DefinitionRef item = MergeItemDefinition::Find(itemName);
    const auto outputs = MergeRewardItem::GetPotentialDefinitionsWithRange(generator.PondList);
    return std::ranges::any_of(outputs, [&](const auto& output) {
      const DefinitionRef given = MergeItemDefinition::Find(output.name);
      return given && given->ChainID() == item->ChainID() && given->ChainPosition <= item->ChainPosition;
    });
  }
  /// Those that wait in the reward box too.
  static std::set<DefinitionRef> Generators() {
    std::set<DefinitionRef> owned;
    for (const ItemRef& item : FreeItems()) owned.insert(item->Definition);
    for (const std::string& name : RewardBoxManager::Instance().rewardItemDic[Board().LevelName])
      owned.insert(MergeItemDefinition::Find(name));
    std::erase_if(owned, [](const DefinitionRef& item) { return item->CategoryType != Category::container; });
    return owned;
  }

  // --- What the hands do; false when there is nothing of the kind ---------------------------------------

  bool HandInAnOrder() {
    const auto ready = std::ranges::find_if(Orders(), [](const TaskOrderRef& order) {
      return !order->needItems.empty() && std::ranges::all_of(order->needItems, IsThere);
    });
    if (ready == Orders().end()) return false;
    Osprey::SystemHostEvent::Instance()->Start(
        TaskOrderSystem::Instance().FinishOrder(*ready, Vec3(0), {}, true));
    ++ordersDone_;
    return true;
  }

  bool DoAStoryTask() {
    UserModel& user = *GameManager::Instance()->User;
    for (const std::string& id : user.GetTasks(TaskStatus::Active))
      if (user.CompleteTask(*TaskConfig::Current().GetItem(id), Vec3(0), true)) {
        New(id);
        return true;
      }
    return false;
  }

  bool TakeAReward() {
    RewardBoxManager& box = RewardBoxManager::Instance();
    std::string name;
    Cell cell;
    if (FreeCells() < 3 || !box.TrySpawnItem(Board().LevelName, name) ||
        !rules_->TryGetNearEmptyGrid({1, 1}, cell, false) ||
        !rules_->CreateItem_FlyToGrid(name, Vec3(0), cell, 0, false, true, true))
      return false;
    return box.TryDestroyItemAndSaveData(Board().LevelName, name);
  }

  /// First what frees something. What customers wait for is kept.
  bool Merge() {
    std::vector<std::pair<ItemRef, ItemRef>> pairs, freeing;
    for (const ItemRef& item : FreeItems())
      for (const auto& [cell, other] : Board().itemDataDict) {
        if (other == item || other->PrefabName != item->PrefabName || !item->CanMerge() || !other->CanMerge())
          continue;
        const int32_t wanted = Wanted(item->PrefabName);
        if (other->IsLocked)
          freeing.emplace_back(item, other);
        else if (wanted == 0 || Board().CountItems(item->PrefabName) >= wanted + 2)
          pairs.emplace_back(item, other);
      }
    if (!freeing.empty()) pairs = freeing;
    if (pairs.empty()) return false;
    const auto& [item, other] = pairs[Draw(pairs.size())];
    rules_->TryMergeItem(item, other->GridPos);
    return true;
  }

  void Tap(const ItemRef& item) {
    rules_->SetCurrentSelectData(item);
    rules_->OnClickSelectItem(item);
  }

  /// Coins, stars, chests and tools.
  bool UseAHelper() {
    for (const ItemRef& item : FreeItems()) {
      const Category category = item->Definition->CategoryType;
      if (item->PrefabName == "Joker" && Double(item)) return true;
      if (category == Category::consumable || item->PrefabName == "Splitter") {
        Tap(item);
        return true;
      }
      if (category != Category::finiteContainer || item->IsInOpenDelay()) continue;
      if (!item->NeedOpenDelay() && FreeCells() > 0) {
        Tap(item);
        return true;
      }
      if (!item->NeedOpenDelay() || !MergeController::isCanOpenBox()) continue;
      item->StartOpenDelay();
      return true;
    }
    return false;
  }
  bool Double(const ItemRef& joker) {
    std::vector<ItemRef> things = FreeItems();
    std::erase_if(things, [](const ItemRef& item) {
      return !item->Definition->CanUseTool || !item->CanMerge() || Wanted(item->PrefabName) > 0;
    });
    if (things.empty()) return false;
    const auto level = [](const ItemRef& item) { return item->Definition->Level; };
    rules_->TryMergeItem(joker, (*std::ranges::max_element(things, {}, level))->GridPos);
    return true;
  }

  /// Mostly for the customer who can be served with the least work.
  bool TapAGenerator() {
    std::vector<ItemRef> charged = FreeItems();
    std::erase_if(charged, [](const ItemRef& item) {
      return item->Definition->CategoryType != Category::container || !item->CanSpawnItem_WithClick();
    });
    if (charged.empty() || FreeCells() == 0 || Currencies::Energy() < 1) return false;
    ItemRef best;
    int32_t least = 0;
    for (const TaskOrderRef& order : Orders()) {
      int32_t work = 0;
      ItemRef helps;
      for (const MergeRewardItem& need : order->needItems) {
        if (IsThere(need)) continue;
        work += 1 << MergeItemDefinition::Find(need.name)->Level;
        for (const ItemRef& generator : charged)
          if (Gives(*generator->Definition, need.name)) helps = generator;
      }
      if (!helps || (best && work >= least)) continue;
      best = helps;
      least = work;
    }
    if (!best && FreeCells() < 6) return false;
    Tap(!best || Draw(6) == 0 ? charged[Draw(charged.size())] : best);
    return true;
  }

  /// Out of the bag comes what has found its like, or somebody who wants it.
  bool TakeOutOfTheBag() {
    if (FreeCells() == 0) return false;
    const std::vector<ItemRef> onBoard = FreeItems();
    for (const ItemRef& item : Board().storePackList) {
      const bool helps = std::ranges::any_of(onBoard, [&](const ItemRef& other) {
        return other->PrefabName == item->PrefabName && other->CanMerge();
      });
      Cell cell;
      if ((!helps && FreeCells() < Plenty) || !rules_->TryGetNearEmptyGrid({1, 1}, cell, false)) continue;
      rules_->StorePackUIReturnMap(cell, ItemRef(item));
      rules_->SetCurrentSelectData(nullptr);
      return true;
    }
    return false;
  }

  /// Gems go to what lasts, a larger bag, and to a good copy before its bubble bursts.
  bool Buy(int price) {
    return price <= Currencies::Gems() && Currencies::Spend(CurrencyID::Gems, price, "");
  }
  bool PopABubble() {
    for (const auto& [cell, item] : Board().itemDataDict)
      if (item->IsInBubble && (item->Definition->Level >= GoodLevel || Wanted(item->PrefabName) > 0) &&
          Buy(item->Definition->BubbleUnlockCost)) {
        item->SetData_OpenBubble();
        ++bought_;
        return true;
      }
    return false;
  }
  bool BuyABagSlot() {
    StoreManager& bag = StoreManager::Instance();
    const int32_t* const price = StorageDefinition::TotalDefinitionsDict.Find(bag.commonGridCount + 1);
    if (!price || !Buy(*price)) return false;
    bag.UnlockStoreGrid();
    ++bought_;
    return true;
  }

  /// On a full board the best of what nobody wants goes into the bag, and then the least is sold, or
  /// the second of what can become nothing more.
  bool MakeRoom() {
    if (FreeCells() > 0) return false;
    std::vector<ItemRef> things = FreeItems();
    std::erase_if(things, [](const ItemRef& item) {
      return !item->Definition->SellValue || Wanted(item->PrefabName) > 0;
    });
    if (things.empty()) return false;
    const auto level = [](const ItemRef& item) { return item->Definition->Level; };
    const ItemRef best = *std::ranges::max_element(things, {}, level);
    const auto isBagFull = [] {
      return std::ssize(Board().storePackList) >= StoreManager::Instance().totalGridCount();
    };
    if (best->Definition->Level >= GoodLevel && (!isBagFull() || BuyABagSlot())) {
      Board().ChangeItemData(best->GridPos, nullptr, true);
      ++stored_;
      return Board().AddToStorePackList(best);
    }
    const auto spare = std::ranges::find_if(things, [](const ItemRef& item) {
      return !item->CanMerge() && Board().CountItems(item->PrefabName) > 1;
    });
    const ItemRef least = spare != things.end() ? *spare : *std::ranges::min_element(things, {}, level);
    rules_->SetCurrentSelectData(least);
    rules_->SellSelectedItem();
    rules_->SetCurrentSelectData(nullptr);
    Currencies::Add(CurrencyID::Coins, *least->Definition->SellValue, "sell", false);
    ++sold_;
    return true;
  }

  // --- Time -----------------------------------------------------------------------------------------------

  void Spend(float seconds) {
    Engine::Step(seconds);
    played_ += seconds;
    if (played_ > 30 * 60) (FreeCells() < Plenty ? tight_ : roomy_) += seconds;
    GameManager::Instance()->CheckExpLevel();
    UISystem::Instance().ExitUI();
    Look();
    if (played_ < 60 * 60) longestWithoutNews_ = std::max(longestWithoutNews_, played_ - lastNews_);
    if (played_ >= nextRow_) WriteRow();
  }

  /// What must be true at any time.
  void Look() {
    for (const ItemRef& item : FreeItems()) {
      const MergeItemDefinition& kind = *item->Definition;
      New(kind.CategoryType == Category::container || !kind.HasChain() ? kind.PrefabName : kind.ChainID());
    }
    for (const TaskOrderRef& order : Orders())
      New("order " + std::to_string(static_cast<int>(order->orderType)) + " for " +
          std::to_string(order->needItems.size()));
    New("level " + std::to_string(TaskOrderSystem::CurrentLevel()));
    const std::set<DefinitionRef> generators = Generators();
    for (const TaskOrderRef& order : Orders()) {
      EXPECT_FALSE(order->needItems.empty()) << "there are no orders";
      for (const MergeRewardItem& need : order->needItems)
        EXPECT_TRUE(IsThere(need) || std::ranges::any_of(generators,
                                                         [&](const DefinitionRef& generator) {
                                                           return Gives(*generator, need.name);
                                                         }))
            << "nothing gives " << need.name;
    }
  }

  /// Until the time or the energy is over.
  void PlayFor(float seconds) {
    const float end = played_ + seconds;
    float waited = 0;
    while (played_ < end && !HasFailure()) {
      if (HandInAnOrder()) {
        Spend(Order);
      } else if (DoAStoryTask()) {
        Spend(StoryTask);
      } else if (TakeAReward() || PopABubble() || Merge() || TakeOutOfTheBag() || UseAHelper() ||
                 TapAGenerator() || MakeRoom()) {
        Spend(Action);
      } else {
        if (Currencies::Energy() < 1) break;
        EXPECT_GT(FreeCells(), 0) << "nothing can be done";
        // Everything recharges.
        waited += Rest;
        Spend(Rest);
      }
    }
    EXPECT_LT(waited, seconds / 3) << "the generators make the player wait";
  }

  void PlayDays(int days) {
    for (int day = 1; day <= days && !HasFailure(); ++day) {
      if (day > 1) Restart(Away);
      Random::Seed(draws_());
      MergeLevelManager::Instance().ChangeMergeLevelByLevelType(MergeLevelManager::MapName_Main);
      rules_ = Scene::Create("Rules")->Add<MergeController>();
      rules_->SetMergeSystem({});
      for (int session = 1; session <= SessionsADay && !HasFailure(); ++session) {
        const bool isFirst = day == 1 && session == 1;
        PlayFor(isFirst ? FirstSession : Session);
        if (isFirst) firstEnergy_ = played_;
        if (isFirst || session == SessionsADay) WriteRow();
        if (session < SessionsADay) Engine::Step(Away);
      }
    }
  }

  // --- The pace, every five minutes of the first hour and then by the day ----------------------------

  void New(const std::string& what) {
    if (!known_.insert(what).second) return;
    news_ += (news_.empty() ? "" : ", ") + what;
    lastNews_ = played_;
  }

  void WriteRow() {
    const auto write = [](const auto& value) { std::cout << std::setw(7) << value; };
    if (nextRow_ == 0) {
      for (const char* title : {"minute", "level", "exp", "energy", "coins", "gems", "orders", "sold",
                                "stored", "bought", "free", "closed"})
        write(title);
    } else {
      const auto closed = static_cast<int>(Board().itemDataDict.Count() - FreeItems().size());
      for (const int value :
           {static_cast<int>(played_) / 60, TaskOrderSystem::CurrentLevel(),
            GameManager::Instance()->playerData->Experience, Currencies::Energy(), Currencies::Coins(),
            Currencies::Gems(), ordersDone_, sold_, stored_, bought_, FreeCells(), closed})
        write(value);
      std::cout << "   " << std::exchange(news_, "");
    }
    std::cout << "\n";
    nextRow_ = played_ < 55 * 60 ? played_ + 5 * 60 : std::numeric_limits<float>::max();
  }

  size_t Draw(size_t count) { return static_cast<size_t>(draws_() % count); }
  static int Setting(const char* name, int usual) {
    const char* const text = std::getenv(name);
    return text ? std::atoi(text) : usual;
  }

  std::mt19937_64 draws_;
  Ref<MergeController> rules_;
  float played_ = 0, nextRow_ = 0, firstEnergy_ = 0;
  int ordersDone_ = 0, sold_ = 0, stored_ = 0, bought_ = 0;
  std::set<std::string> known_;
  std::string news_;
  float lastNews_ = 0, longestWithoutNews_ = 0;
  /// Seconds after the first half hour with a board that is three quarters full, and without.
  float tight_ = 0, roomy_ = 0;
};

TEST_F(FirstDaysTest, ThereIsAlwaysSomethingToDoAndOftenSomethingNew) {
  const int seed = Setting("SEED", 1);
  SCOPED_TRACE("seed " + std::to_string(seed));
  draws_.seed(static_cast<uint64_t>(seed));
  PlayDays(Setting("DAYS", 2));
  EXPECT_GT(firstEnergy_, 15 * 60);
  EXPECT_LT(firstEnergy_, 25 * 60);
  EXPECT_LT(longestWithoutNews_, 7 * 60);
  EXPECT_GT(tight_, roomy_) << "nobody has to choose what to keep";
}

}  // namespace
}  // namespace tansy
