#pragma once

#include <array>
#include <cstdint>
#include <memory>

#include "engine/effects/SkeletalAnim.h"
#include "engine/ui/Canvas.h"
#include "game/orders/customers/TaskOrder.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

/// The behaviour of the customer on an order card: they enter, look around, are happy when some of the needed
/// items are there, and leave. The order stores the customer's state, so that a new card continues where the
/// last one stopped.
class TaskItemNPCAnim : public Component {
 public:
  /// Parent of the customer. Made invisible when the customer has left.
  Ref<CanvasGroup> figureTweenRoot;

  TaskOrderRef _taskOrder;
  /// Position of the order in the list of open orders, from 0. When the board opens, the customers enter one
  /// after the other in this sequence.
  int32_t tween_cardIndex = 0;
  /// True from the opening of the board until the customer has entered.
  bool tween_firstEnterUIPanel = false;
  /// Whether the customer's entrance after the opening of the board is already planned or has begun, so that
  /// `EnterInTurn` doesn't plan it again.
  bool tween_InFirstEnterUIPanelTween = false;
  TaskItemNPCState tween_lastNPCState = TaskItemNPCState::None;
  Ref<SkeletalGraphic> tween_figureView;
  std::shared_ptr<Osprey::Timer::TimerBase> tween_DelayTimer;
  /// Whether the player has at least one of the needed items, which makes the customer smile. Copied from the
  /// order's `isCompletePart`, but not while an order is handed in.
  bool tween_lastCompletePart = false;

  static constexpr std::array<const char*, 4> idleAnimArr{"animation", "animation", "animation_e",
                                                          "animation_t"};
  /// The order in which the idle animations are played, as indices of `idleAnimArr`.
  static constexpr std::array<int32_t, 19> randomPlaySort{1, 2, 1, 3, 1, 2, 1, 2, 1, 3,
                                                          1, 2, 1, 1, 2, 3, 1, 2, 1};
  int32_t lastIdleAnimRandomIndex = -1;

  void InitState(TaskOrderRef taskOrder, int32_t cardIndex, bool firstEnterUIPanel);
  /// Hides the customer behind the card if they haven't entered yet.
  void CheckFirstEnter();
  /// Starts the customer's next animation if it is time for it. `tweenEnd` is true when the previous
  /// animation has ended.
  void CheckNPCState(bool tweenEnd);
  /// Unused by this game.
  void RefreshNPCState() { CheckNPCState(false); }
  void SetNPCExit() { ChangeFigureState(TaskItemNPCState::Exit, false); }
  /// Sets what the customer does, and plays the animation for it. Does nothing if the customer is already
  /// doing this, unless `force` is true.
  void ChangeFigureState(TaskItemNPCState showState, bool force);
  /// Hides the customer behind the card, ready to enter.
  void ResetNPCFigureState();
  /// Stops the customer's animation and cancels a planned entrance.
  void CleanNPCState();

  HAS_MEMBERS(TaskItemNPCAnim)

 private:
  void EnterInTurn();
  void CancelDelay();
};

}  // namespace tansy
