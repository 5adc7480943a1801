#pragma once

#include <utility>

namespace tansy {

/// The list of all existing `RunState` variables, so that the engine can destroy them when a game session
/// ends.
class RunStates {
 public:
  /// Destroys the values of all `RunState` variables, the newest first. Called by the engine when the game
  /// quits, after the last object is destroyed.
  static void EndRun();

 private:
  template <class T>
  friend class RunState;
  static void Remember(void* state, void (*destroy)(void*));
};

/// A static variable that lives for one game session. It is created on first use and destroyed when the game
/// quits, so that another session can begin in the same process.
///
///     static RunState<std::vector<int>> Scores;
///     Scores->push_back(3);
template <class T>
class RunState {
 public:
  constexpr RunState() = default;
  RunState(const RunState&) = delete;

  T& operator*() { return value_ ? *value_ : Make(); }
  T* operator->() { return &**this; }
  bool Exists() const { return value_ != nullptr; }

 private:
  T& Make() {
    value_ = new T();
    RunStates::Remember(
        this, [](void* state) { delete std::exchange(static_cast<RunState*>(state)->value_, nullptr); });
    return *value_;
  }

  T* value_ = nullptr;
};

}  // namespace tansy
