#include "game/board/view/MergeItem.h"

#include <algorithm>

#include "engine/core/SceneObject.h"
#include "engine/tween/Sequence.h"
#include "game/board/record/MergeItemData.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rules/MergeController.h"
#include "game/board/rules/UIMergeBase.h"
#include "game/board/view/MergeGrid.h"
#include "game/shell/assets/AssetSystem.h"

namespace tansy {

COMPONENT(MergeItem)

namespace {

constexpr float ScaleOnBoard = 1.1f;

}  // namespace

void MergeItem::InitItemInfo(Ref<UIMergeBase> mergeUI, Ref<MergeController> mergeSystem,
                             const std::shared_ptr<MergeItemData>& data) {
  if (!data || !data->Definition) return;
  uiMergeBase = mergeUI;
  mergeController = mergeSystem;
  SetEnabled(true);
  SetInteractable(true);
  ItemData = data;
  data->SetData_ItemGO(this);
  GetNode().SetLocalScale(ScaleOnBoard);
}

bool MergeItem::IsTaskItem() const {
  const Ref<Node> mark = spriteRootTran ? spriteRootTran->FindChild("ItemState_Task") : Ref<Node>();
  return mark && mark->Object().ActiveInScene();
}

int32_t MergeItem::GetItemSiblingIndexByPos() const {
  constexpr int32_t columns = 7;
  return ItemData ? (ItemData->GridPos.y - 1) * columns + ItemData->GridPos.x - 1 : 0;
}

void MergeItem::Travel(Tween way, Vec3 targetWorldPos, std::function<void()> completeCB) {
  SetInteractable(false);
  if (mergeController && mergeController->dragPanelTran) GetNode().SetParent(mergeController->dragPanelTran);
  travel_ = way.OnComplete(this, [this, targetWorldPos, done = std::move(completeCB)] {
    if (mergeController && mergeController->mapRoot) GetNode().SetParent(mergeController->mapRoot);
    GetNode().SetPosition(targetWorldPos);
    GetNode().SetLocalScale(ScaleOnBoard);
    SetInteractable(true);
    if (mergeController) mergeController->RefreshMergeItemByChangeItem();
    if (done) done();
  });
}

void MergeItem::PlayTween_Flying(Vec3 targetWorldPos, std::function<void()> completeCB, float durationScale) {
  travel_.Complete();
  const float distance = glm::length(Vec2(targetWorldPos - GetNode().Position()));
  const float seconds = std::max(distance / 160 * 0.2f * 0.4f * durationScale, 0.2f);
  Travel(Tween::Position(GetNode(), targetWorldPos, seconds).Ease(Ease::OutQuad), targetWorldPos,
         std::move(completeCB));
}

void MergeItem::ReturnToSelfGridPos(bool showSelect) {
  const auto board = MergeLevelManager::Instance().CurrentMapData;
  const MergeGridData* const cell = board && ItemData ? board->gridDataDict.Find(ItemData->GridPos) : nullptr;
  if (!cell || !cell->GridGO) return;
  const Vec3 place = cell->GridGO->GetNode().Position();
  PlayTween_Flying(
      place,
      [this, place, showSelect] {
        if (showSelect && mergeController)
          mergeController->ShowWithTween_BoxSelected(place, nullptr, false, 0);
      },
      1);
}

void MergeItem::PlayTween_CreateByScale() {
  if (!spriteRootTran) return;
  spriteRootTran->SetLocalScale(0.01f);
  Tween::Scale(spriteRootTran, 1, 0.5f).Ease(Ease::OutBack);
}

void MergeItem::PlayTween_CreateByFly(Vec3 targetWorldPos, bool deafaultJump) {
  travel_.Stop();
  const Vec3 start = GetNode().Position();
  const float distance = glm::length(targetWorldPos - start);
  const Vec3 via((start.x + targetWorldPos.x) / 2, start.y + (deafaultJump ? 2 : distance), start.z);
  Travel(Tween::Arc(GetNode(), via, targetWorldPos, 0.4f + 0.1f * distance).Ease(Ease::OutSine),
         targetWorldPos, nullptr);
}

void MergeItem::PlayTween_FlyingFromStore(Vec3 startPos, Vec3 endPos, std::function<void()> completeCB) {
  travel_.Complete();
  const Vec3 nearly = startPos + (endPos - startPos) * 0.9f;
  Travel(Sequence()
             .Append(Tween::Position(GetNode(), nearly, 0.6f).Ease(Ease::OutQuad))
             .Append(Tween::Position(GetNode(), endPos, 0.3f).Ease(Ease::OutQuad)),
         endPos, std::move(completeCB));
}

void MergeItem::PlayTween_CanMerge2(Ref<Node> traget) {
  if (!spriteRootTran || !traget) return;
  KillPlayTween_CanMerge();
  GetNode().SetLast();
  const Vec3 way = traget->Position() - spriteRootTran->Position();
  const float distance = glm::length(way);
  const Vec3 lean = distance > 0.00001f ? way / distance * 20.0f : Vec3(0);
  hint_ = Sequence()
              .Append(Tween::LocalPosition(spriteRootTran, lean, 0.45f).Ease(Ease::OutSine))
              .Join(Tween::Scale(spriteRootTran, 1.1f, 0.45f).Ease(Ease::OutQuad))
              .Append(Tween::LocalPosition(spriteRootTran, Vec3(0), 0.45f).Ease(Ease::InSine))
              .Join(Tween::Scale(spriteRootTran, 1, 0.45f).Ease(Ease::OutQuad))
              .Loops(3);
}

void MergeItem::KillPlayTween_CanMerge() {
  if (!hint_) return;
  hint_.Stop();
  spriteRootTran->SetLocalScale(1);
  spriteRootTran->SetLocalPosition(Vec3(0));
}

void MergeItem::PlayTween_BoxExpand(float delay) {
  if (!spriteRootTran || !ItemData || ItemData->IsLocked || ItemData->IsInBox) return;
  Sequence()
      .AppendPause(std::max(delay, 0.0f))
      .Append(Tween::Scale(spriteRootTran, 1.3f, 0.15f).Ease(Ease::OutSine))
      .Append(Tween::Scale(spriteRootTran, 1, 0.1f).Ease(Ease::InSine));
}

void MergeItem::Leave() { AssetSystem::Instance().UnspawnMergeItem(this, false); }
void MergeItem::PlayTween_FlyingToStore() { Leave(); }
void MergeItem::PlayTween_BeSwallow() { Leave(); }
void MergeItem::RefreshDestoryEffect() { Leave(); }
void MergeItem::ShowLockedOpenEffect(bool unspawnInFinish) {
  if (unspawnInFinish) Leave();
}

void MergeItem::BeforeUnspawn() {
  travel_.Stop();
  hint_.Stop();
  Tween::StopAll(Ref<Component>(GetNode()));
  if (spriteRootTran) Tween::StopAll(Ref<Component>(*spriteRootTran));
}

}  // namespace tansy
