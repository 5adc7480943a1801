#include "toolkit/actions/CompositeActions.h"

#include <algorithm>
#include <cmath>

#include "toolkit/actions/InstantActions.h"

namespace tansy::Tamsinkit::Actions {

namespace {

using FiniteState = std::shared_ptr<PymFiniteTimeActionState>;

FiniteState StartChild(const FiniteAction& action, Ref<SceneObject> target) {
  return std::static_pointer_cast<PymFiniteTimeActionState>(action->StartAction(target));
}

bool IsForever(const FiniteAction& action) { return dynamic_cast<const PymRepeatForever*>(action.get()) != nullptr; }

void Finish(PymFiniteTimeActionState& state) {
  state.Update(1);
  state.Stop();
}

/// All but the last element, as one action of the same kind.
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
    : PymFiniteTimeAction(action1->Duration() + action2->Duration()), Actions{std::move(action1), std::move(action2)} {}

PymSequence::PymSequence(const std::vector<FiniteAction>& actions) : PymSequence(Fold<PymSequence>(actions), LastOf(actions)) {}

FiniteAction PymSequence::Reverse() const { return Make<PymSequence>(Actions[1]->Reverse(), Actions[0]->Reverse()); }

class PymSequenceState : public PymFiniteTimeActionState {
 public:
  PymSequenceState(std::shared_ptr<PymSequence> action, Ref<SceneObject> target)
      : PymFiniteTimeActionState(action, target),
        actions_(action->Actions),
        split_(actions_[0]->Duration() / Duration),
        isForever_{IsForever(actions_[0]), IsForever(actions_[1])} {}

  void Update(float time) override {
    const int found = time < split_ ? 0 : 1;
    if (found == 0 && last_ == 1) {
      // Time ran backwards across the split.
      states_[1]->Update(0);
      states_[1]->Stop();
    } else if (found == 1 && last_ != 1) {
      // The first child reaches its end, even when no step fell into its time.
      if (last_ == -1) states_[0] = StartChild(actions_[0], Target);
      Finish(*states_[0]);
    }
    const size_t child = static_cast<size_t>(found);
    if (found == last_ && states_[child]->IsDone()) return;
    if (found != last_) states_[child] = StartChild(actions_[child], Target);
    const float begin = found == 0 ? 0 : split_, length = found == 0 ? split_ : 1 - split_;
    states_[child]->Update(length > 0 ? (time - begin) / length : 1);
    last_ = found;
  }

  void Step(float dt) override {
    if (RunsForever()) states_[static_cast<size_t>(last_)]->Step(dt);
    else PymFiniteTimeActionState::Step(dt);
  }
  bool IsDone() const override { return !RunsForever() && PymFiniteTimeActionState::IsDone(); }
  void Stop() override {
    if (last_ != -1) states_[static_cast<size_t>(last_)]->Stop();
  }

 private:
  bool RunsForever() const { return last_ >= 0 && isForever_[static_cast<size_t>(last_)]; }

  std::array<FiniteAction, 2> actions_;
  std::array<FiniteState, 2> states_;
  float split_;
  std::array<bool, 2> isForever_;
  /// The child that was driven last; -1 before the first.
  int last_ = -1;
};

std::shared_ptr<CustomActionState> PymSequence::StartAction(Ref<SceneObject> target) {
  return std::make_shared<PymSequenceState>(std::static_pointer_cast<PymSequence>(shared_from_this()), target);
}

// --- Side by side ----------------------------------------------------------------

PymSpawn::PymSpawn(FiniteAction action1, FiniteAction action2)
    : PymFiniteTimeAction(std::max(action1->Duration(), action2->Duration())),
      ActionOne(Pad(std::move(action1), duration)),
      ActionTwo(Pad(std::move(action2), duration)) {}

PymSpawn::PymSpawn(const std::vector<FiniteAction>& actions) : PymSpawn(Fold<PymSpawn>(actions), LastOf(actions)) {}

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

/// The state of both: all children start with it and get the same time.
class PymParallelState : public PymFiniteTimeActionState {
 public:
  PymParallelState(std::shared_ptr<CustomAction> action, Ref<SceneObject> target, const std::vector<FiniteAction>& children)
      : PymFiniteTimeActionState(std::move(action), target) {
    for (const FiniteAction& child : children) states_.push_back(StartChild(child, target));
  }
  void Update(float time) override {
    for (const FiniteState& state : states_) state->Update(time);
  }
  void Stop() override {
    for (const FiniteState& state : states_) state->Stop();
    CustomActionState::Stop();
  }

 private:
  std::vector<FiniteState> states_;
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
      InnerAction(std::move(action)) {}

class PymRepeatState : public PymFiniteTimeActionState {
 public:
  PymRepeatState(std::shared_ptr<PymRepeat> action, Ref<SceneObject> target)
      : PymFiniteTimeActionState(action, target),
        action_(std::move(action)),
        share_(action_->InnerAction->Duration() / Duration),
        nextDt_(share_),
        total_(action_->Total),
        inner_(StartChild(action_->InnerAction, target)) {}

  void Update(float time) override {
    const uint32_t times = action_->Times;
    if (time < nextDt_) {
      inner_->Update(std::fmod(static_cast<float>(times) * time, 1.0f));
      return;
    }
    while (time > nextDt_ && total_ < times) {
      ++total_;
      Finish(*inner_);
      inner_ = StartChild(action_->InnerAction, Target);
      nextDt_ = share_ * static_cast<float>(total_ + 1);
    }
    if (time >= 1 && total_ < times) ++total_;
    if (action_->ActionInstant) return;
    if (total_ == times) Finish(*inner_);
    else inner_->Update(time - (nextDt_ - share_));
  }
  bool IsDone() const override { return total_ == action_->Times; }
  void Stop() override {
    inner_->Stop();
    CustomActionState::Stop();
  }

 private:
  std::shared_ptr<PymRepeat> action_;
  /// One repetition as a share of the whole.
  float share_;
  float nextDt_;
  uint32_t total_;
  FiniteState inner_;
};

std::shared_ptr<CustomActionState> PymRepeat::StartAction(Ref<SceneObject> target) {
  return std::make_shared<PymRepeatState>(std::static_pointer_cast<PymRepeat>(shared_from_this()), target);
}

class PymRepeatForeverState : public PymFiniteTimeActionState {
 public:
  PymRepeatForeverState(std::shared_ptr<CustomAction> action, Ref<SceneObject> target, FiniteAction innerAction)
      : PymFiniteTimeActionState(std::move(action), target), innerAction_(std::move(innerAction)), inner_(StartChild(innerAction_, target)) {}

  void Step(float dt) override {
    inner_->Step(dt);
    if (!inner_->IsDone()) return;
    const float overflow = inner_->Elapsed - inner_->Duration;
    inner_ = StartChild(innerAction_, Target);
    inner_->Step(0);
    inner_->Step(overflow);
  }
  bool IsDone() const override { return false; }

 private:
  FiniteAction innerAction_;
  FiniteState inner_;
};

std::shared_ptr<CustomActionState> PymRepeatForever::StartAction(Ref<SceneObject> target) {
  return std::make_shared<PymRepeatForeverState>(shared_from_this(), target, InnerAction);
}

// --- Wrappers --------------------------------------------------------------------

class PymSpeedState : public CustomActionState {
 public:
  PymSpeedState(std::shared_ptr<PymSpeed> action, Ref<SceneObject> target)
      : CustomActionState(action, target), Speed(action->Speed), inner_(StartChild(action->InnerAction, target)) {}
  void Step(float dt) override { inner_->Step(Speed * dt); }
  bool IsDone() const override { return inner_->IsDone(); }
  void Stop() override {
    inner_->Stop();
    CustomActionState::Stop();
  }

  float Speed;

 private:
  FiniteState inner_;
};

std::shared_ptr<CustomActionState> PymSpeed::StartAction(Ref<SceneObject> target) {
  return std::make_shared<PymSpeedState>(std::static_pointer_cast<PymSpeed>(shared_from_this()), target);
}

namespace {

/// Passes its time on, as it is or turned around.
class PassingState : public PymFiniteTimeActionState {
 public:
  PassingState(std::shared_ptr<CustomAction> action, Ref<SceneObject> target, FiniteState inner, bool backwards)
      : PymFiniteTimeActionState(std::move(action), target), inner_(std::move(inner)), backwards_(backwards) {}
  void Update(float time) override { inner_->Update(backwards_ ? 1 - time : time); }
  void Stop() override { inner_->Stop(); }

 private:
  FiniteState inner_;
  bool backwards_;
};

/// Neither steps nor ends; inside a sequence only its updates are asked for.
class IdleState : public PymFiniteTimeActionState {
 public:
  using PymFiniteTimeActionState::PymFiniteTimeActionState;
  void Step(float) override {}
};

}  // namespace

std::shared_ptr<CustomActionState> PymReverseTime::StartAction(Ref<SceneObject> target) {
  return std::make_shared<PassingState>(shared_from_this(), target, StartChild(Other, target), true);
}
std::shared_ptr<CustomActionState> PymTargetedAction::StartAction(Ref<SceneObject> target) {
  return std::make_shared<PassingState>(shared_from_this(), target, StartChild(TargetedAction, ForcedTarget), false);
}
std::shared_ptr<CustomActionState> TamsinExtraAction::StartAction(Ref<SceneObject> target) {
  return std::make_shared<IdleState>(shared_from_this(), target);
}

}  // namespace tansy::Tamsinkit::Actions
