#pragma once

#include <map>
#include <vector>

#include "toolkit/actions/CustomAction.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy::Tamsinkit::Actions {

/// Owns every running state, filed under its target, and steps them once a frame.
/// Removing a state never stops it: its target stays as it was last set. Most code
/// starts and stops actions through `CustomActionExtension`.
class CustomActionManager : public SceneSingleton<CustomActionManager> {
 public:
  using State = std::shared_ptr<CustomActionState>;

  /// A target without running states gets an entry that is paused or not; an
  /// existing entry stays as it is.
  State AddAction(const std::shared_ptr<CustomAction>& action, Ref<SceneObject> target, bool paused);
  void RemoveAction(const State& state);
  /// The first running state of the action, or with the tag, on the target.
  void RemoveAction(const std::shared_ptr<CustomAction>& action, Ref<SceneObject> target);
  void RemoveAction(int tag, Ref<SceneObject> target);
  void RemoveAllActionsFromTarget(Ref<SceneObject> target);
  void RemoveAllActions();
  std::shared_ptr<CustomAction> GetAction(int tag, Ref<SceneObject> target) const;
  State GetActionState(int tag, Ref<SceneObject> target) const;
  int NumberOfRunningActionsInTarget(Ref<SceneObject> target) const;

  void PauseTarget(Ref<SceneObject> target) { SetPaused(target, true); }
  void ResumeTarget(Ref<SceneObject> target) { SetPaused(target, false); }
  /// The targets that were not paused before.
  std::vector<Ref<SceneObject>> PauseAllRunningActions();
  void ResumeTargets(const std::vector<Ref<SceneObject>>& targets);

  /// Runs the actions one after another on the manager's own object.
  static State RunActions(const std::vector<FiniteAction>& actions);
  static void StopAction(const State& state);
  /// Whether a call-back of the run that is being stepped has removed that run: then
  /// nothing more of it may happen, not even in the same step.
  static bool IsStepRemoved();

  void OnFrame() override;
  void OnDispose() override { RemoveAllActions(); }

 private:
  /// What runs on one target.
  struct HashElement {
    Ref<SceneObject> Target;
    std::vector<State> ActionStates;
    /// The position being stepped.
    int ActionIndex = 0;
    State CurrentActionState;
    /// The state being stepped was removed during its own step.
    bool CurrentActionSalvaged = false;
    bool Paused = false;
  };
  using Table = std::map<uint64_t, HashElement>;

  void SetPaused(Ref<SceneObject> target, bool paused);
  const HashElement* Find(Ref<SceneObject> target) const;
  template <class Test>
  void RemoveFirst(Ref<SceneObject> target, const Test& test);
  void RemoveAt(Table::iterator entry, size_t index);
  void Drop(Table::iterator entry);
  void StepStates(HashElement& entry, float dt);

  Table targets;
  /// The table's keys in the order of filing, which is that of stepping.
  std::vector<uint64_t> order_;
  /// The targets of one walk; kept, so that a frame allocates nothing.
  std::vector<uint64_t> tmpKeysArray;
  uint64_t currentTarget = 0;
};

}  // namespace tansy::Tamsinkit::Actions
