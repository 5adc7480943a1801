// The functions of `PlayerTest` that claim rewards and take goods and offers outside the board.

#include "game/orders/PlayerTest.h"

#include <algorithm>
#include <limits>

#include "game/board/items/MergeItemChain.h"
#include "game/board/player/PlayerData.h"
#include "game/board/record/BookSaveSystem.h"
#include "game/board/rewards/RewardBoxManager.h"
#include "game/book/CollectionsSceneSystem.h"
#include "game/economy/gifts/CombinatieGiftManager.h"
#include "game/economy/gifts/GiftPackageDefinition.h"
#include "game/economy/gifts/GiftPackageManager.h"
#include "game/economy/gifts/PushGiftManager.h"
#include "game/economy/oneandone/OneAndOneGiftPack.h"
#include "game/economy/packs/PackGrant.h"
#include "game/economy/piggybank/PiggyBankDefinition.h"
#include "game/economy/piggybank/PiggyBankManager.h"
#include "game/economy/shop/ShopSystem.h"
#include "game/events/battle_pass/BattlePassDefinition.h"
#include "game/events/battle_pass/BattlePassSystem.h"
#include "game/events/cards/CollectCardSystem.h"
#include "game/events/cards/CollectCardSystem_Quillon.h"
#include "game/goals/daily/NewDailyTaskSystem.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/wallet/Currencies.h"
#include "sdk/online/activities/cyclegift2/Activity_CycleGift2.h"
#include "sdk/online/mail/MailSystem.h"

namespace tansy {

namespace {

constexpr int32_t EnergyForVideo = 25;
/// The number of gems that the player keeps to free items from bubbles and to enlarge the bag.
constexpr int32_t GemsToKeep = 150;

void Give(std::vector<MergeRewardItem> rewards) {
  GameManager::Instance()->Give({.rewards = std::move(rewards)});
}

}  // namespace

bool PlayerTest::TakeAGift() {
  if (!looksAround_) return false;
  looksAround_ = ClaimAStage() || ClaimAPage() || OpenAPresent() || TakeFromTheShop() || TakeAnOffer() ||
                 TakeFromTheRing();
  // The cloud's response to a claim arrives later, so claim only one mail in each visit.
  if (const auto mails = MailSystem::Instance().GetShowEmails(); !looksAround_ && !mails.empty())
    MailSystem::Instance().SetMailReceived(mails.front(), nullptr);
  return looksAround_;
}

bool PlayerTest::Watch(AdManager::ADTag tag, const std::function<void()>& take) {
  if (Currencies::IsEnergyFull() || videosLeft_ <= 0 || !AdManager::CanShowAD_Normal()) return false;
  --videosLeft_;
  const int before = videos_;
  AdManager::PlayAd(Vec3(0), tag, [this, take] {
    ++videos_;
    take();
  });
  Run(0.1f);
  EXPECT_EQ(videos_, before + 1) << "No reward was granted for a video.";
  return true;
}

// --- Goals, pass and album --------------------------------------------------------------------------

/// Claims the rewards of all daily goals that are reached, the extra reward of the day, and the chests that
/// the player has reached this week.
bool PlayerTest::ClaimAGoal() {
  NewDailyTaskSystem& goals = NewDailyTaskSystem::Instance();
  if (!goals.IsDailyTaskOpen) return false;
  const int before = goals_;
  for (const auto& goal : goals.GetShowDailyTask())
    if (goals.CanClaimDailyReward(goal->goalID)) {
      goals.TryClaimDailyReward(goal->goalID, Vec3(0), {});
      ++goals_;
    }
  if (goals.CanClaimFinishReward()) goals.TryClaimStageReward(Vec3(0), {});
  const auto chests = goals.weekRewardDic;
  for (const auto& [score, chest] : chests)
    if (goals.GetWeekTaskState(score) == NewDailyTaskSystem::DailyTaskState::CanClaim)
      goals.TryClaimWeekReward(score, Vec3(0), {});
  return goals_ > before;
}

/// Returns whether a goal of this kind is in progress.
bool PlayerTest::HasGoal(dailyTaskType kind) {
  NewDailyTaskSystem& goals = NewDailyTaskSystem::Instance();
  return goals.IsDailyTaskOpen && std::ranges::any_of(goals.GetShowDailyTask(), [&](const auto& goal) {
           return goal->objectiveType == kind &&
                  goals.GetDailyTaskState(goal->goalID) == NewDailyTaskSystem::DailyTaskState::InProgress;
         });
}

bool PlayerTest::ClaimAStage() {
  BattlePassSystem& pass = BattlePassSystem::Instance();
  if (!pass.IsOpen() || TaskOrderSystem::CurrentLevel() < BattlePassDefinition::openLv) return false;
  for (int32_t point = -1; point < pass.curBPLevel(); ++point)
    if (pass.TryClaimReward(true, point, Vec3(0))) return true;
  return false;
}

bool PlayerTest::OpenAParcel(const std::string& name) {
  CollectCardSystem& album = CollectCardSystem::Instance();
  if (!RewardBoxManager::Instance().TryDestroyItemAndSaveData(Board().LevelName, name)) return false;
  if (!album.IsJokeyCard(name) && !album.IsGoldJokeyCard(name)) {
    album.OpenCardPackage(name);
    return true;
  }
  // Exchange the joker for a photo that is missing on the page with the fewest missing photos.
  album.AddCardByNameAndCount(name, 1);
  CardRef best;
  int fewest = std::numeric_limits<int>::max();
  for (const auto& [group, page] : album.cardGroupDic) {
    const int missing = static_cast<int>(page.cardList.size()) - album.OwnedIn(page);
    for (const CardRef& card : page.cardList)
      if (missing < fewest && !album.Owns(card->cardName) && (!card->isGold || album.IsGoldJokeyCard(name))) {
        fewest = missing;
        best = card;
      }
  }
  if (best) album.ExchangeJokeyToCard(album.IsGoldJokeyCard(name), best->cardName);
  return true;
}

/// Claims the reward of a full page of the photo album. Once the rewards of all pages are claimed, claims
/// the reward of the whole album.
bool PlayerTest::ClaimAPage() {
  CollectCardSystem& album = CollectCardSystem::Instance();
  if (album.collectActivityState != ActivityModuleState::Success || album.hasClaimFinalReward) return false;
  const auto isPaid = [&](const auto& page) { return album.HasClaimed(page.first); };
  for (const auto& [name, page] : album.cardGroupDic)
    if (!album.HasClaimed(name) && album.OwnedIn(page) == std::ssize(page.cardList)) {
      album.ClaimGroupReward(name, *album.totalRewardDic.Find(name));
      return true;
    }
  if (!std::ranges::all_of(album.cardGroupDic, isPaid)) return false;
  album.ClaimFinalReward();
  return true;
}

/// Opens a present of the collection book. The book has one for each new item and for each finished area.
bool PlayerTest::OpenAPresent() {
  for (const auto& [key, chain] : *MergeItemChain::TotalChainsDict) {
    if (!BookSaveSystem::HasNews(*chain)) continue;
    for (const auto& item : chain->Chain)
      if (item && BookSaveSystem::StateOf(item->PrefabName) == MergeItemDiscoveryState::Unlock) {
        BookSaveSystem::SaveData(item->PrefabName, MergeItemDiscoveryState::Discovered);
        Give({item->BookUnlockReward});
      }
    return true;
  }
  CollectionsSceneSystem& areas = CollectionsSceneSystem::Instance();
  for (const auto& area : CollectionsSceneSystem::Areas())
    if (areas.HasReward(area->id)) {
      areas.SetAreaRewarded(area->id);
      Give(area->ItemRewardList);
      return true;
    }
  return false;
}

// --- Shop and offers ----------------------------------------------------------------------------------

/// Pays a price in gems. If the player has too few, they first take packs of gems from the shop, but only a
/// few packs for each purchase.
bool PlayerTest::PayGems(int32_t price) {
  constexpr int32_t MostPacks = 5;
  const PayPackDefinition& pack = *ShopSystem::Instance().gemsPayPackDefList.back();
  if (price > Currencies::Gems() + MostPacks * pack.RewardItems.front().num) return false;
  const bool hasAlbum = CollectCardSystem::Instance().collectActivityState == ActivityModuleState::Success;
  for (; Currencies::Gems() < price; ++gemPacks_) {
    GrantPack(pack.RewardItems, pack.SaveID);
    if (hasAlbum) GrantPack({ShopSystem::SeasonExtras.back()}, pack.SaveID);
  }
  return Currencies::Spend(CurrencyID::Gems, price, "");
}

/// Takes the goods of the day, and everything that is free or costs a video. Spends spare gems on items that
/// customers want.
bool PlayerTest::TakeFromTheShop() {
  ShopSystem& shop = ShopSystem::Instance();
  if (auto& treats = shop.dailyPackageDataList; !treats.empty()) {
    const ShopSystem::PayPack treat = treats.front();
    treats.erase(treats.begin());
    shop.SaveDailyPackage();
    GrantPack(treat->RewardItems, treat->SaveID);
    return true;
  }
  if (shop.IsNeedRefresh_MainLineTaskPack()) shop.RefreshMainLineTaskItemPack();
  for (const ShopSystem::ShopPack& pack : shop.mainLineTaskPackDataList) {
    if (!pack->IsFree() || pack->IsSoldOut()) continue;
    const auto take = [&shop, pack] {
      shop.BuyShopItem(ShopSystem::ShopTag::mainLineTask, pack, Vec3(0), {}, {});
    };
    if (pack->currencyID == CurrencyID::AD) {
      if (Watch(AdManager::ADTag::ShopDaily, take)) return true;
      continue;
    }
    take();
    return true;
  }
  if (shop.IsNeedRefresh_HotSellPack()) shop.RefreshHotSellPack();
  for (const ShopSystem::ShopPack& pack : shop.hotSellPackDataList) {
    const std::string& thing = pack->rewardItem.front().name;
    const auto waiting =
        std::ranges::count(RewardBoxManager::Instance().rewardItemDic[Board().LevelName], thing);
    if (pack->currencyID != CurrencyID::Gems || pack->IsSoldOut() ||
        Currencies::Gems() < pack->cost + GemsToKeep || Wanted(thing) <= Board().CountItems(thing) + waiting)
      continue;
    shop.BuyShopItem(ShopSystem::ShopTag::hotSell, pack, Vec3(0), {}, {});
    ++bought_;
    return true;
  }
  return false;
}

/// Takes offers that last for some days. Empties the piggy bank if it is full.
bool PlayerTest::TakeAnOffer() {
  if (OneAndOneGiftPack& both = OneAndOneGiftPack::Instance(); both.Buy() || both.ClaimFree()) return true;
  if (PushGiftManager& gifts = PushGiftManager::Instance(); gifts.hasGift) {
    const PushGiftManager::PushGiftStruct gift = gifts.curPushGift;
    GrantPack(gift.rewardList, gift.saveId);
    gifts.BuyCurPushGift();
    return true;
  }
  if (CombinatieGiftManager& packs = CombinatieGiftManager::Instance(); packs.IsOpen()) {
    packs.BuyGift(0, nullptr);
    return true;
  }
  if (GiftPackageManager& packs = GiftPackageManager::Instance(); packs.GetIsPop()) {
    const auto pack = GiftPackageDefinition::Find(packs.GiftIndexList.front());
    GrantPack(pack->AllRewards(), pack->SaveID);
    packs.BuyPushNextGiftPackage();
    return true;
  }
  PiggyBankManager& bank = PiggyBankManager::Instance();
  if (bank.curGemNum < PiggyBankDefinition::PiggyBankDef->maxNum) return false;
  bank.BuyPiggyBank();
  bank.TryGetReward();
  return true;
}

/// Takes the current pack of the cycle gifts, a series of packs that starts again after the last. Some of the
/// packs cost a video.
bool PlayerTest::TakeFromTheRing() {
  Activity_CycleGift2& ring = Activity_CycleGift2::Instance();
  if (!ring.HasCycleGift() || TaskOrderSystem::CurrentLevel() < ring.ActivityConfig.OpenLevel) return false;
  const int32_t next = ring.GetCurrentInfo().currentIndex;
  const Cycle2Pack& pack = ring.GetCurrentInfo().cycleGiftPacks[static_cast<size_t>(next)];
  const auto take = [&ring, next, rewards = RewardsOf(pack.rewards)] {
    GrantPack(rewards, "CycleGift");
    ring.ClaimReward(next);
  };
  if (pack.type == "ad") return Watch(AdManager::ADTag::CycleGift, take);
  take();
  return true;
}

/// If the energy is used up, takes what the shop offers for this case: a pack once a day, and videos.
bool PlayerTest::CatchBreath() {
  ShopSystem& shop = ShopSystem::Instance();
  if (Currencies::Energy() > 0) return false;
  if (shop.noEnergyPackage && shop.CanBuyNoEnergyPackage()) {
    shop.SaveNoEnergyPackage();
    GrantPack(shop.noEnergyPackage->RewardItems, shop.noEnergyPackage->SaveID);
    return true;
  }
  return Watch(AdManager::ADTag::Energy, [] { Give({{"Energy", EnergyForVideo, ""}}); });
}

}  // namespace tansy
