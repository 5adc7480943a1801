/*
 * Fills the shelf of gems with its title, the time until tomorrow's refresh, and a card for each
 * pack that has a place. During a card season, `AddSeasonExtras` runs first and adds the extras to
 * the packs themselves, so that `SetItemInfo` shows them and a purchase grants them.
 */
#include "game/economy/shop/UI_Shop_GemsOrCoins.h"

#include <algorithm>

#include "engine/assets/Texts.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/events/cards/CollectCardSystem.h"
#include "game/shell/time/MyTimer.h"
#include "game/shell/time/TimeManager.h"

namespace tansy {

namespace {

constexpr const char* GemsTerm = "Obj/Shop/Title/Part5";

}  // namespace

COMPONENT(UI_Shop_GemsOrCoins)
MEMBERS_OF(UI_Shop_GemsOrCoins, lbl_ShopTitle, lbl_RefreshTime, shopItemArray)

void UI_Shop_GemsOrCoins::RefreshUIData(bool /*isGems*/, const std::vector<ShopSystem::PayPack>& packs,
                                        const UI_Shop_NormalItem::PayAction& pay) {
  lbl_RefreshTime->SetText(
      MyTimer::ReturnTextUntilSecond_MaxShowTwo(TimeManager::GetTomorrowRefreshTimeSpan()));
  lbl_ShopTitle->SetText(Texts::Get(GemsTerm));
  if (CollectCardSystem::Instance().collectActivityState == ActivityModuleState::Success)
    AddSeasonExtras(packs);
  // Goes through the cards, not the packs: with 5 cards and 3 packs, the last 2 cards are hidden.
  for (size_t i = 0; i < shopItemArray.size(); ++i) {
    const Ref<UI_Shop_NormalItem>& card = shopItemArray[i];
    card->Object().SetActive(i < packs.size());
    if (i < packs.size()) card->SetItemInfo(packs[i], pay);
  }
}

void UI_Shop_GemsOrCoins::AddSeasonExtras(const std::vector<ShopSystem::PayPack>& packs) const {
  // With 6 packs, 6 cards and 4 extras, only the first 4 packs get one.
  const size_t count = std::min({packs.size(), shopItemArray.size(), ShopSystem::SeasonExtras.size()});
  for (size_t i = 0; i < count; ++i) {
    const MergeRewardItem& extra = ShopSystem::SeasonExtras[i];
    // Leave out the card pack if the tables don't have it, because it can't be granted then.
    if (!MergeItemDefinition::Find(extra.name)) continue;
    shopItemArray[i]->InitCard(extra.name, extra.num);
    std::vector<MergeRewardItem>& rewards = packs[i]->RewardItems;
    // The packs are shared with `ShopSystem` and keep the extra after this call. Without this
    // check, each refresh would add it again.
    if (std::ranges::find(rewards, extra) == rewards.end()) rewards.push_back(extra);
  }
}

}  // namespace tansy
