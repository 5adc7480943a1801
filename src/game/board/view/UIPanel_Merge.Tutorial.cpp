// The part of `UIPanel_Merge` that shows new players with a finger what they should do next.

#include "game/board/view/UIPanel_Merge.h"

#include "engine/tween/Sequence.h"
#include "engine/ui/Canvas.h"
#include "game/board/rules/MergeController.h"
#include "game/orders/cards/UI_TaskItem.h"

namespace tansy {

// Shows at most one of the three fingers. A null `finger` hides them all, which is how
// `StopTutorTip` uses it. `place` is a world position. The running sequence has to stop first, or
// it would keep moving and fading the hand.
void UIPanel_Merge::ShowFinger(const Ref<SceneObject>& finger, Vec2 place) {
  tutor_move.Stop();
  for (const Ref<SceneObject>& one : {go_finger_move, go_finger_up, go_finger_down})
    if (one) one->SetActive(one == finger);
  if (!finger) return;
  Node& hand = finger->GetNode();
  hand.SetPosition(Vec3(place, 0));
  // Mirrors the hand near the right and the bottom edge, so that it doesn't leave the screen.
  const Vec3 spot = hand.LocalPosition();
  // The limits apply to the local position, read after the hand has moved. At (500, -900) both
  // axes flip; at (100, 0) neither does.
  hand.SetLocalScale({spot.x > 460 ? -1.0f : 1.0f, spot.y < -800 ? -1.0f : 1.0f, 1.0f});
}

void UIPanel_Merge::TutorTipMove(Vec2 start, Vec2 end) {
  ShowFinger(go_finger_move, start);
  if (!go_finger_move) return;
  const Ref<Node> finger = go_finger_move->GetNode();
  const Ref<CanvasGroup> group = go_finger_move->Get<CanvasGroup>();
  group->SetAlpha(0);
  const Vec3 home = finger->LocalPosition();
  // Starts 50 units to the right of and below the place, invisible, then slides in while fading
  // in, moves to `end` in one second and fades out.
  finger->SetLocalPosition(home + Vec3(50, -50, 0));
  tutor_move = Sequence()
                   .Append(Tween::LocalPosition(finger, home, 0.5f))
                   .Join(Tween::Alpha(group, 1, 0.5f))
                   .Append(Tween::Position(finger, Vec3(end, 0), 1))
                   .Append(Tween::Alpha(group, 0, 0.5f));
}

void UIPanel_Merge::TutorTipClick(Vec2 position, bool isUp) {
  ShowFinger(isUp ? go_finger_up : go_finger_down, position);
}

void UIPanel_Merge::TutorTipClick(const std::string& name) {
  const auto point = [this](Vec3 place, bool isUp) {
    if (mergeController) mergeController->IsTutoring = true;
    TutorTipClick(Vec2(place), isUp);
  };
  if (name == "taskComplete" && btn_Close) point(btn_Close->GetNode().Position(), false);
  if (name == "rewardStore" && btn_spawn) {
    // Scrolls before reading the button's position, since scrolling moves the button.
    ScrollToRewardBox();
    point(btn_spawn->GetNode().Position(), true);
  }
  // All finished orders share one finger, so it ends up at the last finished card in
  // `currentTaskList`.
  if (name == "orderCompelete")
    for (const Ref<UI_TaskItem>& card : currentTaskList)
      if (card && card->IsCompleteTask()) point(card->GetCompleteBtnPos(), true);
}

void UIPanel_Merge::StopTutorTip() {
  if (mergeController) mergeController->IsTutoring = false;
  ShowFinger({}, {});
}

}  // namespace tansy
