/*
 * Builds one cell per usable look of a town object and tracks two indexes: the look on show and
 * the look last saved. A tap changes only the first. `SaveAndClose` makes both equal, while
 * `OnHideUI` returns to the saved look if they still differ.
 */
#include "game/events/dress_up/UIPanel_ChangeDress.h"

#include "game/events/dress_up/DressIcon.h"
#include "game/map/decorations/DressupDefinition.h"
#include "game/map/decorations/DressupSystem.h"
#include "game/map/decorations/UIPanelData_ChangeDress.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/panels/UISystem.h"
#include "game/widgets/cells/MakeCell.h"
#include "toolkit/components/EventTriggerListener.h"

namespace tansy {

COMPONENT(UIPanel_ChangeDress)
DERIVED_MEMBERS_OF(UIPanel_ChangeDress, UIPanelBase, DressGroup, btnClose, btnSure)

void UIPanel_ChangeDress::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btnClose);
  btnSure->Clicked.Add(this, &UIPanel_ChangeDress::SaveAndClose);
}

Routine UIPanel_ChangeDress::OnShowUI() {
  RefreshUI();
  co_await UIPanelBase::OnShowUI();
}

void UIPanel_ChangeDress::RefreshUI() {
  Clear();
  const auto request = RequestAs<UIPanelData_ChangeDress>();
  indicator = request ? request->indicator : "";
  const DressupDefinition* const dress = DressupDefinition::DressupDict->Find(indicator);
  if (!dress) return;
  DressupSystem& decorations = DressupSystem::Instance();
  decorations.MarkSeen(indicator);
  SaveIndex = SelectIndex = decorations.GetDressIndex(indicator);
  DefaultIndex = decorations.GetDefaultDressIndex(indicator);
  for (size_t place = 0; place < dress->skinIndexList.size(); ++place) {
    const int32_t look = dress->skinIndexList[place];
    // The look at place 0 needs no ownership, the later ones do. With looks 4, 7, 4 and only 7
    // owned, cells are made for 4 and 7, and the second 4 is skipped as a duplicate.
    if (dressItemDict.contains(look) || (place > 0 && !decorations.IsOwnDress(indicator, look))) continue;
    const Ref<DressIcon> cell = MakeCell<DressIcon>(DressGroup);
    if (!cell) continue;
    AssetSystem::Instance().Instantiate(dress->iconList[place], cell->GetNode(), Vec3(0), Vec3(0), Vec3(1));
    // The handler holds its own copy of `look`, because the loop variable is gone when the player
    // taps.
    EventTriggerListener::Get(cell->Object())->onClick.Add(this, [this, look](const Ref<SceneObject>&) {
      Select(look);
    });
    dressItemDict[look] = cell;
  }
  // The map is sorted by look index, so moving each cell to the end in turn puts the cells in that
  // order. Looks listed as 7, 2, 5 appear as 2, 5, 7.
  for (const auto& [look, cell] : dressItemDict) cell->GetNode().SetLast();
  refreshSelectIcon();
}

void UIPanel_ChangeDress::refreshSelectIcon() {
  for (const auto& [look, cell] : dressItemDict) cell->SetSelected(look == SelectIndex);
}

void UIPanel_ChangeDress::Select(int32_t look) {
  // Taps are also ignored while the panel is closing, because `OnHideUI` may already have put the
  // saved look back.
  if (look == SelectIndex || IsHiding) return;
  Show(look);
  refreshSelectIcon();
}

void UIPanel_ChangeDress::Show(int32_t look) {
  SelectIndex = look;
  DressupSystem::Instance().ChangeDress(indicator, look, look == DefaultIndex);
}

void UIPanel_ChangeDress::SaveAndClose() {
  if (SelectIndex != SaveIndex) {
    DressupSystem::Instance().SaveDressIndex(indicator, SelectIndex);
    DressupSystem::Instance().ChickDressUpEnterEffect(indicator, SelectIndex);
    // This must happen before the panel hides, otherwise `OnHideUI` would see a difference and
    // undo the choice just saved.
    SaveIndex = SelectIndex;
  }
  UISystem::Instance().HideUI(this);
}

Routine UIPanel_ChangeDress::OnHideUI() {
  // Revert a look that the player has not confirmed, no matter how the panel was closed.
  if (SelectIndex != SaveIndex) Show(SaveIndex);
  if (const Ref<UIPanel_LevelSelect> screen = GameManager::Instance()->uIPanel_LevelSelect)
    screen->ShowAllMapStar();
  co_await UIPanelBase::OnHideUI();
  // The cells are destroyed only after the base class has finished hiding, so they stay in place
  // while the panel closes.
  Clear();
}

void UIPanel_ChangeDress::Clear() {
  for (const auto& [look, cell] : dressItemDict)
    if (cell) cell->Object().Destroy();
  dressItemDict.clear();
}

}  // namespace tansy
