#include "game/board/bags/Item_Storage.h"

#include <utility>

#include "engine/input/Pointer.h"
#include "engine/tween/Tween.h"
#include "game/board/bags/UIPanel_Store.h"
#include "game/board/record/MergeItemData.h"
#include "game/board/tips/ShowItemInfo.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/time/MyTimer.h"
#include "game/widgets/cells/ShowTag.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

using Osprey::Timer::TimerSystem;

COMPONENT(Item_Storage)
MEMBERS_OF(Item_Storage, showInfo, t_Left, startWorldPos, _offsetPos)

void Item_Storage::RefreshItem(Ref<UIPanel_Store> panel, std::shared_ptr<MergeItemData> item,
                               Ref<Item_Storage> listed) {
  storePanel = panel;
  itemData = std::move(item);
  storeItem = listed;
  showInfo->RefreshPrefabName(itemData->PrefabName);
  showInfo->item = itemData;
  // An item whose time is over stays in the bag, and disappears when the player takes it out.
  const bool isOver = itemData->dieEndTime <= TimerSystem::ServerUtcNow();
  const std::optional<TimeSpan> left = isOver ? TimeSpan() : itemData->TimeLeft();
  ShowTag(t_Left, left ? MyTimer::ReturnLargestUnit(*left) : Wording());
}

void Item_Storage::OnTap(PointerEvent& eventData) {
  if (eventData.dragging || !canClick || !storePanel->TrySetItemToMap(itemData)) return;
  // The item is on the board now, but its cell in the panel takes a moment to shrink. Ignores taps in the
  // meantime.
  canClick = false;
  Tween::Scale(storeItem->GetNode(), 0, 0.3f).Ease(Ease::InBack).OnComplete(this, &Item_Storage::RemoveView);
}

void Item_Storage::RemoveView() {
  if (storePanel) std::erase(storePanel->storeItemList, storeItem);
  AssetSystem::Instance().DestorySceneObject(itemData->PrefabName, storeItem->Object());
}

}  // namespace tansy
