#include "game/events/sign_in/UIPanel_DailySign.h"

#include "engine/assets/Texts.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/player/PlayerData.h"
#include "game/events/sign_in/DailySignConfig.h"
#include "game/events/sign_in/DailySignSystem.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Terms.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/services/AnalyticsUtil.h"
#include "game/widgets/cells/DailyItem.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "toolkit/ui_animation/UI_Manager.h"

namespace tansy {

using Osprey::Timer::TimerSystem;

COMPONENT(UIPanel_DailySign)
DERIVED_MEMBERS_OF(UIPanel_DailySign, UIPanelBase, btn_Close, btn_Claim, btn_Claimed, t_Claim, t_Claimed,
                   t_Title, dailyItems)

namespace {

/// Returns the rewards of a day; empty if the table lacks the day.
std::vector<MergeRewardItem> RewardsOf(int32_t day) {
  const std::vector<MergeRewardItem>* const rewards = DailySignConfig::dailySignDict->Find(day);
  return rewards ? *rewards : std::vector<MergeRewardItem>();
}

}  // namespace

void UIPanel_DailySign::OnInitUI() {
  UIPanelBase::OnInitUI();
  btn_Close->Clicked.Add(this, [this] {
    // Ask the town's screen to show the area that the story has just opened, if there is one.
    OspreyCore::UI_Manager::Instance()->InvokeRefreshEvent("", "CheckNewAreaInMain");
    UISystem::Instance().HideUI(this);
  });
  btn_Claim->Clicked.Add(this, [this] {
    Claim();
    UISystem::Instance().HideUI(this);
  });
}

Routine UIPanel_DailySign::OnShowUI() {
  Refresh();
  t_Title->SetText(Texts::Get("Obj/Main/SignIn7th/Title"));
  co_await UIPanelBase::OnShowUI();
}

void UIPanel_DailySign::Refresh() {
  DailySignSystem& calendar = DailySignSystem::Instance();
  const bool canClaim = calendar.CanClaim();
  btn_Claim->Object().SetActive(canClaim);
  btn_Claim->SetInteractable(canClaim);
  btn_Claimed->Object().SetActive(!canClaim);
  t_Claim->SetText(Texts::Get("Obj/Eliminate/Level/Button"));
  t_Claimed->SetText(Texts::Get(Terms::Claimed));

  const int32_t today = calendar.GetCurrentSignInDay();
  int32_t day = 0;
  for (const Ref<DailyItem>& cell : dailyItems)
    if (++day < today)
      cell->RefreshItem(DailyItem::SignType::Finish, RewardsOf(day));
    else if (day == today && canClaim)
      cell->RefreshItem(DailyItem::SignType::Active, RewardsOf(day));
    else
      cell->RefreshItem(DailyItem::SignType::Lock, RewardsOf(day));
}

/// Claims today's reward. Does nothing if it is already claimed, so that two taps in one frame count only
/// once.
void UIPanel_DailySign::Claim() {
  DailySignSystem& calendar = DailySignSystem::Instance();
  if (!calendar.CanClaim()) return;
  const int32_t today = calendar.GetCurrentSignInDay();
  const std::vector<MergeRewardItem> rewards = RewardsOf(today);
  calendar.SignInNow();
  PlayerData::ReceiveDailySignTime() = TimerSystem::UtcNow();
  GameManager::Instance()->SavePlayerData_ReceiveDailySignTime();
  if (!rewards.empty()) {
    // If the first reward is an item of the category `used`, the icons of all rewards fly from the cell of
    // the day. Otherwise, a popup shows the rewards.
    const auto first = MergeItemDefinition::Find(rewards.front().name);
    const bool isUsed = first && first->CategoryType == MergeItemCategoryType::used;
    RewardGrant grant{.rewards = rewards, .reason = "DailySign", .show = RewardShow::Popup};
    if (const size_t cell = static_cast<size_t>(today) - 1; isUsed && cell < dailyItems.size()) {
      grant.show = RewardShow::Flight;
      grant.from = dailyItems[cell]->GetNode().Position();
    }
    GameManager::Instance()->Give(grant);
  }
  AnalyticsUtil::TrackEvent("DailySign", {{"label", std::to_string(calendar.GetCurrentSignInDay())},
                                          {"serverTime", TimerSystem::ServerUtcNow().GeneralText()}});
  Refresh();
}

}  // namespace tansy
