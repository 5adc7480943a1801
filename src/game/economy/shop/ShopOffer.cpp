/*
 * Displays a pack's rewards in a fixed set of frames and passes a tap to the callback given to
 * `Show`. Until `Show` has set a pack, taps are ignored. The remaining time is refreshed every
 * second from the rest of the day, not from the pack.
 */
#include "game/economy/shop/ShopOffer.h"

#include "engine/assets/Texts.h"
#include "game/shell/time/MyTimer.h"
#include "game/shell/tools/ExtensionTool.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

DERIVED_MEMBERS_OF(ShopOffer, UIPanelBase, t_Title, t_LeftTime, t_Name, rewardTrans, t_Num, btn_Buy)

void ShopOffer::OnCreate() {
  Osprey::Timer::TimerSystem::Instance()->OnUpdatePerSecond.Add(this, &ShopOffer::RefreshRemainTime);
  btn_Buy->Clicked.Add(this, &ShopOffer::Buy);
}

void ShopOffer::Buy() {
  if (!curDef || !btn_Buy->Object().ActiveInScene() || !rest_.AcceptTap()) return;
  // Copy the callback and the pack, because the purchase may refresh the shop, which changes both fields.
  const auto [buy, pack] = std::pair(buyCB, curDef);
  if (buy) buy(pack, btn_Buy->GetNode().Position());
  OnBought();
}

void ShopOffer::RefreshRemainTime() {
  t_LeftTime->SetText(MyTimer::ReturnTextUntilSecond_MaxShowTwo(ExtensionTool::RemainSecondToday()));
}

void ShopOffer::Show(const char* title, const PayPack& pack, PayAction buy) {
  curDef = pack;
  buyCB = std::move(buy);
  t_Title->SetText(Texts::Get(title));
  // A pack without a text gets an empty name, so the card does not keep the name of the previous
  // pack.
  if (t_Name) t_Name->SetText(Texts::Find("Shop/Pack/" + pack->SaveID).value_or(""));
  RefreshRemainTime();
  icons_.resize(rewardTrans.size());
  // With 4 frames and 2 rewards, frames 0 and 1 are filled and frames 2 and 3 are hidden. A fifth
  // reward would not be shown.
  for (size_t i = 0; i < icons_.size(); ++i) {
    const bool isUsed = i < pack->RewardItems.size();
    rewardTrans[i]->Parent()->Object().SetActive(isUsed);
    // Clear before the check below, so that an unused slot does not keep an earlier icon.
    icons_[i].Clear();
    if (!isUsed) continue;
    const MergeRewardItem& reward = pack->RewardItems[i];
    icons_[i].Show(reward.ShowRewardPrefabName(), rewardTrans[i]);
    if (i < t_Num.size()) t_Num[i]->SetText(reward.ShowRewardCountTxt());
  }
}

}  // namespace tansy
