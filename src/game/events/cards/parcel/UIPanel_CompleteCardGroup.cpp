/*
 * Fills the reward panel for a completed group and claims that group's reward. The name arrives
 * with the request and stays in `groupName`, where `Claim` reads it again, so the reward claimed
 * belongs to the group last shown.
 */
#include "game/events/cards/parcel/UIPanel_CompleteCardGroup.h"

#include "engine/assets/Texts.h"
#include "engine/ui/Image.h"
#include "game/events/cards/CollectCardSystem.h"
#include "game/events/cards/UIPanel_CompleteCardGroupData.h"

namespace tansy {

COMPONENT(UIPanel_CompleteCardGroup)
DERIVED_MEMBERS_OF(UIPanel_CompleteCardGroup, CompletionPanel, img_Group, t_GroupName)

Routine UIPanel_CompleteCardGroup::OnShowUI() {
  if (const auto request = RequestAs<UIPanel_CompleteCardGroupData>()) {
    RefreshPanel(request->groupName);
    Open();
  }
  co_await UIPanelBase::OnShowUI();
}

void UIPanel_CompleteCardGroup::RefreshPanel(const std::string& group) {
  groupName = group;
  t_Wonderful->SetText(Texts::Get("Obj/CollectCards/SetCompleted/Tip"));
  t_Complete->SetText(Texts::Get("Obj/CollectCards/SetCompleted"));
  ShowReward(group);
  const CardGroupData* const data = CollectCardSystem::Instance().cardGroupDic.Find(group);
  if (!data) return;
  // Reached only for a group that the system knows. For another name, the picture and the group's
  // title stay as they were.
  ShowPicture(*img_Group, group);
  t_GroupName->SetText(Texts::Get(data->key_GroupName));
}

void UIPanel_CompleteCardGroup::Claim() {
  CollectCardSystem& cards = CollectCardSystem::Instance();
  // A group without an entry in `totalRewardDic` claims nothing.
  if (const auto* const reward = cards.totalRewardDic.Find(groupName))
    cards.ClaimGroupReward(groupName, *reward);
}

}  // namespace tansy
