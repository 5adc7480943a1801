#include "game/goals/experience/UIPanel_LevelUp.h"

#include "engine/assets/Texts.h"
#include "engine/tween/Tween.h"
#include "game/board/player/UIPanelData_LevelUp.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Terms.h"
#include "game/shell/panels/UISystem.h"

namespace tansy {

COMPONENT(UIPanel_LevelUp)
DERIVED_MEMBERS_OF(UIPanel_LevelUp, UIPanelBase, celebration, itemRoot, t_CurLevel, t_LevelUp, t_Rewards,
                   t_Claim, itemRoots, itemParents, t_ItemNums, btn_Claim)

void UIPanel_LevelUp::OnInitUI() {
  // The base class makes a tap outside the panel close it. Replace this: the tap does the same as the button
  // `btn_Claim`, but only once the button is visible.
  UIPanelBase::OnInitUI();
  if (BgCloseBtn) {
    BgCloseBtn->Clicked.Clear();
    BgCloseBtn->Clicked.Add(this, [this] {
      if (btn_Claim->Object().ActiveSelf() && btn_Claim->GetNode().LocalScale().x >= 1) Claim();
    });
  }
  btn_Claim->Clicked.Add(this, &UIPanel_LevelUp::Claim);
}

Routine UIPanel_LevelUp::OnShowUI() {
  if (const auto request = RequestAs<UIPanelData_LevelUp>()) {
    rewardList = request->rewardList;
    itemRoot->SetActive(false);
    btn_Claim->Object().SetActive(false);
    t_LevelUp->SetText(Texts::Get("UI/LevelUp/Title"));
    t_Rewards->SetText(Texts::Get(Terms::Rewards));
    t_Claim->SetText(Texts::Get("Obj/Eliminate/Level/Button"));
    t_CurLevel->SetText(std::to_string(request->level));
    celebration->Play(0, "ani_01", false, Delegate<>(this, [this] { celebration->Play(0, "ani_02", true); }));
    Start(RefreshUI());
  }
  co_await UIPanelBase::OnShowUI();
}

Routine UIPanel_LevelUp::RefreshUI() {
  co_await Seconds(0.8f);
  const auto grow = [](const Ref<Node>& node, float delay) {
    node->SetLocalScale(0);
    Tween::Scale(node, 1, 0.25f).Delay(delay).Ease(Ease::OutBack);
  };
  itemRoot->SetActive(true);
  icons_.resize(itemRoots.size());
  for (size_t i = 0; i < itemRoots.size(); ++i) {
    itemRoots[i]->SetActive(i < rewardList.size());
    if (i >= rewardList.size()) continue;
    icons_[i].Show(rewardList[i].ShowRewardPrefabName(), itemParents[i]);
    t_ItemNums[i]->SetText("x" + rewardList[i].ShowRewardCountTxt());
    grow(itemRoots[i]->GetNode(), 0.06f * static_cast<float>(i));
  }
  btn_Claim->Object().SetActive(true);
  grow(btn_Claim->GetNode(), 0.25f);
}

void UIPanel_LevelUp::Claim() {
  // Ignores a second tap while the panel closes, so that the icons of the rewards don't fly twice.
  if (IsHiding) return;
  GameManager::Instance()->Give(
      {.rewards = rewardList, .reason = "levelUp", .show = RewardShow::FlightAlone});
  UISystem::Instance().HideUI(this);
}

}  // namespace tansy
