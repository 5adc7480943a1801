#pragma once

#include <map>
#include <vector>

#include "toolkit/actions/CustomAction.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy::Tamsinkit::Actions {

/// Owns the states of all running actions, grouped by their targets, and steps them once per frame. Removing
/// a state does not call its `Stop`: the target stays as it was last set. Most code starts and stops actions
/// through `CustomActionExtension`.
class CustomActionManager : public SceneSingleton<CustomActionManager> {
 public:
  using State = std::shared_ptr<CustomActionState>;

  /// Starts an action. If no other action runs on the target, `paused` determines whether the target's
  /// actions are paused. Otherwise, `paused` is ignored.
  State AddAction(const std::shared_ptr<CustomAction>& action, Ref<SceneObject> target, bool paused);
  void RemoveAction(const State& state);

  // Functions that remove one running action from the target: the first one that was started from `action`,
  // or that has this tag.
  void RemoveAction(const std::shared_ptr<CustomAction>& action, Ref<SceneObject> target);
  void RemoveAction(int tag, Ref<SceneObject> target);
  void RemoveAllActionsFromTarget(Ref<SceneObject> target);
  void RemoveAllActions();
  std::shared_ptr<CustomAction> GetAction(int tag, Ref<SceneObject> target) const;
  State GetActionState(int tag, Ref<SceneObject> target) const;
  /// Unused by this game.
  int NumberOfRunningActionsInTarget(Ref<SceneObject> target) const;

  void PauseTarget(Ref<SceneObject> target) { SetPaused(target, true); }
  void ResumeTarget(Ref<SceneObject> target) { SetPaused(target, false); }
  /// Pauses the actions of all targets. Returns the targets that were not paused before, so that
  /// `ResumeTargets` can resume them. Unused by this game.
  std::vector<Ref<SceneObject>> PauseAllRunningActions();
  /// Unused by this game.
  void ResumeTargets(const std::vector<Ref<SceneObject>>& targets);

  /// Runs the actions one after the other on the manager's own object.
  static State RunActions(const std::vector<FiniteAction>& actions);
  static void StopAction(const State& state);
  /// Returns whether the action that is being stepped has just been removed by one of its own callbacks. A
  /// composite must then stop immediately, without updating its other children.
  static bool IsStepRemoved();

  void OnFrame() override;
  void OnDispose() override { RemoveAllActions(); }

 private:
  /// The states of all actions that run on one target.
  struct HashElement {
    Ref<SceneObject> Target;
    std::vector<State> ActionStates;
    /// The index in `ActionStates` of the state that is being stepped.
    int ActionIndex = 0;
    State CurrentActionState;
    /// Whether the state that is being stepped was removed by one of its own callbacks.
    bool CurrentActionSalvaged = false;
    bool Paused = false;
  };
  using Table = std::map<uint64_t, HashElement>;

  void SetPaused(Ref<SceneObject> target, bool paused);
  const HashElement* Find(Ref<SceneObject> target) const;
  template <class Test>
  void RemoveFirst(Ref<SceneObject> target, const Test& test);
  void RemoveAt(Table::iterator entry, size_t index);
  void RemoveEntry(Table::iterator entry);
  void StepStates(HashElement& entry, float dt);

  Table targets;
  /// The keys of `targets` in the order in which they were added. States are stepped in this order.
  std::vector<uint64_t> order_;
  /// The keys of the targets to step in the current frame. A member rather than a local variable, so that its
  /// memory is reused in every frame.
  std::vector<uint64_t> tmpKeysArray;
  uint64_t currentTarget = 0;
};

}  // namespace tansy::Tamsinkit::Actions
