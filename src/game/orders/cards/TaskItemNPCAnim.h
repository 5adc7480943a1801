#pragma once

#include <array>
#include <cstdint>
#include <memory>

#include "engine/effects/SkeletalAnim.h"
#include "engine/ui/Canvas.h"
#include "game/orders/customers/TaskOrder.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

/// What the customer of an order card does: comes in, looks around, is glad when something of
/// what he wants is there, and leaves. The order remembers it, so that a card that is built
/// anew goes on where the last one was.
class TaskItemNPCAnim : public Component {
 public:
  /// Switched off once the customer is gone.
  Ref<CanvasGroup> figureTweenRoot;

  TaskOrderRef _taskOrder;
  /// From the left; when the board opens the customers come in one after another.
  int32_t tween_cardIndex = 0;
  bool tween_firstEnterUIPanel = false;
  /// The customer waits for his turn or comes in.
  bool tween_InFirstEnterUIPanelTween = false;
  TaskItemNPCState tween_lastNPCState = TaskItemNPCState::None;
  Ref<SkeletalGraphic> tween_figureView;
  std::shared_ptr<Osprey::Timer::TimerBase> tween_DelayTimer;
  /// Of the order; stays as it is while an order is handed in.
  bool tween_lastCompletePart = false;

  static constexpr std::array<const char*, 4> idleAnimArr{"animation", "animation", "animation_e",
                                                          "animation_t"};
  /// The clips in turn, by their places in the list above.
  static constexpr std::array<int32_t, 19> randomPlaySort{1, 2, 1, 3, 1, 2, 1, 2, 1, 3,
                                                          1, 2, 1, 1, 2, 3, 1, 2, 1};
  int32_t lastIdleAnimRandomIndex = -1;

  void InitState(TaskOrderRef taskOrder, int32_t cardIndex, bool firstEnterUIPanel);
  /// A customer who is still to come stands ready behind his card.
  void CheckFirstEnter();
  /// What the customer does next; `tweenEnd` when a clip has ended.
  void CheckNPCState(bool tweenEnd);
  void RefreshNPCState() { CheckNPCState(false); }
  void SetNPCExit() { ChangeFigureState(TaskItemNPCState::Exit, false); }
  /// Does nothing for what he does already, unless forced.
  void ChangeFigureState(TaskItemNPCState showState, bool force);
  void ResetNPCFigureState();
  void CleanNPCState();

  HAS_MEMBERS(TaskItemNPCAnim)

 private:
  void EnterInTurn();
  void CancelDelay();
};

}  // namespace tansy
