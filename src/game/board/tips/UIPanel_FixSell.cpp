#include "game/board/tips/UIPanel_FixSell.h"

#include "engine/assets/Texts.h"
#include "engine/ui/Text.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/record/MergeItemData.h"
#include "game/board/rules/MergeController.h"
#include "game/board/tips/UIPanelData_FixSell.h"
#include "game/shell/panels/UISystem.h"

namespace tansy {

namespace {

constexpr const char* ReallySellTerm = "Obj/Eliminate/DoubleConfirmation/Text1";
constexpr const char* KeepItTerm = "Obj/Eliminate/DoubleConfirmation/Text2";
constexpr const char* SellTerm = "Obj/Eliminate/DoubleConfirmation/Text3";

}  // namespace

COMPONENT(UIPanel_FixSell)
DERIVED_MEMBERS_OF(UIPanel_FixSell, UIPanelBase, TF_ItemBg, T_ItemName, T_Describe, Btn_FixSell, T_FixSell,
                   Btn_Cancel, T_Cancel)

void UIPanel_FixSell::OnInitUI() {
  UIPanelBase::OnInitUI();
  Btn_FixSell->Clicked.Add(this, &UIPanel_FixSell::FixBtnClick);
  Btn_Cancel->Clicked.Add(this, &UIPanel_FixSell::CloseBtnClick);
}

Routine UIPanel_FixSell::OnShowUI() {
  if (const auto request = RequestAs<UIPanelData_FixSell>()) prefabName = request->prefabName;
  Refresh();
  co_await UIPanelBase::OnShowUI();
}

Routine UIPanel_FixSell::OnHideUI() {
  co_await UIPanelBase::OnHideUI();
  saveGo.Clear();
}

void UIPanel_FixSell::Refresh() {
  T_Describe->SetText("  " + Texts::Get(ReallySellTerm));
  T_Cancel->SetText(Texts::Get(KeepItTerm));
  T_FixSell->SetText(Texts::Get(SellTerm));
  const auto definition = MergeItemDefinition::Find(prefabName);
  if (!definition) return;
  T_ItemName->SetText(Texts::Get(definition->locKey_Name));
  saveGo.Show(prefabName, TF_ItemBg);
}

void UIPanel_FixSell::FixBtnClick() {
  // Ignores a second tap while the panel closes. `CloseBtnClick` has already cleared the name then.
  if (prefabName.empty()) return;
  // While the panel was open, an item may have come out of a bubble and been selected. Sells nothing in this
  // case, since the player was asked about another item.
  const Ref<MergeController> board = *MergeController::CurrentController;
  const auto selected = board ? board->currentSelectItemData : nullptr;
  if (selected && selected->PrefabName == prefabName) board->FixSellItem();
  CloseBtnClick();
}

void UIPanel_FixSell::CloseBtnClick() {
  prefabName.clear();
  UISystem::Instance().HideUI(this);
}

}  // namespace tansy
