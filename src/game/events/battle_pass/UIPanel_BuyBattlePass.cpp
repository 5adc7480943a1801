/*
 * Sells the two paid tiers and explains their rewards. OnInitUI connects each buy button to a
 * check and a grant in BattlePassSystem, and each picture to Explain. RefreshButtons derives the
 * look of both offers from the tiers the player has; it runs whenever the panel is shown and
 * whenever the pass reports a change.
 */
#include "game/events/battle_pass/UIPanel_BuyBattlePass.h"

#include <algorithm>

#include "engine/assets/Texts.h"
#include "engine/ui/layout/Layout.h"
#include "game/events/battle_pass/BattlePassSystem.h"
#include "game/events/battle_pass/UIPanel_BattlePass.h"
#include "game/shell/panels/UISystem.h"

namespace tansy {

COMPONENT(UIPanel_BuyBattlePass)
DERIVED_MEMBERS_OF(UIPanel_BuyBattlePass, UIPanelBase, lbl_title, btn_Close, btn_BuyVip, img_BuyVip, t_BuyVip,
                   btn_BuyGoldVip, img_BuyGoldVip, t_BuyGoldVip, grayMaterial, levelUpLacks, btn_VipRewards,
                   btn_GoldRewards, trans_Tips, rect, t_TipDesc)

void UIPanel_BuyBattlePass::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btn_Close);
  using Pass = BattlePassSystem;
  const auto sell = [this](const Ref<Button>& button, bool (Pass::*has)() const, void (Pass::*grant)()) {
    // The handler outlives this function, so it holds its own copies of the two member pointers.
    // It checks the tier again at the tap: if the player has it by then, nothing is granted and
    // the panel stays open.
    button->Clicked.Add(this, [this, has, grant] {
      Pass& pass = Pass::Instance();
      if ((pass.*has)()) return;
      (pass.*grant)();
      UISystem::Instance().HideUI(this);
    });
  };
  sell(btn_BuyVip, &Pass::IsVIP, &Pass::BuyVipCB);
  sell(btn_BuyGoldVip, &Pass::IsGoldVIP, &Pass::BuyGoldVipCB);
  // Places are counted from 0 within each list, so the third picture of either tier shows the text
  // that ends in 3.
  for (const auto& rewards : {btn_VipRewards, btn_GoldRewards})
    for (size_t i = 0; i < rewards.size(); ++i)
      rewards[i]->Clicked.Add(this, [this, reward = rewards[i], i] { Explain(reward, i); });
  // Refresh the buttons when a new month begins, because the paid tiers have expired and can be bought again.
  UIPanel_BattlePass::RefreshBattlepassScore->Add(this, &UIPanel_BuyBattlePass::RefreshButtons);
}

Routine UIPanel_BuyBattlePass::OnShowUI() {
  trans_Tips->Object().SetActive(false);
  RefreshButtons();
  co_await UIPanelBase::OnShowUI();
}

void UIPanel_BuyBattlePass::RefreshButtons() {
  const BattlePassSystem& pass = BattlePassSystem::Instance();
  const bool isGold = pass.IsGoldVIP(), isVip = pass.IsVIP();
  const auto offer = [this](Button& button, Image& image, Text& label, bool isOffered, const char* owned) {
    button.SetEnabled(isOffered);
    image.SetMaterial(isOffered ? nullptr : grayMaterial);
    label.SetText(Texts::Get(isOffered ? "Offers/Take" : owned));
  };
  // The gold tier also rules out buying the lower one, so its owner sees both buttons disabled.
  offer(*btn_BuyVip, *img_BuyVip, *t_BuyVip, !isVip && !isGold, "Obj/Chain/PaidButton");
  offer(*btn_BuyGoldVip, *img_BuyGoldVip, *t_BuyGoldVip, !isGold, "Obj/Chain/GoldPassButton");
  // Hidden in one case: the player has the lower tier but not gold.
  for (const Ref<SceneObject>& shared : levelUpLacks) shared->SetActive(isGold || !isVip);
}

void UIPanel_BuyBattlePass::Explain(const Ref<Button>& reward, size_t place) {
  if (trans_Tips->Object().ActiveSelf()) return;
  trans_Tips->SetPosition(reward->GetNode().Position());
  t_TipDesc->SetText(Texts::Get("BP/RewardItemDesc_" + std::to_string(place + 1)));
  trans_Tips->Object().SetActive(true);
  // The bubble's width depends on the new text, and the calculation below needs that width now.
  Layout::RebuildNow(rect->Object());
  // Move the explanation sideways if it would leave the panel. Its arrow stays above the tapped picture.
  const Ref<Rect> card = trans_Tips->Parent()->Get<Rect>();
  // With a card 1000 wide and a bubble 400 wide, room is 300. A picture at x = 420 shifts the
  // bubble by 300 - 420 = -120; one at x = 100 leaves it at 0. If the bubble is wider than the
  // card, room is 0 and the shift is -x, which centers it.
  const float room = std::max(0.0f, (card->Size().x - rect->Size().x) / 2), x = trans_Tips->LocalPosition().x;
  rect->SetLocalPosition(Vec3(std::clamp(x, -room, room) - x, rect->LocalPosition().y, 0));
}

}  // namespace tansy
