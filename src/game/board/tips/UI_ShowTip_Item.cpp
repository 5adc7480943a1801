/*
 * Draws one cell of the item panels in one of two forms: a numbered member of a chain, or an
 * output with an optional lock. An output can then be marked as coming only from the next item,
 * which swaps its background and stores the callback for taps on the mark. The panels create and
 * destroy the cells; a cell only switches its parts on and off and fills its icon slots.
 */
#include "game/board/tips/UI_ShowTip_Item.h"

#include <utility>

#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "game/board/items/MergeItemChain.h"
#include "game/board/items/MergeItemDefinition.h"

namespace tansy {

COMPONENT(UI_ShowTip_Item)
MEMBERS_OF(UI_ShowTip_Item, m_ItemRoot, m_ArrowGO, m_UnDiscoveredTag, m_Index, m_SelectBox, m_selectArrow,
           Bg_Chain, Bg_Contain, Bg_nextLv, Obj_Lock, btn_nextLv)

namespace {

constexpr Color OwnIndex(90 / 255.f, 152 / 255.f, 77 / 255.f),
    OtherIndex(178 / 255.f, 101 / 255.f, 81 / 255.f);

}  // namespace

void UI_ShowTip_Item::OnCreate() {
  btn_nextLv->Clicked.Add(this, [this] {
    // Cells that were never marked have no callback, and calling an empty `std::function` would
    // throw.
    if (showNextLvTipEvent) showNextLvTipEvent(btn_nextLv->GetNode().Position());
  });
}

void UI_ShowTip_Item::ShowBackground(const Ref<SceneObject>& shown) const {
  // At most one background stays on. Passing null switches off all three, which `RefreshChain`
  // uses for the selected cell, where the select box takes their place.
  for (const Ref<SceneObject>& background : {Bg_Chain, Bg_Contain, Bg_nextLv})
    background->SetActive(background == shown);
}

void UI_ShowTip_Item::SetupItemPosition(int id, int itemCount) {
  const bool isLast = itemCount == id + 1;
  m_ArrowGO->SetActive(!isLast);
  m_selectArrow->SetActive(!isLast);
}

void UI_ShowTip_Item::RefreshChain(const MergeItemDefinition& definition, int index, bool showSelect) {
  SaveChainPrefab.Clear();
  m_Index->SetText(std::to_string(index + 1));
  m_Index->SetColor(showSelect ? OwnIndex : OtherIndex);

  const MergeItemDiscoveryState state = definition.m_discoveryState();
  const bool isKnown =
      state == MergeItemDiscoveryState::Unlock || state == MergeItemDiscoveryState::Discovered;
  if (isKnown) SaveChainPrefab.Show(definition.PrefabName, m_ItemRoot);
  m_UnDiscoveredTag->SetActive(!isKnown);

  m_SelectBox->SetActive(showSelect);
  ShowBackground(showSelect ? Ref<SceneObject>() : Bg_Chain);
  const std::shared_ptr<const MergeItemChain> chain = definition.ChainObj();
  // Positions start at 0, so in a chain of 5 the member at 4 is the last and gets no arrow. Other
  // members get exactly one of the two arrows, depending on whether they are selected.
  const bool isLast = !chain || chain->ChainSize == index + 1;
  m_selectArrow->SetActive(showSelect && !isLast);
  m_ArrowGO->SetActive(!showSelect && !isLast);
}

void UI_ShowTip_Item::RefreshContaner(const std::string& prefabName, bool isLock) {
  m_ArrowGO->SetActive(false);
  m_Index->Object().SetActive(false);
  ShowBackground(Bg_Contain);
  SaveContainPrefab.Show(prefabName, m_ItemRoot);
  Obj_Lock->SetActive(isLock);
}

void UI_ShowTip_Item::IsNextLvProduction(std::function<void(Vec3)> callback) {
  // Must be called after `RefreshContaner`, which would switch the background back to the plain
  // one.
  ShowBackground(Bg_nextLv);
  showNextLvTipEvent = std::move(callback);
}

}  // namespace tansy
