/*
 * Runs a bubble that holds an item and floats over the board. In each frame, it either bursts
 * because its time is over or moves by its own velocity, unless the finger or the swaying tween
 * has control of it. InitWithData has to come first: without an item and a controller, frames,
 * taps and unlocking do nothing. Expiry and unlocking both go through Break, which lets the
 * controller take the bubble out, drops the content and plays the burst. The view is handed back
 * to the asset system when the burst has had its time.
 */
#include "game/board/view/BubbleItem.h"

#include <algorithm>
#include <cmath>

#include "base/Random.h"
#include "engine/core/Clock.h"
#include "engine/input/Pointer.h"
#include "engine/tween/Sequence.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/record/MergeItemData.h"
#include "game/board/rules/MergeController.h"
#include "game/lessons/UI_TutorManager.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/audio/AudioManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/tools/ExtensionTool.h"

namespace tansy {

COMPONENT(BubbleItem)
MEMBERS_OF(BubbleItem, _rootTrans, _bubble)

void BubbleItem::InitWithData(const std::shared_ptr<MergeItemData>& item, Ref<MergeController> controller) {
  ItemData = item;
  mergeController = controller;
  if (item) InitUI();
}

// Starts the measurement of rest anew from the current position, replaces the picture of an
// earlier item, and gives the bubble its first push.
void BubbleItem::InitUI() {
  _lastPos = GetNode().LocalPosition();
  _checkInterval = restSeconds_ = 0;
  _onDragging = false;
  ShowBubbleParticle();
  AssetSystem::Instance().DestorySceneObject("", _itemObj);
  _itemObj =
      AssetSystem::Instance().Instantiate(ItemData->PrefabName, GetNode(), Vec3(0), Vec3(0), Vec3(0.8f));
  if (_itemObj) _itemObj->GetNode().SetFirst();
  // Gives a speed in steps of a tenth, from 5 to below 13. Both parts are positive, so the first
  // push goes towards growing x and y.
  const auto push = [] { return static_cast<float>(Random::Int(50, 129)) / 10; };
  velocity_.x = push();
  velocity_.y = push();
}

void BubbleItem::OnFrame() {
  if (!ItemData || !mergeController) return;
  // Comes before the check for dragging, so that a bubble also bursts while the player holds it.
  if (ExtensionTool::IsDateSmallerThanNow(ItemData->bubbleDieTime))
    return Break(MergeRewardItem::GetRandomName(ItemData->Definition->BubbleDieOutputPrefab), false);
  if (!_onDragging && !_floatTween) Drift(Clock::Dt());
}

void BubbleItem::UnlockBubble() {
  if (!ItemData || !mergeController) return;
  mergeController->SetCurrentSelectData(ItemData);
  Break(ItemData->PrefabName, true);
}

// --- Movement ------------------------------------------------------------------------------------

void BubbleItem::Drift(float seconds) {
  constexpr float slowing = 1.6f, bounce = 0.7f, restsBelow = 0.3f, secondsToSway = 0.5f;
  GetNode().SetPosition(GetNode().Position() + Vec3(velocity_ * seconds, 0));
  // The exponential makes the slowing independent of the frame rate: two steps of half a second
  // slow the bubble as much as one step of a second, which leaves about a fifth of the velocity.
  velocity_ *= std::exp(-slowing * seconds);
  // Has to be read before CheckLocalPosition moves the bubble back, since afterwards no coordinate
  // would be outside and no axis would turn round. At x = 450 with a velocity of 10, the bubble is
  // put at 442 and leaves with -7.
  const Vec3 place = GetNode().LocalPosition();
  if (CheckLocalPosition()) {
    if (place.x < Min_x || place.x > Max_x) velocity_.x *= -bounce;
    if (place.y < Min_y || place.y > Max_y) velocity_.y *= -bounce;
  }
  // If the bubble has hardly moved for a second, it counts as resting. Half a second later, it begins to
  // sway.
  if (restSeconds_ > 0 && (restSeconds_ += seconds) > secondsToSway) return BubbleFloat();
  _checkInterval += seconds;
  if (_checkInterval <= 1) return;
  _checkInterval = 0;
  const Vec3 way = GetNode().LocalPosition() - _lastPos;
  _lastPos = GetNode().LocalPosition();
  // Compares the squared distance, so less than about 0.55 units in the last second counts as
  // rest. Starts with `seconds` instead of 0 because only a positive value makes the count above
  // go on.
  restSeconds_ = glm::dot(way, way) < restsBelow ? seconds : 0;
}

void BubbleItem::BubbleFloat() {
  restSeconds_ = 0;
  // Both moves are relative and cancel each other out, so the bubble sways around wherever it came
  // to rest. Drift isn't called while this tween runs.
  _floatTween = Sequence()
                    .Append(Tween::LocalY(GetNode(), 20, 1).Relative().Ease(Ease::InOutSine))
                    .Append(Tween::LocalY(GetNode(), -20, 1).Relative().Ease(Ease::InOutSine))
                    .Loops(-1);
}

void BubbleItem::StopTweenBubbleFloat() {
  restSeconds_ = 0;
  _floatTween.Stop();
}

bool BubbleItem::CheckLocalPosition() {
  const Vec3 place = GetNode().LocalPosition();
  const Vec3 held(std::clamp(place.x, static_cast<float>(Min_x), static_cast<float>(Max_x)),
                  std::clamp(place.y, static_cast<float>(Min_y), static_cast<float>(Max_y)), 0);
  // An exact comparison is enough, since clamping returns a value within the limits unchanged. If
  // only x and y are inside, z is left alone too.
  if (held.x == place.x && held.y == place.y) return false;
  GetNode().SetLocalPosition(held);
  return true;
}

// --- Input ---------------------------------------------------------------------------------------

void BubbleItem::OnTap(PointerEvent& event) {
  if (!ItemData || !mergeController) return;
  // The end of a drag also counts as a tap. Ignores it, since it would stop a bubble that the player has just
  // thrown.
  if (event.dragging) return;
  velocity_ = {0, 0};
  // In a lesson, only a tap on the bubble at the expected cell selects it. Other bubbles have
  // still been stopped by the line above.
  if (UI_TutorManager::IsTutoring() && ItemData->GridPos != *UI_TutorManager::curMergeClickPos) return;
  mergeController->ResetTipCountDown();
  mergeController->HideWithTween_BoxSelected();
  AudioManager::PlayEffect(&AudioClipSO::Tap_Eliminate);
  mergeController->SetCurrentSelectData(ItemData);
}

void BubbleItem::FollowFinger(const PointerEvent& event) {
  const Ref<Rect> plane = GetRect();
  const auto point = plane ? event.PointOn(*plane) : std::nullopt;
  if (!point) return;
  GetNode().SetPosition(plane->ToWorld(Vec3(*point, 0)) + _offsetPos);
  CheckLocalPosition();
}

void BubbleItem::OnDragBegin(PointerEvent& event) {
  _onDragging = true;
  StopTweenBubbleFloat();
  velocity_ = {0, 0};
  const Ref<Rect> plane = GetRect();
  // Keeps the distance between the finger and the bubble's centre, so that the bubble doesn't jump
  // to the finger when the drag begins.
  if (const auto point = plane ? event.PointOn(*plane) : std::nullopt)
    _offsetPos = GetNode().Position() - plane->ToWorld(Vec3(*point, 0));
  _lastDragPos = GetNode().LocalPosition();
}

void BubbleItem::OnDragMove(PointerEvent& event) {
  // Is stored before the move, so that OnDragEnd can take the length of the last movement from it.
  _lastDragPos = GetNode().LocalPosition();
  FollowFinger(event);
}

void BubbleItem::OnDragEnd(PointerEvent& event) {
  // The divisor below is at least 1, so a frame time of zero does no harm. In a frame of 1/30
  // second it is 20, which turns a movement of 40 units into a velocity of 2.
  FollowFinger(event);
  // A tenth of the last movement at 60 frames per second. In longer frames, the finger moves farther.
  velocity_ = Vec2(GetNode().LocalPosition() - _lastDragPos) / std::max(600 * Clock::UnscaledDt(), 1.0f);
  _onDragging = false;
}

// --- The end of the bubble -------------------------------------------------------------------------

void BubbleItem::Break(const std::string& content, bool selected) {
  // Drops the content only if the controller could take the bubble out. The burst plays in both
  // cases, since it also removes the view.
  if (mergeController->TakeOutBubble(ItemData)) CreateItemFromBubble(content, selected);
  PlayBubbleBrokeEffect();
}

void BubbleItem::CreateItemFromBubble(const std::string& prefabName, bool selected) {
  ShowAddToRewardBoxTween(mergeController->DropFromBubble(prefabName, GetNode().Position(), selected));
}

void BubbleItem::ShowBubbleParticle() {
  if (_bubble) _bubble->SetActive(true);
}
void BubbleItem::StopBubbleParticle() {
  if (_bubble) _bubble->SetActive(false);
}

void BubbleItem::ShowAddToRewardBoxTween(const std::string& prefabName) {
  const Ref<Node> box = mergeController->rewardBoxTrans;
  if (prefabName.empty() || !box) return;
  // Belongs to the bubble's parent, since the bubble itself may be gone before the picture
  // arrives.
  const Ref<SceneObject> picture = AssetSystem::Instance().Instantiate(prefabName, GetNode().Parent());
  if (!picture) return;
  const Ref<Node> node = picture->GetNode();
  const Vec3 from = GetNode().Position(), to = box->Position();
  // Sets both the height of the arc and the times. For a distance of 5, the picture grows for 0.5
  // seconds and flies for 0.9.
  const float distance = glm::length(to - from);
  node->SetPosition(from);
  node->SetLocalScale(0.5f);
  Tween::Scale(node, 1, 0.1f * distance).Ease(Ease::OutQuad);
  Tween::Arc(node, {(from.x + to.x) / 2, from.y + distance, from.z}, to, 0.1f * distance + 0.4f)
      .Ease(Ease::OutQuad)
      .OnComplete(mergeController.Get(), [picture, rules = mergeController] {
        if (picture) picture->Destroy();
        if (rules) rules->RefreshRewardBox();
      });
}

void BubbleItem::PlayBubbleBrokeEffect() {
  StopAllBubbleStates();
  if (_bubbleBroke)
    _bubbleBroke->SetActive(true);
  else
    _bubbleBroke = AssetSystem::Instance().Instantiate(Consts::BubbleBroke_Effect, GetNode());
  AudioManager::PlayEffect(&AudioClipSO::Break_Bubble);
  Start(WaitToUnspawnBubble());
}

Routine BubbleItem::WaitToUnspawnBubble() {
  if (_itemObj) Tween::Scale(_itemObj->GetNode(), 0, 0.3f).Ease(Ease::InSine);
  co_await Seconds(0.8f);
  AssetSystem::Instance().UnspawnBubbleItem(this);
}

void BubbleItem::StopAllBubbleStates() {
  // Without this, OnFrame would find the time over again in the next frame and call Break once
  // more.
  SetEnabled(false);
  StopTweenBubbleFloat();
  StopBubbleParticle();
  if (_bubbleBroke) _bubbleBroke->SetActive(false);
}

}  // namespace tansy
