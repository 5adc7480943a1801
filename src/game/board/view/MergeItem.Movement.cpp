// The part of `MergeItem` that moves the item's view: between cells, bags and generators, and on its cell.

#include "game/board/view/MergeItem.h"

#include <algorithm>

#include "engine/core/SceneObject.h"
#include "engine/tween/Sequence.h"
#include "engine/ui/Canvas.h"
#include "game/board/record/MergeItemData.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rules/MergeController.h"
#include "game/board/rules/UIMergeBase.h"
#include "game/board/view/MergeGrid.h"
#include "game/shell/panels/UISystem.h"

namespace tansy {

using Kind = MergeItemTweenType;

// Completes running flights instead of stopping them, so their callbacks still put the view under
// its proper parent, make it touchable and run `completeCB`. The tween is copied first, since such
// a callback may put another one into `sequenceDict`. The flight into the bag isn't included.
void MergeItem::FinishMovement() {
  for (const Kind kind : {Kind::CreateByFlying, Kind::Flying, Kind::FlyingFromStore})
    if (const auto way = sequenceDict.find(kind); way != sequenceDict.end()) Tween(way->second).Complete();
}

void MergeItem::SetTouchable(bool on) {
  // A `CanvasGroup` is added only when touches have to be let through. Turning them on again needs
  // no new one.
  SetInteractable(on);
  // Lets touches pass through the view while it flies. Otherwise, it would block the next tap on the
  // generator from which it comes.
  if (!on || Object().Get<CanvasGroup>()) Object().GetOrAdd<CanvasGroup>()->SetBlocksHits(on);
}

// The frame that flights to a place on the board share. The view flies under the drag panel and
// cannot be touched. At the end it returns to the map, and its position is set afterwards, so that
// the change of parent can't shift it. `completeCB` runs last and finds the view settled.
void MergeItem::PlayMovement(Kind kind, Tween way, Vec3 targetWorldPos, std::function<void()> completeCB) {
  SetTouchable(false);
  if (mergeController && mergeController->dragPanelTran) GetNode().SetParent(mergeController->dragPanelTran);
  sequenceDict[kind] = way.OnComplete(this, [this, targetWorldPos, done = std::move(completeCB)] {
    if (mergeController && mergeController->mapRoot) GetNode().SetParent(mergeController->mapRoot);
    GetNode().SetPosition(targetWorldPos);
    GetNode().SetLocalScale(localScale);
    SetTouchable(true);
    if (mergeController) mergeController->RefreshMergeItemByChangeItem();
    if (done) done();
  });
}

void MergeItem::PlayTween_Flying(Vec3 targetWorldPos, std::function<void()> completeCB, float durationScale) {
  // Has to come before the distance is measured, since completing an earlier flight moves the view
  // to that flight's target.
  FinishMovement();
  const float distance = glm::length(Vec2(targetWorldPos - GetNode().Position()));
  // Only x and y count. At a `durationScale` of 1, distances up to 400 take the minimum of 0.2
  // seconds, and 800 takes 0.4.
  const float seconds = std::max(distance / 160 * 0.2f * 0.4f * durationScale, 0.2f);
  PlayMovement(Kind::Flying, Tween::Position(GetNode(), targetWorldPos, seconds).Ease(Ease::OutQuad),
               targetWorldPos, std::move(completeCB));
}

void MergeItem::ReturnToSelfGridPos(bool showSelect) {
  const auto board = MergeLevelManager::Instance().CurrentMapData;
  const MergeGridData* const cell = board && ItemData ? board->gridDataDict.Find(ItemData->GridPos) : nullptr;
  // Without a cell there is no place to return to, so the view stays where it is.
  if (!cell || !cell->GridGO) return;
  const Vec3 place = cell->GridGO->GetNode().Position();
  PlayTween_Flying(
      place,
      [this, place, showSelect, grid = cell->GridGO] {
        if (showSelect && mergeController)
          mergeController->ShowWithTween_BoxSelected(place, nullptr, /*needFirstShrink=*/false, /*delay=*/0);
        // Undoes the `Lift` from the start of the drag once the item has landed.
        if (showSelect) SetDown();
        if (grid) grid->RefreshTaskCheckIcon(false);
      },
      1);
}

void MergeItem::PlayTween_CreateByScale() {
  if (!spriteRootTran) return;
  // Stops an earlier run, so that two tweens don't set the same scale. This one works on
  // `spriteRootTran`, while flights scale the view's own node, so both can play together.
  sequenceDict[Kind::CreateByScale].Stop();
  spriteRootTran->SetLocalScale(0.01f);
  sequenceDict[Kind::CreateByScale] = Tween::Scale(spriteRootTran, 1, 0.5f).Ease(Ease::OutBack);
}

void MergeItem::PlayTween_CreateByFly(Vec3 targetWorldPos, bool deafaultJump) {
  FinishMovement();
  const Vec3 start = GetNode().Position();
  const float distance = glm::length(targetWorldPos - start);
  // The arc bends halfway along x, at a height measured from the start and not from the target: 2
  // above it, or as far above it as the flight is long.
  const Vec3 via((start.x + targetWorldPos.x) / 2, start.y + (deafaultJump ? 2 : distance), start.z);
  PlayMovement(Kind::CreateByFlying,
               Tween::Arc(GetNode(), via, targetWorldPos, 0.4f + 0.1f * distance).Ease(Ease::OutSine),
               targetWorldPos, nullptr);
  // The size settles before the landing: at a distance of 3, the flight takes 0.7 seconds and the
  // scaling 0.3.
  GetNode().SetLocalScale(1);
  Tween::Scale(GetNode(), localScale, 0.1f * distance).Ease(Ease::OutQuad);
}

void MergeItem::PlayTween_FlyingFromStore(Vec3 startPos, Vec3 endPos, std::function<void()> completeCB) {
  FinishMovement();
  // Covers nine tenths of the way in 0.6 seconds and the rest in 0.3, so the item seems to brake.
  // Meanwhile its size goes to 1.6, 0.8 and 1.2, before the end of the flight sets `localScale`.
  const Vec3 nearly = startPos + (endPos - startPos) * 0.9f;
  PlayMovement(Kind::FlyingFromStore,
               Sequence()
                   .Append(Tween::Position(GetNode(), nearly, 0.6f).Ease(Ease::OutQuad))
                   .Append(Tween::Position(GetNode(), endPos, 0.3f).Ease(Ease::OutQuad))
                   .Insert(0, Tween::Scale(GetNode(), 1.6f, 0.4f).Ease(Ease::OutBack))
                   .Insert(0.4f, Tween::Scale(GetNode(), 0.8f, 0.2f).Ease(Ease::InQuad))
                   .Insert(0.6f, Tween::Scale(GetNode(), 1.2f, 0.3f).Ease(Ease::OutBack)),
               endPos, std::move(completeCB));
}

void MergeItem::PlayTween_FlyingToStore() {
  const Ref<Node> button = mergeController ? mergeController->storeTrans : Ref<Node>();
  // With no bag to fly to, the view is removed at once.
  if (!button) return RemoveView();
  FinishMovement();
  SetTouchable(false);
  GetNode().SetParent(UISystem::Instance().topRootTran);
  const Vec3 target = button->Position();
  const float seconds = 0.1f * glm::length(target - GetNode().Position());
  // Doesn't use `PlayMovement`, since the view isn't put back on the map but removed on arrival.
  // The shrinking begins after a fifth of the time and ends with the flight: at a distance of 4,
  // it runs from 0.08 to 0.4 seconds.
  sequenceDict[Kind::FlyingToStore] =
      Sequence()
          .Append(Tween::Position(GetNode(), target, seconds).Ease(Ease::OutQuad))
          .Insert(0.2f * seconds, Tween::Scale(GetNode(), 0.6f, 0.8f * seconds).Ease(Ease::OutBack))
          .OnComplete(this, [this] { RemoveView(); });
}

void MergeItem::Lift() {
  // Ends the animations that could still move or scale the item, so that they don't disturb the
  // lifting.
  KillPlayTween_BoxJump();
  ResetAnimation(Kind::CanMergeTween);
  sequenceDict[Kind::Select] = Tween::Scale(spriteRootTran, 1.12f, 0.1f).Ease(Ease::OutQuad);
  if (ground_) Tween::LocalY(ground_->GetNode(), -10, 0.1f);
}

void MergeItem::SetDown() {
  // `Lift` keeps its tween under the same key. It has to end before the squashed size is set, or
  // it could overwrite it.
  ResetAnimation(Kind::Select);
  if (ground_) Tween::LocalY(ground_->GetNode(), 0, 0.1f);
  spriteRootTran->SetLocalScale(Vec3(1.08f, 0.92f, 1));
  sequenceDict[Kind::Select] = Tween::Scale(spriteRootTran, 1, 0.2f).Ease(Ease::OutBack);
}

}  // namespace tansy
