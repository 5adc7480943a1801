// Grants rewards. Bags are opened, and each reward is passed to the system that stores rewards of its kind.

#include "game/shell/manager/GameManager.h"

#include "base/Guard.h"
#include "base/Log.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/items/MergeTwoSystem.h"
#include "game/board/player/PlayerData.h"
#include "game/board/record/BookSaveSystem.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rewards/RewardBoxManager.h"
#include "game/events/battle_pass/BattlePassSystem.h"
#include "game/goals/daily/NewDailyTaskSystem.h"
#include "game/lessons/UI_TutorManager.h"
#include "game/map/decorations/DressupSystem.h"
#include "game/map/scene/MapManager.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/popups/ShowRewardsData.h"
#include "game/shell/wallet/Currencies.h"

namespace tansy {

namespace {

/// A bag may contain other bags. This limit stops a bag that contains itself.
constexpr int DeepestBag = 8;

/// Returns the item's definition if it is a bag, otherwise nullptr.
std::shared_ptr<const MergeItemDefinition> BagOf(const std::string& name) {
  const auto definition = MergeItemDefinition::Find(name);
  return definition && definition->CategoryType == MergeItemCategoryType::bag ? definition : nullptr;
}

/// Returns the rewards, with random rewards from the bag in place of each bag. If there was a bag, the order
/// is reversed: the last reward of `rewardList` comes first.
std::vector<MergeRewardItem> WithBagsOpened(std::vector<MergeRewardItem> rewardList) {
  for (MergeRewardItem& reward : rewardList)
    if (!reward.IsCurrency() && !reward.IsBatterPass() && !reward.IsDressUpActiveCoin())
      reward = RewardBoxManager::WithinLimit(std::move(reward));
  std::vector<MergeRewardItem> opened;
  bool hadBag = false;
  for (auto reward = rewardList.rbegin(); reward != rewardList.rend(); ++reward) {
    const auto bag = BagOf(reward->name);
    if (!bag) {
      opened.push_back(*reward);
      continue;
    }
    hadBag = true;
    for (int i = 0; i < reward->num; ++i)
      for (MergeRewardItem& drawn : MergeRewardItem::GetRandomItems(bag->PondList))
        opened.push_back(std::move(drawn));
  }
  return hadBag && !opened.empty() ? opened : rewardList;
}

}  // namespace

void GameManager::Give(const RewardGrant& grant) {
  const bool flies = grant.show != RewardShow::Nothing;
  const bool showsPopup = grant.show == RewardShow::Popup, isGiven = grant.show == RewardShow::FlightAlone;
  const std::string board = grant.board.value_or(MergeLevelManager::MapName_Main);
  if (grant.rewards.size() == 1)
    GiveRewardItem(grant.rewards.front(), grant.reason, grant.from, flies, board, showsPopup, isGiven);
  else
    GiveRewardList(grant.rewards, grant.reason, grant.from, flies, board, showsPopup, isGiven);
}

void GameManager::GiveRewardItem(const MergeRewardItem& rewardItem, const std::string& reason,
                                 Vec3 startWorldPos, bool needFlyCurrency, const std::string& levelName,
                                 bool showPanel, bool onlyShowAni) {
  if (rewardItem.num > 0 && !rewardItem.ShowRewardPrefabName().empty())
    GiveRewardList({rewardItem}, reason, startWorldPos, needFlyCurrency, levelName, showPanel, onlyShowAni);
}

void GameManager::GiveRewardList(const std::vector<MergeRewardItem>& rewardList, const std::string& reason,
                                 Vec3 startWorldPos, bool needFlyCurrency, const std::string& levelName,
                                 bool showPanel, bool onlyShowAni) {
  if (rewardList.empty()) return;
  const std::vector<MergeRewardItem> rewards = WithBagsOpened(rewardList);
  const bool isGranted = showPanel || !needFlyCurrency || !onlyShowAni;
  const RewardBoxManager::Batch batch;
  for (const MergeRewardItem& reward : rewards) {
    const GiveRewardStruct grant{reward,    reason,    startWorldPos, needFlyCurrency,
                                 levelName, showPanel, onlyShowAni};
    if (isGranted) RunGuarded("The reward " + reward.name, [&] { GiveRewardData(grant); });
    if (needFlyCurrency && !showPanel) PlayGiveRewardAnimAndRefresh(grant);
  }
  if (!showPanel) return;
  const auto request = std::make_shared<ShowRewardsData>(rewards, reason, levelName, /*isDouble=*/false,
                                                         nullptr, /*is_noOpenUI=*/false);
  // Pass `true` to show this popup even if another popup with rewards is just opening. Without the popup, no
  // icons would fly to the counters. The counters would then keep their old values, and a waiting level-up
  // would not begin.
  UISystem& panels = UISystem::Instance();
  // The reward for a video may arrive late. The popup must not cover a tutorial or a cutscene then.
  if (UI_TutorManager::IsTutoring() || MapManager::IsBlocked())
    panels.AddToWaitShowList(request, true);
  else
    panels.ShowUI(request, true);
}

void GameManager::GiveRewardData(const GiveRewardStruct& rewardData) {
  const MergeRewardItem& reward = rewardData.rewardItem;
  const auto addToWallet = [&](CurrencyID currency) {
    Currencies::Add(currency, reward.num, rewardData.reason, false);
  };
  if (reward.IsRewardExp()) return playerData->AddExperience(reward.num);
  if (reward.IsBatterPass()) {
    BattlePassSystem::Instance().AddBattlePassScore(reward.num);
    return NewDailyTaskSystem::Instance().AddWeekPoints(reward.num);
  }
  if (reward.IsRewardCoins()) return addToWallet(CurrencyID::Coins);
  if (reward.IsRewardEnergy()) return addToWallet(CurrencyID::Energy);
  if (reward.IsRewardGems()) return addToWallet(CurrencyID::Gems);
  if (reward.name == "mail_battlepass_vip") return BattlePassSystem::Instance().BuyVipCB();
  if (reward.name == "mail_battlepass_svip") return BattlePassSystem::Instance().BuyGoldVipCB();

  if (reward.name == "Love_1" || reward.IsDressUpActiveCoin()) return;

  const auto item = MergeItemDefinition::Find(reward.name);
  if (item && item->CategoryType == MergeItemCategoryType::bag) return OpenBag(rewardData, *item);
  if (item && item->CategoryType == MergeItemCategoryType::dressUp)
    return DressupSystem::Instance().GetDress(item->PrefabName);
  if (!item || !AssetSystem::Instance().ContainsKey(reward.name))
    Log::Warning("The reward " + reward.name + " waits in its box for a version that has it.");
  RewardBoxManager::Instance().AddRewardItem(rewardData.levelName, reward, true);
}

void GameManager::OpenBag(const GiveRewardStruct& rewardData, const MergeItemDefinition& bag) {
  if (openBags_ >= DeepestBag) {
    Log::Error("The bag " + bag.PrefabName + " holds bags without an end.");
    return;
  }
  GiveRewardStruct grant = rewardData;
  ++openBags_;
  for (const MergeRewardItem& drawn : MergeRewardItem::GetRandomItems(bag.PondList)) {
    grant.rewardItem = drawn;
    RunGuarded("A reward out of the bag " + bag.PrefabName, [this, &grant] { GiveRewardData(grant); });
  }
  --openBags_;
}

void GameManager::CheckExpLevel() {
  std::vector<MergeRewardItem> rewards;
  while (playerData->CanCollectedExp(rewards))
    if (!playerData->CollectedExpOneLevel()) break;
  if (PlayerData::Level() < MergeTwoSystem::UnlockDoubleEnergyLevel || MergeTwoSystem::UnlockDoubleEnergy())
    return;
  // The panel saves this when it opens. If the game is closed before, the offer comes after the next start.
  MergeTwoSystem::UnlockDoubleEnergy() = true;
  UISystem::Instance().AddToWaitShowList(
      std::make_shared<UIPanelDataBase>(Consts::UIPanel_UnlockDoubleEnergy, UIShowLayer::TopPopup));
}

bool GameManager::TryNewDiscoveryItem(const std::string& templateName) {
  const auto item = MergeItemDefinition::Find(templateName);
  if (!item || item->m_discoveryState() > MergeItemDiscoveryState::Undiscovered) return false;
  BookSaveSystem::SaveData(templateName, MergeItemDiscoveryState::Unlock);
  return true;
}

}  // namespace tansy
