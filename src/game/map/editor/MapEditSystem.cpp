/*
 * Draws one cell of a test board from its `MapEditGridData` and passes taps to the callback given
 * with that data. `RefreshPrefab` can be called repeatedly and recreates the item only when it has
 * to.
 */
#include "game/map/editor/MapEditSystem.h"

#include <utility>

#include "base/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/controls/Button.h"
#include "sdk/foundation/assets/AddressableSystem.h"

namespace tansy {

using Osprey::Addressable::AddressableSystem;

COMPONENT(MapEditGrid)
COMPONENT(UIPanel_TestMap)
MEMBERS_OF(MapEditGrid, itemRoot, txt_grid, lockIcon, InBox)

void MapEditGrid::OnCreate() {
  if (const Ref<Button> button = Get<Button>()) button->Clicked.Add(this, &MapEditGrid::OnClickGrid);
}

void MapEditGrid::OnClickGrid() {
  if (setGridDataCB) setGridDataCB();
}

void MapEditGrid::RefreshPrefab(std::shared_ptr<MapEditGridData> data, std::function<void()> tapped) {
  gridData = std::move(data);
  setGridDataCB = std::move(tapped);
  // The first match wins: a cell that is both boxed and locked gets 0.4, and an inactive one is
  // black whatever else is set.
  const float light = !gridData->active ? 0 : gridData->inBox ? 0.4f : gridData->locked ? 0.7f : 1;
  if (const Ref<Image> image = Get<Image>()) image->SetColor({light, light, light, 1});
  if (lockIcon) lockIcon->SetActive(gridData->locked);
  if (InBox) InBox->SetActive(gridData->inBox);
  if (txt_grid) txt_grid->SetText(Format("({0},{1})", gridData->gridID.x, gridData->gridID.y));

  // Keeps the item if its template is the same. Without an item, creation is tried again even for
  // an unchanged name.
  if (prefab && gridData->prefabName == lastPrefabName) return;
  if (prefab) prefab->DestroyNow();
  prefab = nullptr;
  lastPrefabName = gridData->prefabName;
  if (!lastPrefabName.empty()) prefab = AddressableSystem::Instance.Instantiate(lastPrefabName, itemRoot);
}

}  // namespace tansy
