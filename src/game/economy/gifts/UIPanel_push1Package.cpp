/*
 * Overrides the parts of `TimedPackagePanel` that differ for this pack: the cells, the end of the
 * offer, the countdown text, and the reactions to a purchase and to the end of the time. A
 * purchase closes the panel the same way as an expired offer, through `TimeOut`.
 */
#include "game/economy/gifts/UIPanel_push1Package.h"

#include <cmath>

#include "base/Numbers.h"
#include "game/economy/gifts/GiftPackageDefinition.h"
#include "game/shell/time/MyTimer.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

COMPONENT(UIPanel_push1Package)
DERIVED_MEMBERS_OF(UIPanel_push1Package, TimedPackagePanel, itemLists)

void UIPanel_push1Package::RefreshPackageUI() {
  const std::vector<MergeRewardItem> rewards = m_GiftDefinition->AllRewards();
  icons_.resize(itemLists.size());
  for (size_t i = 0; i < itemLists.size(); ++i) {
    itemLists[i]->Object().SetActive(i < rewards.size());
    if (i < rewards.size())
      icons_[i].Show(rewards[i], itemLists[i]->FindChild("IconRoot"),
                     itemLists[i]->FindChild("text_Num")->Get<Text>(), "X");
  }
}

// Moves with the clock. `TimeLeft` therefore counts down to the stored `timeOffset`; calling this
// again would give 48 hours each time.
DateTime UIPanel_push1Package::EndOfOffer() const {
  return Osprey::Timer::TimerSystem::ServerUtcNow().AddHours(48);
}

Wording UIPanel_push1Package::TimeLeft() const {
  const TimeSpan left = timeOffset - Osprey::Timer::TimerSystem::ServerUtcNow();
  // Rounds up: with 0.4 seconds left, the text is still made for one second.
  return MyTimer::ReturnNumUntilSecond(Truncate(std::ceil(left.TotalSeconds())));
}

void UIPanel_push1Package::TimeOut() { HideAfter(1.5f); }

void UIPanel_push1Package::Buy() {
  Grant(rewardGrid->Position());
  TimeOut();
}

}  // namespace tansy
