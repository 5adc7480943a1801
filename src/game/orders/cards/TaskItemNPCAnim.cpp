/*
 * Runs the customer's animation as a chain of states. `CheckNPCState` picks the next state from
 * the one stored in the order, `ChangeFigureState` stores it and plays its clip, and the end of
 * that clip leads back to `CheckNPCState`, except after the exit. `tween_lastNPCState` holds what
 * this card last played, so a difference from the order's state shows that the clip still has to
 * be started here. `InitState` has to come first, since the states don't advance without an order.
 */
#include "game/orders/cards/TaskItemNPCAnim.h"

#include <utility>

#include "base/Random.h"
#include "game/orders/cards/UI_TaskItem.h"

namespace tansy {

COMPONENT(TaskItemNPCAnim)
MEMBERS_OF(TaskItemNPCAnim, figureTweenRoot)

using Osprey::Timer::TimerSystem;

namespace {

constexpr const char* EnterClip = "chx";
/// Seconds between the entrances of two customers when the board opens.
constexpr float Turn = 0.15f;

}  // namespace

void TaskItemNPCAnim::InitState(TaskOrderRef taskOrder, int32_t cardIndex, bool firstEnterUIPanel) {
  _taskOrder = std::move(taskOrder);
  tween_cardIndex = cardIndex;
  tween_firstEnterUIPanel = firstEnterUIPanel;
}

// Right after the board has opened, the order's stored state doesn't count: the customer is hidden
// unless their entrance is already planned, so a later refresh can't reset a running entrance.
void TaskItemNPCAnim::CheckFirstEnter() {
  if (tween_firstEnterUIPanel) {
    if (tween_InFirstEnterUIPanelTween) return;
  } else if (!_taskOrder || _taskOrder->npcState != TaskItemNPCState::None) {
    return;
  }
  ResetNPCFigureState();
}

void TaskItemNPCAnim::CheckNPCState(bool tweenEnd) {
  if (!_taskOrder) return;
  // While an order is handed in, the customer goes on smiling, although the needed items have already left
  // the board.
  if (!*UI_TaskItem::InFinishingTaskTween) tween_lastCompletePart = _taskOrder->isCompletePart;
  if (tween_firstEnterUIPanel) return EnterInTurn();

  using State = TaskItemNPCState;
  const bool isGlad = tween_lastCompletePart;
  // A card made for an order in `Idle` has `None` as its last state, so the two differ and the
  // clip is played. When a clip has ended the two are equal, and `force` is needed to get past the
  // check in `ChangeFigureState`.
  const bool isDue = tweenEnd || tween_lastNPCState != _taskOrder->npcState;
  switch (_taskOrder->npcState) {
    case State::None:
      tween_lastNPCState = State::None;
      return ChangeFigureState(State::Enter, false);
    case State::Enter:
      if (tweenEnd) return ChangeFigureState(isGlad ? State::StartSmile : State::Idle, false);
      if (isDue) ChangeFigureState(State::Enter, true);
      return;
    case State::Idle:
      if (isGlad) return ChangeFigureState(State::StartSmile, false);
      if (isDue) ChangeFigureState(State::Idle, true);
      return;
    case State::StartSmile:
      if (isGlad) return ChangeFigureState(State::Smile, false);
      if (tweenEnd) return ChangeFigureState(State::Idle, false);
      if (isDue) ChangeFigureState(State::StartSmile, true);
      return;
    case State::Smile:
      if (!isGlad) return ChangeFigureState(State::Idle, false);
      // `tweenEnd` plays no part here, because this clip loops.
      if (tween_lastNPCState != State::Smile) ChangeFigureState(State::Smile, true);
      return;
    case State::Exit:
      return;
  }
}

void TaskItemNPCAnim::EnterInTurn() {
  if (std::exchange(tween_InFirstEnterUIPanelTween, true)) return;
  CancelDelay();
  // Card 0 enters after 0.15 seconds, card 3 after 0.6.
  tween_DelayTimer = TimerSystem::Instance()->AddTimer(
      Turn * static_cast<float>(tween_cardIndex + 1), [self = Ref<TaskItemNPCAnim>(this)] {
        if (!self) return;
        self->tween_DelayTimer = nullptr;
        if (self->tween_figureView) self->tween_figureView->ClearTracks();
        self->ChangeFigureState(TaskItemNPCState::Enter, true);
      });
}

void TaskItemNPCAnim::CancelDelay() {
  TimerSystem::Instance()->RemoveTimer(std::exchange(tween_DelayTimer, nullptr));
}

void TaskItemNPCAnim::ChangeFigureState(TaskItemNPCState showState, bool force) {
  if (!_taskOrder || !tween_figureView || (!force && showState == tween_lastNPCState)) return;
  if (figureTweenRoot) figureTweenRoot->SetAlpha(1);
  tween_lastNPCState = _taskOrder->npcState = showState;

  const auto play = [this](const char* clip, bool loop = false) {
    tween_figureView->Play(0, clip, loop, {this, [this] { CheckNPCState(true); }});
  };
  const auto hasEntered = [this] {
    // Both flags must be cleared before the check, or it would go to `EnterInTurn` again instead
    // of choosing what follows the entrance.
    tween_firstEnterUIPanel = tween_InFirstEnterUIPanelTween = false;
    CheckNPCState(true);
  };
  const auto hasLeft = [this] {
    if (figureTweenRoot) figureTweenRoot->SetAlpha(0);
    if (tween_figureView) tween_figureView->ClearTracks();
  };
  switch (showState) {
    case TaskItemNPCState::None:
      return;
    case TaskItemNPCState::Enter:
      return tween_figureView->Play(0, EnterClip, false, {this, hasEntered});
    case TaskItemNPCState::Idle:
      // After index 18, the last one, the sequence starts again at 0.
      if (++lastIdleAnimRandomIndex < 0 || lastIdleAnimRandomIndex >= std::ssize(randomPlaySort))
        lastIdleAnimRandomIndex = 0;
      return play(idleAnimArr[randomPlaySort[lastIdleAnimRandomIndex]]);
    case TaskItemNPCState::StartSmile:
      return play("ani1to2");
    case TaskItemNPCState::Smile:
      return play("animation2", true);
    case TaskItemNPCState::Exit:
      return tween_figureView->Play(0, "xsh", false, {this, hasLeft});
  }
}

void TaskItemNPCAnim::ResetNPCFigureState() {
  if (tween_figureView) {
    tween_figureView->ClearTracks();
    tween_figureView->ShowFirstPose(0, EnterClip);
  }
  lastIdleAnimRandomIndex = Random::Index(randomPlaySort.size());
  // With `None` here, the change to `Enter` isn't skipped as a repetition.
  tween_lastNPCState = TaskItemNPCState::None;
}

// Leaves the order's own state alone, so that another card can continue from it.
void TaskItemNPCAnim::CleanNPCState() {
  CancelDelay();
  if (tween_figureView) tween_figureView->ClearTracks();
  tween_lastNPCState = TaskItemNPCState::None;
  tween_firstEnterUIPanel = tween_InFirstEnterUIPanelTween = false;
}

}  // namespace tansy
