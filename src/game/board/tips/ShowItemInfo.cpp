#include "game/board/tips/ShowItemInfo.h"

#include <utility>

#include "engine/ui/controls/Button.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/tips/UIPanelData_ShowTip.h"
#include "game/events/pass_and_cards/cards/CollectCardSystem.h"
#include "game/events/pass_and_cards/cards/ShowCardPackage.h"
#include "game/goals/daily/ShowBagReward.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/PanelTipScale.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/panels/UISystem.h"

namespace tansy {

COMPONENT(ShowItemInfo)

namespace {

bool IsCardPack(const std::string& name) { return CollectCardSystem::Instance().cardPackageDic.Has(name); }
bool IsBag(const MergeItemDefinition& item) { return item.CategoryType == MergeItemCategoryType::bag; }

bool HasTip(const MergeItemDefinition& item) {
  return IsBag(item) || item.WindowType != MergeItemWindowType::none;
}

template <class Bubble>
Ref<Bubble> Instantiate(const Ref<Node>& parent, Vec3 worldPos) {
  const Ref<SceneObject> object =
      AssetSystem::Instance().Instantiate(std::string(TypeName<Bubble>()), parent);
  if (!object) return {};
  object->GetNode().SetPosition(worldPos);
  return object->Get<Bubble>();
}

/// On top of everything, and gone for good once it closes.
template <class Bubble>
Ref<Bubble> OpenOnTop(Vec3 worldPos) {
  const Ref<Bubble> bubble = Instantiate<Bubble>(UISystem::Instance().topRootTran, worldPos);
  if (const Ref<PanelTipScale> tip = bubble ? bubble->template Get<PanelTipScale>() : Ref<PanelTipScale>())
    tip->OnTipsHideEvent = Delegate<>(tip.Get(), [tip] { tip->Object().Destroy(); });
  return bubble;
}

void ShowTipPanel(const MergeItemDefinition& item, std::shared_ptr<const MergeItemData> onBoard = nullptr) {
  UISystem::Instance().ShowUI(
      std::make_shared<UIPanelData_ShowTip>(item.PrefabName, item.WindowType, std::move(onBoard)));
}

}  // namespace

template <class Bubble>
Ref<Bubble> ShowItemInfo::MakeBubble(const Ref<Bubble>& last) const {
  if (last) last->Object().Destroy();
  const Ref<Bubble> bubble = Instantiate<Bubble>(GetNode(), GetNode().Position());
  if (bubble) bubble->Object().SetActive(false);
  return bubble;
}

void ShowItemInfo::RefreshPrefabName(const std::string& name, Ref<UIPanelBase> panel) {
  templateName = name;
  curPanel = panel;
  const auto definition = MergeItemDefinition::Find(name);
  if (!definition || !HasTip(*definition)) Object().SetActive(false);
  const Ref<Button> button = Get<Button>();
  if (!button || !definition) return;
  button->Clicked.Clear();
  if (IsCardPack(name)) {
    showCardPackage = MakeBubble(showCardPackage);
    if (showCardPackage) button->Clicked.Add(this, &ShowItemInfo::ShowCardPackageInfo);
  } else if (IsBag(*definition)) {
    showBagReward = MakeBubble(showBagReward);
    if (showBagReward) button->Clicked.Add(this, &ShowItemInfo::ShowBoxBagInfo);
  } else {
    button->Clicked.Add(this, [this, definition] { ShowTipBtnClick(definition); });
  }
}

void ShowItemInfo::ShowTipBtnClick(const std::shared_ptr<const MergeItemDefinition>& definition) const {
  if (!definition || definition->WindowType == MergeItemWindowType::none) return;
  ShowTipPanel(*definition, item);
  // Tips that lead to tips would pile up.
  constexpr size_t MostOpenTips = 2;
  UISystem& panels = UISystem::Instance();
  std::vector<Ref<UIPanelBase>> tips;
  panels.TryGetUIList({Consts::UIPanel_ShowTip, Consts::UIPanel_ShowOutputTip, Consts::UIPanel_ShowCountTip,
                       Consts::UIPanel_ShowSpecialTip, Consts::UIPanel_ShowRareTip},
                      tips);
  if (tips.size() > MostOpenTips && curPanel) panels.HideUI(curPanel);
}

void ShowItemInfo::ShowCardPackageInfo() {
  if (!showCardPackage || !IsCardPack(templateName)) return;
  showCardPackage->Object().SetActive(true);
  showCardPackage->RefreshInfo(templateName);
}

void ShowItemInfo::ShowBoxBagInfo() {
  if (!showBagReward) return;
  showBagReward->SetReward(templateName);
  showBagReward->Object().SetActive(true);
}

void ShowItemInfo::ExplainBag(const std::string& name) {
  const auto definition = MergeItemDefinition::Find(name);
  const bool isBag = definition && IsBag(*definition);
  Object().SetActive(isBag);
  if (isBag) RefreshPrefabName(name);
}

void ShowItemInfo::ExplainBags(const std::vector<Ref<ShowItemInfo>>& buttons,
                               const std::vector<MergeRewardItem>& rewards) {
  for (size_t i = 0; i < buttons.size(); ++i)
    buttons[i]->ExplainBag(i < rewards.size() ? rewards[i].ShowRewardPrefabName() : "");
}

void ShowItemInfo::ShowTip(const std::string& name, Vec3 worldPos) {
  const auto definition = MergeItemDefinition::Find(name);
  if (!definition || !HasTip(*definition)) return;
  if (IsCardPack(name)) {
    if (const auto bubble = OpenOnTop<ShowCardPackage>(worldPos)) bubble->RefreshInfo(name);
  } else if (IsBag(*definition)) {
    if (const auto bubble = OpenOnTop<ShowBagReward>(worldPos)) bubble->SetReward(name);
  } else {
    ShowTipPanel(*definition);
  }
}

}  // namespace tansy
