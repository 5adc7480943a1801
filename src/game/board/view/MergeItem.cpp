#include "game/board/view/MergeItem.h"

#include "engine/core/SceneObject.h"
#include "game/board/record/MergeItemData.h"
#include "game/board/rules/MergeController.h"
#include "game/board/rules/UIMergeBase.h"
#include "game/shell/assets/AssetSystem.h"

namespace tansy {

COMPONENT(MergeItem)

void MergeItem::InitItemInfo(Ref<UIMergeBase> mergeUI, Ref<MergeController> mergeSystem,
                             const std::shared_ptr<MergeItemData>& data) {
  if (!data || !data->Definition) return;
  uiMergeBase = mergeUI;
  mergeController = mergeSystem;
  SetEnabled(true);
  SetInteractable(true);
  IsCanMove = canSpawn = true;
  if (ItemData) ItemData->Changed.Remove(this, &MergeItem::OnItemChanged);
  ItemData = data;
  data->SetData_ItemGO(this);
  data->Changed.Add(this, &MergeItem::OnItemChanged);
  GetNode().SetLocalScale(localScale);
  RefreshAllStates();
}

bool MergeItem::IsTaskItem() const {
  const Ref<Node> mark = spriteRootTran ? spriteRootTran->FindChild("ItemState_Task") : Ref<Node>();
  return mark && mark->Object().ActiveInScene();
}

int32_t MergeItem::GetItemSiblingIndexByPos() const {
  constexpr int32_t columns = 7;
  return ItemData ? (ItemData->GridPos.y - 1) * columns + ItemData->GridPos.x - 1 : 0;
}

void MergeItem::Leave() { AssetSystem::Instance().UnspawnMergeItem(this, false); }

void MergeItem::BeforeUnspawn() {
  EndDrag();
  if (ItemData) ItemData->Changed.Remove(this, &MergeItem::OnItemChanged);
  for (const auto& [kind, tween] : sequenceDict) tween.Stop();
  sequenceDict.clear();
  Tween::StopAll(Ref<Component>(GetNode()));
  if (!spriteRootTran) return;
  Tween::StopAll(Ref<Component>(*spriteRootTran));
  spriteRootTran->SetLocalPosition(Vec3(0));
}

}  // namespace tansy
