/*
 * Shows the title, text and picture of an area that has just opened, and updates the map once the
 * panel has closed. `OnShowUI` takes the area from the request and sets its `shownKey`, so the
 * saved flag is written while the panel is up, before `OnHideUI` touches the map.
 */
#include "game/tasks/areas/UIPanel_NewAreaUnlocked.h"

#include "engine/assets/Texts.h"
#include "game/map/areas/OpenedArea.h"
#include "game/map/scene/MapManager.h"
#include "game/shell/assets/ImageSpritesContainer.h"
#include "game/tasks/areas/UIPanelData_NewAreaLocked.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;

COMPONENT(UIPanel_NewAreaUnlocked)
DERIVED_MEMBERS_OF(UIPanel_NewAreaUnlocked, UIPanelBase, text_Title, text_Continue, text_AreaTitle, text_Des,
                   btn_close, img_Scene, spritesContainer)

void UIPanel_NewAreaUnlocked::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btn_close);
}

Routine UIPanel_NewAreaUnlocked::OnShowUI() {
  co_await UIPanelBase::OnShowUI();
  text_Title->SetText(Texts::Get("Obj/Main/AreaOpen/Title"));
  text_Continue->SetText(Texts::Get("Obj/Main/AreaOpen/Button"));
  if (const auto request = RequestAs<UIPanelData_NewAreaLocked>()) {
    text_AreaTitle->SetText(Texts::Get(request->text_AreaTitle));
    text_Des->SetText(Texts::Get(request->text_AreaDes));
    // An area without an `OpenedArea` entry gets its texts, but no new picture and no saved flag.
    if (const OpenedArea* const area = OpenedArea::Find(request->areaId)) {
      img_Scene->SetSprite(spritesContainer->GetSprite(area->picture));
      SaveUtils::SetBool(area->shownKey, true);
    }
  }
}

Routine UIPanel_NewAreaUnlocked::OnHideUI() {
  co_await UIPanelBase::OnHideUI();
  // Updating the map removes the mist over the new area. This happens only after the panel has closed, so
  // that the player can see it.
  if (const Ref<MapManager> map = MapManager::Current()) map->UpdateMapArea();
}

}  // namespace tansy
