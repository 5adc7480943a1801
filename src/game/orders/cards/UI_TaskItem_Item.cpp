/*
 * Fills one slot of an order card: `SetInfo` swaps the item shown under `itemParent`, and
 * `RefreshBg` picks the background and tick for a `Type` value.
 */
#include "game/orders/cards/UI_TaskItem_Item.h"

#include "game/board/tips/ShowItemInfo.h"
#include "game/shell/assets/AssetSystem.h"

namespace tansy {

COMPONENT(UI_TaskItem_Item)
MEMBERS_OF(UI_TaskItem_Item, bg1, bg2, bg3, tick, itemParent, showItemInfo)

void UI_TaskItem_Item::SetInfo(const std::string& templateName) {
  // Keeps the present object if the same item is set again.
  if (lastPrefab && lastPrefabName == templateName) return;
  AssetSystem::Instance().DestorySceneObject(lastPrefabName, lastPrefab);
  lastPrefab = AssetSystem::Instance().Instantiate(templateName, itemParent, {0, 0, 0}, {0, 0, 0}, {1, 1, 1});
  lastPrefabName = templateName;
  if (!showItemInfo) return;
  // Shows the info button. `RefreshPrefabName` hides it again if there is nothing to explain.
  showItemInfo->Object().SetActive(true);
  showItemInfo->RefreshPrefabName(templateName);
}

void UI_TaskItem_Item::RefreshBg(int type) {
  // Any value other than `There` and `Complete` counts as missing, so exactly one background is
  // active.
  if (bg1) bg1->SetActive(type != There && type != Complete);
  if (bg2) bg2->SetActive(type == There);
  if (bg3) bg3->SetActive(type == Complete);
  if (tick) tick->SetActive(type == There || type == Complete);
}

}  // namespace tansy
