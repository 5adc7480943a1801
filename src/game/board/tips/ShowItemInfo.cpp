/*
 * Chooses how an item is explained: a bubble for packs of cards and bags, a panel for the rest.
 * `RefreshPrefabName` makes this choice in advance for a button, creating a hidden bubble and
 * connecting the tap to the method that fills and shows it. `ShowTip` makes the same choice at
 * once, without a button, and its bubbles live only until they close.
 */
#include "game/board/tips/ShowItemInfo.h"

#include <utility>

#include "engine/ui/controls/Button.h"
#include "game/board/AroundBoard.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/tips/UIPanelData_ShowTip.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/PanelTipScale.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/panels/UISystem.h"
#include "game/widgets/cells/TipBubble.h"

namespace tansy {

COMPONENT(ShowItemInfo)

namespace {

constexpr const char* ParcelBubble = "ShowCardPackage";
constexpr const char* BagBubble = "ShowBagReward";

bool IsBag(const MergeItemDefinition& item) { return item.CategoryType == MergeItemCategoryType::bag; }

bool HasTip(const MergeItemDefinition& item) {
  return IsBag(item) || item.WindowType != MergeItemWindowType::none;
}

Ref<TipBubble> Instantiate(const char* name, const Ref<Node>& parent, Vec3 worldPos) {
  const Ref<SceneObject> object = AssetSystem::Instance().Instantiate(name, parent);
  if (!object) return {};
  object->GetNode().SetPosition(worldPos);
  return object->Get<TipBubble>();
}

/// Opens a speech bubble about the item `thing`, above all panels. `name` is the name of the bubble's
/// template. The bubble is destroyed when it closes.
void ExplainOnTop(const char* name, const std::string& thing, Vec3 worldPos) {
  const Ref<TipBubble> bubble = Instantiate(name, UISystem::Instance().topRootTran, worldPos);
  if (!bubble) return;
  // Nothing else keeps track of this bubble, so its own hide event has to destroy it. The handler
  // is set before the bubble is filled.
  if (const Ref<PanelTipScale> tip = bubble->Get<PanelTipScale>())
    tip->OnTipsHideEvent = Delegate<>(tip.Get(), [tip] { tip->Object().Destroy(); });
  bubble->Explain(thing);
}

void ShowTipPanel(const MergeItemDefinition& item, std::shared_ptr<const MergeItemData> onBoard = nullptr) {
  UISystem::Instance().ShowUI(
      std::make_shared<UIPanelData_ShowTip>(item.PrefabName, item.WindowType, std::move(onBoard)));
}

}  // namespace

// The bubble is a child of the button's node and starts at its position. Destroying `last` first
// keeps bubbles from piling up when a button is given one item after another.
Ref<TipBubble> ShowItemInfo::MakeBubble(const char* name, const Ref<TipBubble>& last) const {
  if (last) last->Object().Destroy();
  const Ref<TipBubble> bubble = Instantiate(name, GetNode(), GetNode().Position());
  if (bubble) bubble->Object().SetActive(false);
  return bubble;
}

void ShowItemInfo::RefreshPrefabName(const std::string& name, Ref<UIPanelBase> panel) {
  templateName = name;
  curPanel = panel;
  const auto definition = MergeItemDefinition::Find(name);
  // Hiding doesn't end the method: if the definition exists, the tap is still connected below.
  if (!definition || !HasTip(*definition)) Object().SetActive(false);
  const Ref<Button> button = Get<Button>();
  if (!button || !definition) return;
  // A button can be given a new item, and without this a tap would also run the handler of the
  // previous one.
  button->Clicked.Clear();
  // Packs are tested before bags, so an item that counts as both gets the bubble for cards.
  if (Around->isParcel(name)) {
    showCardPackage = MakeBubble(ParcelBubble, showCardPackage);
    if (showCardPackage) button->Clicked.Add(this, &ShowItemInfo::ShowCardPackageInfo);
  } else if (IsBag(*definition)) {
    showBagReward = MakeBubble(BagBubble, showBagReward);
    if (showBagReward) button->Clicked.Add(this, &ShowItemInfo::ShowBoxBagInfo);
  } else {
    // The handler holds its own reference to the definition, which therefore outlives this call.
    button->Clicked.Add(this, [this, definition] { ShowTipBtnClick(definition); });
  }
}

void ShowItemInfo::ShowTipBtnClick(const std::shared_ptr<const MergeItemDefinition>& definition) const {
  if (!definition || definition->WindowType == MergeItemWindowType::none) return;
  ShowTipPanel(*definition, item);
  // Each panel about an item has buttons that open more such panels. If more than `MostOpenTips` are open,
  // closes the panel whose button the player has tapped.
  constexpr size_t MostOpenTips = 2;
  UISystem& panels = UISystem::Instance();
  std::vector<Ref<UIPanelBase>> tips;
  panels.TryGetUIList({Consts::UIPanel_ShowTip, Consts::UIPanel_ShowOutputTip, Consts::UIPanel_ShowCountTip,
                       Consts::UIPanel_ShowSpecialTip, Consts::UIPanel_ShowRareTip},
                      tips);
  // With three panels open, `curPanel` closes; with two, both stay. A button outside such a panel
  // has no `curPanel`, so its tap closes nothing.
  if (tips.size() > MostOpenTips && curPanel) panels.HideUI(curPanel);
}

void ShowItemInfo::ShowCardPackageInfo() {
  // A bubble alone doesn't prove that the item is a pack: `RefreshPrefabName` leaves
  // `showCardPackage` set when the button changes to another kind of item.
  if (!showCardPackage || !Around->isParcel(templateName)) return;
  showCardPackage->Object().SetActive(true);
  showCardPackage->Explain(templateName);
}

void ShowItemInfo::ShowBoxBagInfo() {
  if (!showBagReward) return;
  showBagReward->Explain(templateName);
  showBagReward->Object().SetActive(true);
}

void ShowItemInfo::ExplainBag(const std::string& name) {
  const auto definition = MergeItemDefinition::Find(name);
  const bool isBag = definition && IsBag(*definition);
  // Has to come before `RefreshPrefabName`, which can hide the button but not show it again.
  Object().SetActive(isBag);
  if (isBag) RefreshPrefabName(name);
}

void ShowItemInfo::ExplainBags(const std::vector<Ref<ShowItemInfo>>& buttons,
                               const std::vector<MergeRewardItem>& rewards) {
  // Runs over the buttons, not the rewards: with 2 rewards and 3 buttons, the third gets an empty
  // name, while rewards beyond the last button are ignored.
  for (size_t i = 0; i < buttons.size(); ++i)
    buttons[i]->ExplainBag(i < rewards.size() ? rewards[i].ShowRewardPrefabName() : "");
}

void ShowItemInfo::ShowTip(const std::string& name, Vec3 worldPos) {
  const auto definition = MergeItemDefinition::Find(name);
  if (!definition || !HasTip(*definition)) return;
  if (Around->isParcel(name)) {
    ExplainOnTop(ParcelBubble, name, worldPos);
  } else if (IsBag(*definition)) {
    ExplainOnTop(BagBubble, name, worldPos);
  } else {
    // No item on the board is passed, so the panel describes the kind of item. Unlike a tap on a
    // button, this doesn't check how many panels are open.
    ShowTipPanel(*definition);
  }
}

}  // namespace tansy
