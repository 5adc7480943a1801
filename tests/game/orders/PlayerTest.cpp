#include "game/orders/PlayerTest.h"

#include <algorithm>
#include <map>

#include "base/Random.h"
#include "game/board/bags/StorageDefinition.h"
#include "game/board/bags/StoreManager.h"
#include "game/board/items/MergeTwoSystem.h"
#include "game/board/player/PlayerData.h"
#include "game/board/rewards/RewardBoxManager.h"
#include "game/economy/shop/ShopSystem.h"
#include "game/events/cards/CollectCardSystem_Quillon.h"
#include "game/map/skins/SkinConfig.h"
#include "game/map/skins/SkinStatus.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/wallet/Currencies.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/user/UserModel.h"
#include "sdk/foundation/assets/SystemHostEvent.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

namespace {

/// Seconds that a player needs for each kind of action.
constexpr float Action = 1.3f, Order = 4, StoryTask = 12, Video = 30;
/// With `Plenty` free cells, the player doesn't try to make room. Items from the level `GoodLevel`
/// on are worth keeping.
constexpr int Plenty = 16, GoodLevel = 5;
constexpr int MostGemsForEnergy = 20;

}  // namespace

float PlayerTest::Act() {
  const auto seconds = [this, seen = videos_] { return videos_ > seen ? Video : Action; };
  if (TakeAGift() || ClaimAGoal()) return seconds();
  if (HandInAnOrder()) return Order;
  if (DoAStoryTask() || BuyALook()) return StoryTask;
  if (TakeAReward() || PopABubble() || Merge() || TakeOutOfTheBag() || UseAHelper() || TendAGuest() ||
      TapAGenerator() || MakeRoom() || CatchBreath() || BuyEnergy() || BuyAHotThing())
    return seconds();
  return 0;
}

void PlayerTest::OpenTheBoard() {
  Random::Seed(draws_());
  videosLeft_ = habits_.videosADay;
  MergeLevelManager::Instance().ChangeMergeLevelByLevelType(MergeLevelManager::MapName_Main);
  rules_ = Scene::Create("Rules")->Add<MergeController>();
  rules_->SetMergeSystem({});
}

// --- Customers and the town -----------------------------------------------------------------------

/// Hands in an order, but keeps the items that an affordable story task needs.
bool PlayerTest::HandInAnOrder() {
  const std::vector<MergeRewardItem> kept = NeededNow();
  const auto isSpare = [&kept](const MergeRewardItem& need) {
    const auto forTown = std::ranges::find(kept, need.name, &MergeRewardItem::name);
    return Board().CountItems(need.name) >= need.num + (forTown == kept.end() ? 0 : forTown->num);
  };
  const auto ready = std::ranges::find_if(Orders(), [&](const TaskOrderRef& order) {
    return !order->needItems.empty() && std::ranges::all_of(order->needItems, isSpare);
  });
  if (ready == Orders().end()) return false;
  ordersForCoins_ += (*ready)->rewardItem.IsRewardCoins();
  ++orders_;
  Osprey::SystemHostEvent::Instance()->Start(
      TaskOrderSystem::Instance().FinishOrder(*ready, Vec3(0), {}, true));
  return true;
}

bool PlayerTest::DoAStoryTask() {
  UserModel& user = *GameManager::Instance()->User;
  for (const std::string& id : user.GetTasks(TaskStatus::Active))
    if (user.CompleteTask(*TaskConfig::Current().GetItem(id), Vec3(0), true)) {
      storyTasks_.push_back(id);
      // Close the board and open it again. The game adds the items that the board began with to the
      // collection book only when the board closes, and new customers come when it opens.
      MergeLevelManager::Instance().ChangeMergeLevelByLevelType(MergeLevelManager::MapName_Main);
      TaskOrderSystem::Instance().RefreshOrder();
      return true;
    }
  return false;
}

SkinConfig::ItemRef PlayerTest::NextLook() {
  SkinConfig::ItemRef next;
  for (const auto& [id, looks] : SkinConfig::Current().items)
    for (const SkinConfig::ItemRef& look : looks)
      if (look->index > 0 && look->coinCost > 0 && (!next || look->coinCost < next->coinCost) &&
          !GameManager::Instance()->User->GetSkinStatus(id)->IsOwnSkin(look->index))
        next = look;
  return next;
}

/// Buys a new look for something in the town. Does nothing until the story is finished.
bool PlayerTest::BuyALook() {
  UserModel& user = *GameManager::Instance()->User;
  if (!user.GetTasks(TaskStatus::Active).empty()) return false;
  const SkinConfig::ItemRef next = NextLook();
  if (!next || !Currencies::CanAfford(CurrencyID::Coins, next->coinCost) ||
      !Currencies::Spend(CurrencyID::Coins, next->coinCost, ""))
    return false;
  user.GetSkinStatus(next->id)->GotSkin(next->index, TrackGotSource::Edit, false);
  ++looks_;
  return true;
}

/// Buys an item from the shop if a daily goal asks to spend gems.
bool PlayerTest::BuyAHotThing() {
  if (FreeCells() < 3 || !HasGoal(dailyTaskType::spendGem)) return false;
  ShopSystem& shop = ShopSystem::Instance();
  if (shop.IsNeedRefresh_HotSellPack()) shop.RefreshHotSellPack();
  for (const auto& pack : shop.hotSellPackDataList) {
    if (pack->IsSoldOut() || !Currencies::CanAfford(pack->currencyID, pack->cost)) continue;
    shop.BuyShopItem(ShopSystem::ShopTag::hotSell, pack, Vec3(0), {}, {});
    ++bought_;
    return true;
  }
  return false;
}

// --- The board ------------------------------------------------------------------------------------

bool PlayerTest::TakeAReward() {
  RewardBoxManager& box = RewardBoxManager::Instance();
  std::string name;
  Cell cell;
  if (!box.TrySpawnItem(Board().LevelName, name)) return false;
  if (CollectCardSystem_Quillon::IsCollectCardItem(name)) return OpenAParcel(name);
  if (FreeCells() < 3 || !rules_->TryGetNearEmptyGrid({1, 1}, cell, false) ||
      !rules_->CreateItem_FlyToGrid(name, Vec3(0), cell, 0, false, true, true))
    return false;
  return box.TryDestroyItemAndSaveData(Board().LevelName, name);
}

/// Merges two items. Prefers merges that free a locked item. Other merges don't use up items that customers
/// or story tasks need, unless the player is careless.
bool PlayerTest::Merge() {
  std::map<std::string_view, std::vector<ItemRef>> alike;
  for (const auto& [cell, item] : Board().itemDataDict)
    if (item->CanMerge()) alike[item->PrefabName].push_back(item);
  std::vector<std::pair<ItemRef, ItemRef>> pairs, freeing;
  for (const auto& [name, items] : alike) {
    if (items.size() < 2) continue;
    const int32_t wanted = habits_.isCareless ? 0 : Wanted(items.front()->PrefabName);
    const bool isSpare = wanted == 0 || Board().CountItems(items.front()->PrefabName) >= wanted + 2;
    for (const ItemRef& item : items)
      for (const ItemRef& other : items) {
        if (other == item || !item->IsFree()) continue;
        if (other->IsLocked)
          freeing.emplace_back(item, other);
        else if (isSpare)
          pairs.emplace_back(item, other);
      }
  }
  if (!freeing.empty()) pairs = freeing;
  if (pairs.empty()) return false;
  const auto& [item, other] = pairs[Draw(pairs.size())];
  rules_->TryMergeItem(item, other->GridPos);
  return true;
}

void PlayerTest::Tap(const ItemRef& item) {
  rules_->SetCurrentSelectData(item);
  rules_->OnClickSelectItem(item);
}

/// Uses an item that helps the player: collects coins, opens a chest or uses a tool, for example.
bool PlayerTest::UseAHelper() {
  for (const ItemRef& item : FreeItems()) {
    const Category category = item->Definition->CategoryType;
    if ((item->PrefabName == "Joker" || category == Category::universal) && Improve(item)) return true;
    if (category == Category::clean && Sweep(item)) return true;
    if (category == Category::consumable || category == Category::timeBoster || category == Category::clean ||
        (category == Category::booster && !item->IsBoosterStart()) || item->PrefabName == "Splitter") {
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

/// Uses the tool on the item with the highest level for which it works. Leaves out items that are wanted.
bool PlayerTest::Improve(const ItemRef& tool) {
  std::vector<ItemRef> things = FreeItems();
  std::erase_if(things, [isJoker = tool->PrefabName == "Joker"](const ItemRef& item) {
    return (isJoker && !item->Definition->CanUseTool) || !item->CanMerge() || Wanted(item->PrefabName) > 0;
  });
  if (things.empty()) return false;
  const auto level = [](const ItemRef& item) { return item->Definition->Level; };
  rules_->TryMergeItem(tool, (*std::ranges::max_element(things, {}, level))->GridPos);
  return true;
}

bool PlayerTest::Sweep(const ItemRef& broom) {
  for (const auto& [cell, item] : Board().itemDataDict) {
    if (!item->IsLocked || item->IsInBox) continue;
    rules_->TryMergeItem(broom, Cell(cell));
    return true;
  }
  return false;
}

/// Taps a guest that can give an item, or feeds a spare item to a guest that has to eat first. Guests are
/// items such as the hen: they can't be merged, but give other items.
bool PlayerTest::TendAGuest() {
  using enum Category;
  constexpr Category Guests[] = {wake,     boxed,    dualSkills, modelSwitch,
                                 swallowC, swallowT, swallowF,   swallowZ};
  for (const ItemRef& item : FreeItems()) {
    const Category category = item->Definition->CategoryType;
    if (std::ranges::find(Guests, category) == std::end(Guests)) continue;
    if (item->canSwallow) {
      if (Feed(item)) return true;
      continue;
    }
    const bool waits = category == modelSwitch ? !item->modelSwitchChanged : item->IsInCD();
    if (waits || category == swallowZ || FreeCells() == 0 || !item->CanSpawnItem_WithClick()) continue;
    Tap(item);
    return true;
  }
  return false;
}

bool PlayerTest::Feed(const ItemRef& guest) {
  for (const ItemRef& dish : FreeItems()) {
    if (!guest->CanSwallowItem(dish->PrefabName) ||
        Board().CountItems(dish->PrefabName) <= Wanted(dish->PrefabName))
      continue;
    rules_->TryMergeItem(dish, guest->GridPos);
    return true;
  }
  return false;
}

/// Taps a generator. Mostly chooses one that helps with an order, and sometimes any other.
bool PlayerTest::TapAGenerator() {
  std::vector<ItemRef> charged = FreeItems();
  std::erase_if(charged, [this](const ItemRef& item) {
    return item->Definition->CategoryType != Category::container ||
           !(item->CanSpawnItem_WithClick() || rules_->IsInNoCDTime);
  });
  if (charged.empty() || FreeCells() == 0 || Currencies::Energy() < 1) return false;
  // If the energy is full, the player has more energy than they can use, so switch on double energy.
  if (const bool isPlenty = Currencies::IsEnergyFull();
      MergeTwoSystem::UnlockDoubleEnergy() && isPlenty != MergeTwoSystem::DoubleEnergyType())
    MergeTwoSystem::SetDoubleEnergy(isPlenty);
  const ItemRef best = MostHelpful(charged);
  if (!best && FreeCells() < (habits_.isCareless ? 1 : 6)) return false;
  Tap(!best || habits_.isCareless || Draw(6) == 0 ? charged[Draw(charged.size())] : best);
  return true;
}

/// Takes an item out of the bag if the board has an equal one to merge it with, or plenty of free cells.
bool PlayerTest::TakeOutOfTheBag() {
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

// --- Gems and room --------------------------------------------------------------------------------

/// Pays gems to free an item from its bubble, if the item is wanted or has a high level.
bool PlayerTest::PopABubble() {
  for (const auto& [cell, item] : Board().itemDataDict)
    if (item->IsInBubble && (item->Definition->Level >= GoodLevel || Wanted(item->PrefabName) > 0) &&
        PayGems(item->Definition->BubbleUnlockCost)) {
      item->SetData_OpenBubble();
      ++bought_;
      return true;
    }
  return false;
}

bool PlayerTest::BuyABagSlot() {
  StoreManager& bag = StoreManager::Instance();
  const int32_t* const price = StorageDefinition::TotalDefinitionsDict.Find(bag.commonGridCount + 1);
  if (!price || !PayGems(*price)) return false;
  bag.UnlockStoreGrid();
  ++bought_;
  return true;
}

bool PlayerTest::BuyEnergy() {
  if (!habits_.buysEnergy || Currencies::Energy() > 0) return false;
  PlayerData::RefreshEnergyCurrentDay();
  const int32_t price = PlayerData::GetBuyEnergyPrice();
  if (price > MostGemsForEnergy || (price > 0 && !PayGems(price))) return false;
  if (GameManager& game = *GameManager::Instance(); PlayerData::FirstBuyEnergy()) {
    PlayerData::FirstBuyEnergy() = false;
    game.SavePlayerData_FirstBuyEnergy();
  } else {
    game.SavePlayerData_BuyEnergy(PlayerData::BuyEnergyCount() + 1,
                                  Osprey::Timer::TimerSystem::ServerUtcNow());
  }
  Currencies::Add(CurrencyID::Energy, 100, "", false);
  ++bought_;
  return true;
}

void PlayerTest::Sell(const ItemRef& item) {
  rules_->SetCurrentSelectData(item);
  rules_->SellSelectedItem();
  rules_->SetCurrentSelectData(nullptr);
  Currencies::Add(CurrencyID::Coins, *item->Definition->SellValue, "sell", false);
  ++sold_;
}

/// Sells an item that can't be merged any more. Keeps wanted items, and one of each kind for the next
/// customer.
bool PlayerTest::SellASpare() {
  for (const ItemRef& item : FreeItems()) {
    if (!item->Definition->SellValue || item->CanMerge() ||
        Board().CountItems(item->PrefabName) <= std::max(Wanted(item->PrefabName), 1))
      continue;
    Sell(item);
    return true;
  }
  return false;
}

/// If there are few free cells, sells spare items. If the board is full, puts the best item that nobody wants
/// into the bag, or else sells the item with the lowest level.
bool PlayerTest::MakeRoom() {
  if (!habits_.isCareless && FreeCells() < Plenty && SellASpare()) return true;
  if (FreeCells() > 0) return false;
  std::vector<ItemRef> things = FreeItems();
  std::erase_if(things, [](const ItemRef& item) {
    return !item->Definition->SellValue || Board().CountItems(item->PrefabName) <= Wanted(item->PrefabName);
  });
  if (things.empty()) return false;
  if (habits_.isCareless) {
    Sell(things[Draw(things.size())]);
    return true;
  }
  const auto level = [](const ItemRef& item) { return item->Definition->Level; };
  const ItemRef best = *std::ranges::max_element(things, {}, level);
  const auto isBagFull = [] {
    return std::ssize(Board().storePackList) >= StoreManager::Instance().totalGridCount();
  };
  if (best->Definition->Level >= GoodLevel && Wanted(best->PrefabName) == 0 &&
      (!isBagFull() || BuyABagSlot())) {
    Board().ChangeItemData(best->GridPos, nullptr, true);
    ++stored_;
    return Board().AddToStorePackList(best);
  }
  Sell(*std::ranges::min_element(things, {}, level));
  return true;
}

}  // namespace tansy
