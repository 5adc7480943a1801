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
  // Destroying a value may create another `RunState` value, so this continues until none is left. The newest
  // is destroyed first, because it may use older ones in its destructor.
  while (!All().empty()) {
    const Kept youngest = All().back();
    All().pop_back();
    youngest.destroy(youngest.state);
  }
}

}  // namespace tansy
