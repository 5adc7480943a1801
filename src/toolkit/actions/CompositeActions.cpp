#include "toolkit/actions/CompositeActions.h"

#include <algorithm>
#include <cmath>

#include "base/Numbers.h"
#include "toolkit/actions/CustomActionManager.h"
#include "toolkit/actions/InstantActions.h"

namespace tansy::Tamsinkit::Actions {

namespace {

using FiniteState = std::shared_ptr<PymFiniteTimeActionState>;

FiniteState StartChild(const FiniteAction& action, Ref<SceneObject> target) {
  return std::static_pointer_cast<PymFiniteTimeActionState>(action->StartAction(target));
}

bool IsForever(const FiniteAction& action) {
  return dynamic_cast<const PymRepeatForever*>(action.get()) != nullptr;
}

/// Sets the progress of a child action to `end`, which is 1 for its end or 0 for its start, and stops the
/// child. Returns false if a callback of the child has removed the whole composite from the manager. The
/// caller must then return immediately.
bool Finish(PymFiniteTimeActionState& state, float end = 1) {
  state.Update(end);
  if (CustomActionManager::IsStepRemoved()) return false;
  state.Stop();
  return true;
}

/// `PymSequence` and `PymSpawn` have exactly two children. This function returns the first child, which
/// combines all actions except the last one. `LastOf` returns the second child. If there is only one action,
/// it is the first child.
template <class Composite>
FiniteAction Fold(const std::vector<FiniteAction>& actions) {
  if (actions.size() == 1) return actions.front();
  FiniteAction folded = actions.front();
  for (size_t i = 1; i + 1 < actions.size(); ++i) folded = Make<Composite>(folded, actions[i]);
  return folded;
}
FiniteAction LastOf(const std::vector<FiniteAction>& actions) {
  return actions.size() == 1 ? Make<TamsinExtraAction>() : actions.back();
}

FiniteAction Pad(FiniteAction action, float duration) {
  const float missing = duration - action->Duration();
  return missing > 0 ? Make<PymSequence>(action, Make<PymDelayTime>(missing)) : std::move(action);
}

}  // namespace

// --- Sequence ------------------------------------------------------------------

PymSequence::PymSequence(FiniteAction action1, FiniteAction action2)
    : PymFiniteTimeAction(action1->Duration() + action2->Duration()),
      Actions{std::move(action1), std::move(action2)} {}

PymSequence::PymSequence(const std::vector<FiniteAction>& actions)
    : PymSequence(Fold<PymSequence>(actions), LastOf(actions)) {}

FiniteAction PymSequence::Reverse() const {
  return Make<PymSequence>(Actions[1]->Reverse(), Actions[0]->Reverse());
}

class PymSequenceState : public PymFiniteTimeActionState {
 public:
  PymSequenceState(std::shared_ptr<PymSequence> action, Ref<SceneObject> target)
      : PymFiniteTimeActionState(action, target),
        actionSequences(action->Actions),
        split(actionSequences[0]->Duration() / Duration),
        hasInfiniteAction(IsForever(actionSequences[0]) || IsForever(actionSequences[1])) {}

  void Update(float time) override {
    const int found = time < split ? 0 : 1;
    if (found == 0 && last == 1) {
      // The sequence is being played backwards, and its progress has moved from the second child to the
      // first. So the second child ends at its start.
      if (!Finish(*actionStates[1], 0)) return;
    } else if (found == 1 && last != 1) {
      // A single long frame can last longer than the whole first child. That child must still start and reach
      // its end.
      if (last == -1) actionStates[0] = StartChild(actionSequences[0], Target);
      if (!Finish(*actionStates[0])) return;
    }
    const size_t child = static_cast<size_t>(found);
    if (found == last && actionStates[child]->IsDone()) return;
    if (found != last) actionStates[child] = StartChild(actionSequences[child], Target);
    const float begin = found == 0 ? 0 : split, length = found == 0 ? split : 1 - split;
    actionStates[child]->Update(length > 0 ? (time - begin) / length : 1);
    last = found;
  }

  void Step(float dt) override {
    if (RunsForever())
      actionStates[static_cast<size_t>(last)]->Step(dt);
    else
      PymFiniteTimeActionState::Step(dt);
  }
  bool IsDone() const override { return !RunsForever() && PymFiniteTimeActionState::IsDone(); }
  void Stop() override {
    if (last != -1) actionStates[static_cast<size_t>(last)]->Stop();
  }

 private:
  bool RunsForever() const {
    return hasInfiniteAction && last >= 0 && IsForever(actionSequences[static_cast<size_t>(last)]);
  }

  /// The index of the child that was updated last; -1 before the first update.
  int last = -1;
  std::array<FiniteAction, 2> actionSequences;
  std::array<FiniteState, 2> actionStates;
  /// The duration of the first child as a fraction of the total duration.
  float split;
  bool hasInfiniteAction;
};

std::shared_ptr<CustomActionState> PymSequence::StartAction(Ref<SceneObject> target) {
  return std::make_shared<PymSequenceState>(std::static_pointer_cast<PymSequence>(shared_from_this()),
                                            target);
}

// --- Actions at the same time ----------------------------------------------------

PymSpawn::PymSpawn(FiniteAction action1, FiniteAction action2)
    : PymFiniteTimeAction(std::max(action1->Duration(), action2->Duration())),
      ActionOne(Pad(std::move(action1), duration)),
      ActionTwo(Pad(std::move(action2), duration)) {}

PymSpawn::PymSpawn(const std::vector<FiniteAction>& actions)
    : PymSpawn(Fold<PymSpawn>(actions), LastOf(actions)) {}

PymParallel::PymParallel(std::vector<FiniteAction> actions) : Actions(std::move(actions)) {
  float longest = 0;
  for (const FiniteAction& action : Actions) longest = std::max(longest, action->Duration());
  SetDuration(longest);
  for (FiniteAction& action : Actions) action = Pad(action, longest);
}

FiniteAction PymParallel::Reverse() const {
  std::vector<FiniteAction> reversed;
  for (const FiniteAction& action : Actions) reversed.push_back(action->Reverse());
  return Make<PymParallel>(std::move(reversed));
}

/// The state of `PymSpawn` and `PymParallel`. All children start and end together.
class PymParallelState : public PymFiniteTimeActionState {
 public:
  PymParallelState(std::shared_ptr<CustomAction> action, Ref<SceneObject> target,
                   const std::vector<FiniteAction>& children)
      : PymFiniteTimeActionState(std::move(action), target) {
    for (const FiniteAction& child : children) ActionStates.push_back(StartChild(child, target));
  }
  void Update(float time) override {
    for (const FiniteState& state : ActionStates) {
      state->Update(time);
      if (CustomActionManager::IsStepRemoved()) return;
    }
  }
  void Stop() override {
    for (const FiniteState& state : ActionStates) state->Stop();
    CustomActionState::Stop();
  }

 private:
  std::vector<FiniteState> ActionStates;
};

std::shared_ptr<CustomActionState> PymSpawn::StartAction(Ref<SceneObject> target) {
  return std::make_shared<PymParallelState>(shared_from_this(), target, std::vector{ActionOne, ActionTwo});
}
std::shared_ptr<CustomActionState> PymParallel::StartAction(Ref<SceneObject> target) {
  return std::make_shared<PymParallelState>(shared_from_this(), target, Actions);
}

// --- Repetitions -----------------------------------------------------------------

PymRepeat::PymRepeat(FiniteAction action, uint32_t times)
    : PymFiniteTimeAction(action->Duration() * static_cast<float>(times)),
      ActionInstant(dynamic_cast<const CustomActionInstant*>(action.get()) != nullptr),
      Times(ActionInstant && times > 0 ? times - 1 : times),
      // With 0 repetitions, the action is replaced by one without effect, because many actions change their
      // target as soon as they start.
      InnerAction(times > 0 ? std::move(action) : Make<TamsinExtraAction>()) {}

class PymRepeatState : public PymFiniteTimeActionState {
 public:
  PymRepeatState(std::shared_ptr<PymRepeat> action, Ref<SceneObject> target)
      : PymFiniteTimeActionState(action, target),
        ActionInstant(action->ActionInstant),
        share_(action->InnerAction->Duration() / Duration),
        NextDt(share_),
        InnerAction(action->InnerAction),
        InnerActionState(StartChild(InnerAction, target)),
        Times(action->Times),
        Total(action->Total) {}

  void Update(float time) override {
    if (time < begin_) {
      // The `PymRepeat` is being played backwards, so its progress has fallen below the start of the current
      // repetition.
      InnerActionState->Update(std::fmod(static_cast<float>(Times) * time, 1.0f));
      return;
    }
    if (time < NextDt) {
      InnerActionState->Update(ShareOfRunning(time));
      return;
    }
    // End each repetition that is over, and start the next one. The last repetition is ended further below,
    // so `endingBefore` doesn't count it. For an instant action, `Times` doesn't count it either.
    const uint32_t endingBefore = ActionInstant || Times == 0 ? Times : Times - 1;
    while (time > NextDt && Total < endingBefore) {
      ++Total;
      if (!Finish(*InnerActionState)) return;
      InnerActionState = StartChild(InnerAction, Target);
      begin_ = std::exchange(NextDt, share_ * static_cast<float>(Total + 1));
    }
    if (time >= 1 && Total < Times) ++Total;
    // Performs the last repetition of an instant action, which `Times` does not count.
    if (ActionInstant)
      InnerActionState->Update(1);
    else if (Total == Times)
      Finish(*InnerActionState);
    else
      InnerActionState->Update(ShareOfRunning(time));
  }
  bool IsDone() const override { return Total == Times; }
  void Stop() override {
    InnerActionState->Stop();
    CustomActionState::Stop();
  }

 private:
  /// Returns the progress of the current repetition, from 0 to 1, at the total progress `time`. Subtracts
  /// `begin_` instead of using `fmod`, because a rounding error could otherwise select the wrong repetition.
  float ShareOfRunning(float time) const { return ToShare((time - begin_) / share_); }

  bool ActionInstant;
  /// The duration of one repetition as a fraction of the total duration.
  float share_;
  /// The total progress, from 0 to 1, at which the current repetition began.
  float begin_ = 0;
  /// The total progress, from 0 to 1, at which the current repetition ends.
  float NextDt;
  FiniteAction InnerAction;
  FiniteState InnerActionState;
  uint32_t Times;
  uint32_t Total;
};

std::shared_ptr<CustomActionState> PymRepeat::StartAction(Ref<SceneObject> target) {
  return std::make_shared<PymRepeatState>(std::static_pointer_cast<PymRepeat>(shared_from_this()), target);
}

class PymRepeatForeverState : public PymFiniteTimeActionState {
 public:
  PymRepeatForeverState(std::shared_ptr<CustomAction> action, Ref<SceneObject> target,
                        FiniteAction innerAction)
      : PymFiniteTimeActionState(std::move(action), target),
        InnerAction(std::move(innerAction)),
        InnerActionState(StartChild(InnerAction, target)) {}

  void Step(float dt) override {
    InnerActionState->Step(dt);
    if (!InnerActionState->IsDone() || CustomActionManager::IsStepRemoved()) return;
    const float overflow = InnerActionState->Elapsed - InnerActionState->Duration;
    InnerActionState = StartChild(InnerAction, Target);
    InnerActionState->Step(0);
    if (!CustomActionManager::IsStepRemoved()) InnerActionState->Step(overflow);
  }
  bool IsDone() const override { return false; }

 private:
  FiniteAction InnerAction;
  FiniteState InnerActionState;
};

std::shared_ptr<CustomActionState> PymRepeatForever::StartAction(Ref<SceneObject> target) {
  return std::make_shared<PymRepeatForeverState>(shared_from_this(), target, InnerAction);
}

// --- Wrappers --------------------------------------------------------------------

PymSpeedState::PymSpeedState(std::shared_ptr<PymSpeed> action, Ref<SceneObject> target)
    : CustomActionState(action, target),
      Speed(action->Speed),
      InnerActionState(action->InnerAction->StartAction(target)) {}

void PymSpeedState::Stop() {
  InnerActionState->Stop();
  CustomActionState::Stop();
}

std::shared_ptr<CustomActionState> PymSpeed::StartAction(Ref<SceneObject> target) {
  return std::make_shared<PymSpeedState>(std::static_pointer_cast<PymSpeed>(shared_from_this()), target);
}

class PymReverseTimeState : public PymFiniteTimeActionState {
 public:
  PymReverseTimeState(std::shared_ptr<PymReverseTime> action, Ref<SceneObject> target)
      : PymFiniteTimeActionState(action, target), OtherState(StartChild(action->Other, target)) {}
  void Update(float time) override { OtherState->Update(1 - time); }
  void Stop() override { OtherState->Stop(); }

 private:
  FiniteState OtherState;
};

std::shared_ptr<CustomActionState> PymReverseTime::StartAction(Ref<SceneObject> target) {
  return std::make_shared<PymReverseTimeState>(std::static_pointer_cast<PymReverseTime>(shared_from_this()),
                                               target);
}

class PymTargetedActionState : public PymFiniteTimeActionState {
 public:
  PymTargetedActionState(std::shared_ptr<PymTargetedAction> action, Ref<SceneObject> target)
      : PymFiniteTimeActionState(action, target),
        ActionState(StartChild(action->TargetedAction, action->ForcedTarget)) {}
  void Update(float time) override { ActionState->Update(time); }
  void Stop() override { ActionState->Stop(); }

 private:
  FiniteState ActionState;
};

std::shared_ptr<CustomActionState> PymTargetedAction::StartAction(Ref<SceneObject> target) {
  return std::make_shared<PymTargetedActionState>(
      std::static_pointer_cast<PymTargetedAction>(shared_from_this()), target);
}

/// The state of an action without effect. It never ends by itself: the composite that contains the action
/// ends it.
class TamsinExtraAction::TamsinExtraActionState : public PymFiniteTimeActionState {
 public:
  using PymFiniteTimeActionState::PymFiniteTimeActionState;
  void Step(float) override {}
};

std::shared_ptr<CustomActionState> TamsinExtraAction::StartAction(Ref<SceneObject> target) {
  return std::make_shared<TamsinExtraActionState>(shared_from_this(), target);
}

}  // namespace tansy::Tamsinkit::Actions
