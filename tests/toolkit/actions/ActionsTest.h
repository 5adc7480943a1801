/*
 * Turns the life of actions into text that a test can compare in one line. `Told` and `Call` make
 * actions that write to `told` when they are updated, stopped or called, and `Frames` steps the
 * engine and returns what was written, with a bar after each frame.
 */
#pragma once

#include "base/Numbers.h"
#include "support/EngineTest.h"
#include "toolkit/actions/CompositeActions.h"
#include "toolkit/actions/CustomActionExtension.h"
#include "toolkit/actions/InstantActions.h"

namespace tansy::Tamsinkit::Actions {

/// Records the calls that each action gets. For example, "a0 | a0.5 | a1 a! |" are three frames: in the first
/// two, the action "a" is updated with 0 and 0.5; in the third it is updated with 1 and then stopped.
class ActionsTest : public EngineTest {
 protected:
  using State = CustomActionManager::State;

  FiniteAction Told(std::string name, float seconds) {
    return Make<ToldAction>(*this, std::move(name), seconds);
  }
  // Leaves just its name in the record, without a time or "!". The name is copied into the
  // function, because the call comes later than this method's end.
  FiniteAction Call(std::string name) {
    return Make<TamsinCallFunc>(this, [this, name] { Tell(name); });
  }
  void Tell(const std::string& what) { told += what + " "; }

  // Empties the record first, so calls made before, such as while an action was started, don't
  // appear in the result. The last space is cut off: "a0 | a0.5 | " becomes "a0 | a0.5 |".
  std::string Frames(int count, float seconds = 0.25f) {
    told.clear();
    for (int i = 0; i < count; ++i) {
      Engine::Step(seconds);
      told += "| ";
    }
    return told.substr(0, told.size() - 1);
  }
  int Running(Ref<SceneObject> target) { return manager->NumberOfRunningActionsInTarget(target); }

  std::string told;
  Ref<SceneObject> object = Scene::Create("object");
  Ref<CustomActionManager> manager = CustomActionManager::Instance();

 private:
  struct ToldState : PymFiniteTimeActionState {
    ToldState(std::shared_ptr<CustomAction> action, Ref<SceneObject> target, ActionsTest& owner,
              std::string what)
        : PymFiniteTimeActionState(std::move(action), target), test(owner), name(std::move(what)) {}
    // Two decimals keep rounding errors of the float out of the record: a third is written as
    // 0.33.
    void Update(float time) override { test.Tell(name + NumberText(std::round(time * 100) / 100)); }
    void Stop() override {
      test.Tell(name + "!");
      PymFiniteTimeActionState::Stop();
    }
    ActionsTest& test;
    std::string name;
  };
  struct ToldAction : PymFiniteTimeAction {
    ToldAction(ActionsTest& owner, std::string what, float seconds)
        : PymFiniteTimeAction(seconds), test(owner), name(std::move(what)) {}
    std::shared_ptr<CustomActionState> StartAction(Ref<SceneObject> target) override {
      return std::make_shared<ToldState>(shared_from_this(), target, test, name);
    }
    // Plays an equal action backwards, so the record shows falling times, such as "b1 | b0 b!".
    FiniteAction Reverse() const override {
      return Make<PymReverseTime>(Make<ToldAction>(test, name, duration));
    }
    ActionsTest& test;
    std::string name;
  };
};

}  // namespace tansy::Tamsinkit::Actions
