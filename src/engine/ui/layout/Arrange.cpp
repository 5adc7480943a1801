#include "engine/core/Clock.h"
#include "engine/ui/Interface.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/layout/Layout.h"

namespace tansy {

void Interface::Arrange() {
  Layout::Settle();
  ScrollView::MoveAll(Clock::UnscaledDt());
  // Lists create cells when they are notified that they have moved. These cells are laid out in the
  // same frame, which may move the lists again. A list that never settles continues in the next frame.
  for (int round = 0; round < 8 && ScrollView::TellChanges(); ++round) Layout::Settle();
}

}  // namespace tansy
