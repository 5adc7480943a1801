#include "base/RunState.h"

#include <vector>

namespace tansy {

namespace {

struct Kept {
  void* state;
  void (*destroy)(void*);
};

std::vector<Kept>& All() {
  static auto* all = new std::vector<Kept>();
  return *all;
}

}  // namespace

void RunStates::Remember(void* state, void (*destroy)(void*)) { All().push_back({state, destroy}); }

void RunStates::EndRun() {
  // The destructor of a value may still use a `RunState` that was created before it, or create another one.
  while (!All().empty()) {
    const Kept youngest = All().back();
    All().pop_back();
    youngest.destroy(youngest.state);
  }
}

}  // namespace tansy
