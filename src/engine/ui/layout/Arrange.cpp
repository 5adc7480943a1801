#include "engine/core/Clock.h"
#include "engine/ui/Interface.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/layout/Layout.h"

namespace tansy {

void Interface::Arrange() {
  Layout::Settle();
  ScrollView::MoveAll(Clock::UnscaledDt());
  // `TellChanges` notifies lists that have scrolled, and they may then create cells. `Settle` lays out these
  // cells, which may move the lists again. After 8 rounds, the rest is done in the next frame.
  for (int round = 0; round < 8 && ScrollView::TellChanges(); ++round) Layout::Settle();
}

}  // namespace tansy
