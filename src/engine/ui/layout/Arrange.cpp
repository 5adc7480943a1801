#include "engine/core/Clock.h"
#include "engine/ui/Interface.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/layout/Layout.h"

namespace tansy {

void Interface::UpdateLayouts() {
  Layout::RunPendingLayouts();
  ScrollView::MoveAll(Clock::UnscaledDt());
  // `RaiseChanges` notifies lists that have scrolled, and they may then create cells. `RunPendingLayouts`
  // lays out these cells, which may move the lists again. After 8 rounds, the rest is done in the next frame.
  for (int round = 0; round < 8 && ScrollView::RaiseChanges(); ++round) Layout::RunPendingLayouts();
}

}  // namespace tansy
