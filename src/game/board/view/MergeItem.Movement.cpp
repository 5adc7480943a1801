// The ways of an item between cells, bags and whatever gives it, and how it moves on its cell.

#include "game/board/view/MergeItem.h"

#include <algorithm>

#include "engine/core/SceneObject.h"
#include "engine/tween/Sequence.h"
#include "game/board/record/MergeItemData.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rules/MergeController.h"
#include "game/board/rules/UIMergeBase.h"
#include "game/board/view/MergeGrid.h"
#include "game/shell/panels/UISystem.h"

namespace tansy {

using Kind = MergeItemTweenType;

void MergeItem::Arrive() {
  for (const Kind kind : {Kind::CreateByFlying, Kind::Flying, Kind::FlyingFromStore})
    if (const auto way = sequenceDict.find(kind); way != sequenceDict.end()) Tween(way->second).Complete();
}

void MergeItem::Travel(Kind kind, Tween way, Vec3 targetWorldPos, std::function<void()> completeCB) {
  SetInteractable(false);
  if (mergeController && mergeController->dragPanelTran) GetNode().SetParent(mergeController->dragPanelTran);
  sequenceDict[kind] = way.OnComplete(this, [this, targetWorldPos, done = std::move(completeCB)] {
    if (mergeController && mergeController->mapRoot) GetNode().SetParent(mergeController->mapRoot);
    GetNode().SetPosition(targetWorldPos);
    GetNode().SetLocalScale(localScale);
    SetInteractable(true);
    if (mergeController) mergeController->RefreshMergeItemByChangeItem();
    if (done) done();
  });
}

void MergeItem::PlayTween_Flying(Vec3 targetWorldPos, std::function<void()> completeCB, float durationScale) {
  Arrive();
  const float distance = glm::length(Vec2(targetWorldPos - GetNode().Position()));
  const float seconds = std::max(distance / 160 * 0.2f * 0.4f * durationScale, 0.2f);
  Travel(Kind::Flying, Tween::Position(GetNode(), targetWorldPos, seconds).Ease(Ease::OutQuad),
         targetWorldPos, std::move(completeCB));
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
  sequenceDict[Kind::CreateByScale].Stop();
  spriteRootTran->SetLocalScale(0.01f);
  sequenceDict[Kind::CreateByScale] = Tween::Scale(spriteRootTran, 1, 0.5f).Ease(Ease::OutBack);
}

void MergeItem::PlayTween_CreateByFly(Vec3 targetWorldPos, bool deafaultJump) {
  Arrive();
  const Vec3 start = GetNode().Position();
  const float distance = glm::length(targetWorldPos - start);
  const Vec3 via((start.x + targetWorldPos.x) / 2, start.y + (deafaultJump ? 2 : distance), start.z);
  Travel(Kind::CreateByFlying,
         Tween::Arc(GetNode(), via, targetWorldPos, 0.4f + 0.1f * distance).Ease(Ease::OutSine),
         targetWorldPos, nullptr);
  GetNode().SetLocalScale(1);
  Tween::Scale(GetNode(), localScale, 0.1f * distance).Ease(Ease::OutQuad);
}

void MergeItem::PlayTween_FlyingFromStore(Vec3 startPos, Vec3 endPos, std::function<void()> completeCB) {
  Arrive();
  const Vec3 nearly = startPos + (endPos - startPos) * 0.9f;
  Travel(Kind::FlyingFromStore,
         Sequence()
             .Append(Tween::Position(GetNode(), nearly, 0.6f).Ease(Ease::OutQuad))
             .Append(Tween::Position(GetNode(), endPos, 0.3f).Ease(Ease::OutQuad))
             .Insert(0, Tween::Scale(GetNode(), 1.6f, 0.4f).Ease(Ease::OutBack))
             .Insert(0.4f, Tween::Scale(GetNode(), 0.8f, 0.2f).Ease(Ease::InQuad))
             .Insert(0.6f, Tween::Scale(GetNode(), 1.2f, 0.3f).Ease(Ease::OutBack)),
         endPos, std::move(completeCB));
}

void MergeItem::PlayTween_FlyingToStore() {
  const Ref<Node> button = uiMergeBase ? uiMergeBase->GetNode().FindChild("btn_OpenStore") : Ref<Node>();
  if (!button) return Leave();
  Arrive();
  SetInteractable(false);
  GetNode().SetParent(UISystem::Instance().topRootTran);
  const Vec3 target = button->Position();
  const float seconds = 0.1f * glm::length(target - GetNode().Position());
  sequenceDict[Kind::FlyingToStore] =
      Sequence()
          .Append(Tween::Position(GetNode(), target, seconds).Ease(Ease::OutQuad))
          .Insert(0.2f * seconds, Tween::Scale(GetNode(), 0.6f, 0.8f * seconds).Ease(Ease::OutBack))
          .OnComplete(this, [this] { Leave(); });
}

void MergeItem::PlayTween_Selected() {
  if (!spriteRootTran) return;
  KillPlayTween_CanMerge();
  sequenceDict[Kind::CreateByScale].Stop();
  sequenceDict[Kind::Select].Stop();
  spriteRootTran->SetLocalScale(1);
  sequenceDict[Kind::Select] = Tween::Punch(spriteRootTran, Vec3(0.2f, 0.2f, 0), 1.5f, "Grabbed_ObjectAnim");
}

void MergeItem::PlayTween_CanMerge2(Ref<Node> traget) {
  if (!spriteRootTran || !traget) return;
  KillPlayTween_CanMerge();
  GetNode().SetLast();
  const Vec3 way = traget->Position() - spriteRootTran->Position();
  const float distance = glm::length(way);
  const Vec3 lean = distance > 0.00001f ? way / distance * 20.0f : Vec3(0);
  sequenceDict[Kind::CanMergeTween] =
      Sequence()
          .Append(Tween::LocalPosition(spriteRootTran, lean, 0.45f).Ease(Ease::OutSine))
          .Join(Tween::Scale(spriteRootTran, 1.1f, 0.45f).Ease(Ease::OutQuad))
          .Append(Tween::LocalPosition(spriteRootTran, Vec3(0), 0.45f).Ease(Ease::InSine))
          .Join(Tween::Scale(spriteRootTran, 1, 0.45f).Ease(Ease::OutQuad))
          .Loops(3);
}

void MergeItem::KillPlayTween_CanMerge() {
  const Tween hint = sequenceDict[Kind::CanMergeTween];
  if (!hint) return;
  hint.Stop();
  spriteRootTran->SetLocalScale(1);
  spriteRootTran->SetLocalPosition(Vec3(0));
}

void MergeItem::PlayTween_BoxExpand(float delay) {
  if (!spriteRootTran || !ItemData || ItemData->IsLocked || ItemData->IsInBox) return;
  sequenceDict[Kind::BoxExpand].Stop();
  sequenceDict[Kind::BoxExpand] = Sequence()
                                      .AppendPause(std::max(delay, 0.0f))
                                      .Append(Tween::Scale(spriteRootTran, 1.3f, 0.15f).Ease(Ease::OutSine))
                                      .Append(Tween::Scale(spriteRootTran, 1, 0.1f).Ease(Ease::InSine));
}

void MergeItem::LeaveAfter(Tween farewell) {
  IsCanMove = false;
  SetInteractable(false);
  // Only items of the board have their views there.
  if (mergeController && mergeController->dragPanelTran) GetNode().SetParent(mergeController->dragPanelTran);
  farewell.OnComplete(this, [this] { Leave(); });
}

void MergeItem::PlayTween_BeSwallow() {
  LeaveAfter(Sequence()
                 .Append(Tween::Scale(GetNode(), 1.2f, 0.3f).Ease(Ease::InQuad))
                 .Append(Tween::Scale(GetNode(), 0.6f, 0.3f).Ease(Ease::InQuad)));
}

void MergeItem::PlayTween_Devour(const std::string& /*swallowPrefab*/) {
  if (!spriteRootTran) return;
  // Once the other one is down.
  sequenceDict[Kind::BoxExpand].Stop();
  sequenceDict[Kind::BoxExpand] = Sequence()
                                      .AppendPause(0.6f)
                                      .Append(Tween::Scale(spriteRootTran, 1.2f, 0.12f).Ease(Ease::OutSine))
                                      .Append(Tween::Scale(spriteRootTran, 1, 0.2f).Ease(Ease::OutBack));
}

void MergeItem::RefreshDestoryEffect() {
  LeaveAfter(Tween::Scale(GetNode(), 0.01f, 0.3f).Ease(Ease::InBack));
}

void MergeItem::ShowLockedOpenEffect(bool unspawnInFinish) {
  if (unspawnInFinish) LeaveAfter(Tween::Scale(GetNode(), 0.01f, 0.25f).Ease(Ease::InQuad));
}

}  // namespace tansy
