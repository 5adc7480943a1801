/*
 * Keeps the started actions of each target in a table by object id and steps them in every frame.
 * `AddAction` creates the entry of a target with its first action. `OnFrame` walks the entries in
 * the order of `order_`, lets `StepStates` step and finish their states, and drops entries that
 * are empty or whose target is gone. A step may call back into the manager to add or remove
 * actions. `currentTarget`, `ActionIndex` and `CurrentActionSalvaged` record where the loop
 * stands, so that it can go on correctly after a removal.
 */
#include "toolkit/actions/CustomActionManager.h"

#include <algorithm>

#include "base/Guard.h"
#include "engine/core/Clock.h"
#include "toolkit/actions/CustomActionExtension.h"

namespace tansy::Tamsinkit::Actions {

CustomActionManager::State CustomActionManager::AddAction(const std::shared_ptr<CustomAction>& action,
                                                          Ref<SceneObject> target, bool paused) {
  if (!action) throw ArgumentError("There is no action to run.");
  // Called before the target's entry in `targets` is looked up, because `StartAction` may start or stop other
  // actions and thereby change `targets`.
  const State state = action->StartAction(target);
  const auto [entry, isNew] = targets.try_emplace(target.Id());
  if (isNew) {
    order_.push_back(target.Id());
    entry->second.Target = target;
    entry->second.Paused = paused;
  }
  entry->second.ActionStates.push_back(state);
  return state;
}

const CustomActionManager::HashElement* CustomActionManager::Find(Ref<SceneObject> target) const {
  const auto entry = targets.find(target.Id());
  return entry == targets.end() ? nullptr : &entry->second;
}

// Removes at most one state, the earliest added one that passes the test. If two states share a
// tag, the second keeps running.
template <class Test>
void CustomActionManager::RemoveFirst(Ref<SceneObject> target, const Test& test) {
  const auto entry = targets.find(target.Id());
  if (entry == targets.end()) return;
  const std::vector<State>& states = entry->second.ActionStates;
  const auto found = std::find_if(states.begin(), states.end(), test);
  if (found != states.end()) RemoveAt(entry, static_cast<size_t>(found - states.begin()));
}

void CustomActionManager::RemoveAction(const State& state) {
  // Looks under `OriginalTarget`, because the base `Stop` sets `Target` to null, and `StepStates`
  // calls `Stop` on a finished state before it removes it.
  if (state) RemoveFirst(state->OriginalTarget, [&state](const State& other) { return other == state; });
}
void CustomActionManager::RemoveAction(const std::shared_ptr<CustomAction>& action, Ref<SceneObject> target) {
  if (action && target)
    RemoveFirst(target, [&action](const State& state) { return state->Action == action; });
}
void CustomActionManager::RemoveAction(int tag, Ref<SceneObject> target) {
  RemoveFirst(target, [tag](const State& state) { return state->Action->Tag == tag; });
}

// The removed state gets no call of `Stop`; `StepStates` makes that call for states that are done.
// An example for the index: while B of A, B, C is stepped at 1, removing A lowers the index to 0,
// and the loop goes on with C at 1.
void CustomActionManager::RemoveAt(Table::iterator entry, size_t index) {
  HashElement& element = entry->second;
  if (element.ActionStates[index] == element.CurrentActionState) element.CurrentActionSalvaged = true;
  element.ActionStates.erase(element.ActionStates.begin() + static_cast<std::ptrdiff_t>(index));
  // `ActionIndex` is the position of the loop that steps these states. Removing a state moves all later
  // states up by one place. So the loop must go back by one place, or it would skip a state.
  if (element.ActionIndex >= static_cast<int>(index)) --element.ActionIndex;
  // If the target's states are being stepped, its entry is still in use. `OnFrame` then drops the entry
  // afterwards.
  if (element.ActionStates.empty() && entry->first != currentTarget) RemoveEntry(entry);
}

void CustomActionManager::RemoveEntry(Table::iterator entry) {
  // `order_` and `targets` must hold the same ids, since `targets[id]` in `PauseAllRunningActions`
  // would otherwise create empty entries. The id is read from the entry, so the entry is erased
  // last.
  std::erase(order_, entry->first);
  targets.erase(entry);
}

void CustomActionManager::RemoveAllActionsFromTarget(Ref<SceneObject> target) {
  const auto entry = targets.find(target.Id());
  if (entry == targets.end()) return;
  HashElement& element = entry->second;
  // Tells a running step that its state is gone, so that `StepStates` doesn't go on to finish it.
  // Outside a step the flag has no effect, as it is reset before each step.
  element.CurrentActionSalvaged = true;
  element.ActionStates.clear();
  if (entry->first != currentTarget) RemoveEntry(entry);
}

void CustomActionManager::RemoveAllActions() {
  std::vector<Ref<SceneObject>> all;
  // The targets are collected first, because each removal can erase an entry from the table that
  // this loop goes through.
  for (const auto& [id, element] : targets) all.push_back(element.Target);
  for (const Ref<SceneObject>& target : all) RemoveAllActionsFromTarget(target);
}

CustomActionManager::State CustomActionManager::GetActionState(int tag, Ref<SceneObject> target) const {
  if (const HashElement* element = Find(target))
    for (const State& state : element->ActionStates)
      if (state->Action->Tag == tag) return state;
  return nullptr;
}

std::shared_ptr<CustomAction> CustomActionManager::GetAction(int tag, Ref<SceneObject> target) const {
  const State state = GetActionState(tag, target);
  return state ? state->Action : nullptr;
}

int CustomActionManager::NumberOfRunningActionsInTarget(Ref<SceneObject> target) const {
  const HashElement* const element = Find(target);
  return element ? static_cast<int>(element->ActionStates.size()) : 0;
}

void CustomActionManager::SetPaused(Ref<SceneObject> target, bool paused) {
  const auto entry = targets.find(target.Id());
  if (entry != targets.end()) entry->second.Paused = paused;
}

std::vector<Ref<SceneObject>> CustomActionManager::PauseAllRunningActions() {
  std::vector<Ref<SceneObject>> paused;
  // `std::exchange` pauses the entry and returns its old flag. Targets that were already paused
  // are left out of the result, so passing it to `ResumeTargets` doesn't wake them.
  for (const uint64_t id : order_)
    if (HashElement& element = targets[id]; !std::exchange(element.Paused, true))
      paused.push_back(element.Target);
  return paused;
}

void CustomActionManager::ResumeTargets(const std::vector<Ref<SceneObject>>& resumed) {
  for (const Ref<SceneObject>& target : resumed) ResumeTarget(target);
}

CustomActionManager::State CustomActionManager::RunActions(const std::vector<FiniteAction>& actions) {
  const Ref<CustomActionManager> manager = Instance();
  return manager ? CustomActionExtension::RunActions(manager->Object(), actions) : nullptr;
}

void CustomActionManager::StopAction(const State& state) {
  if (const Ref<CustomActionManager> manager = Instance()) manager->RemoveAction(state);
}

bool CustomActionManager::IsStepRemoved() {
  const Ref<CustomActionManager> manager = Instance();
  if (!manager) return false;
  const auto entry = manager->targets.find(manager->currentTarget);
  return entry != manager->targets.end() && entry->second.CurrentActionSalvaged;
}

void CustomActionManager::OnFrame() {
  if (targets.empty()) return;
  const float dt = Clock::Dt();
  // Steps can change `order_`, so the loop uses a copy. Entries erased in the meantime are
  // skipped, and targets whose ids are new to `order_` are first stepped in the next frame.
  tmpKeysArray = order_;
  for (const uint64_t id : tmpKeysArray) {
    const auto entry = targets.find(id);
    if (entry == targets.end()) continue;
    currentTarget = id;
    if (!entry->second.Paused) StepStates(entry->second, dt);
    currentTarget = 0;
    if (entry->second.ActionStates.empty() || !entry->second.Target) RemoveEntry(entry);
  }
}

void CustomActionManager::StepStates(HashElement& entry, float dt) {
  for (entry.ActionIndex = 0; entry.ActionIndex < static_cast<int>(entry.ActionStates.size());
       ++entry.ActionIndex) {
    // This copy of the pointer keeps the state alive if its own step removes it from the list.
    const State state = entry.ActionStates[static_cast<size_t>(entry.ActionIndex)];
    entry.CurrentActionState = state;
    entry.CurrentActionSalvaged = false;
    try {
      state->Step(dt);
      if (!entry.CurrentActionSalvaged && state->IsDone()) {
        state->Stop();
        RemoveAction(state);
      }
    } catch (...) {
      // The action would fail again in every frame, so its state is removed.
      ReportError("[CustomActionManager] " + (entry.Target ? entry.Target->Path() : "a destroyed target"));
      RemoveAction(state);
    }
  }
  entry.CurrentActionState = nullptr;
}

}  // namespace tansy::Tamsinkit::Actions
