#include "engine/core/Clock.h"
#include "engine/ui/Interface.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/layout/Layout.h"

namespace tansy {

void Interface::Arrange() {
  Layout::Settle();
  ScrollView::MoveAll(Clock::UnscaledDt());
  // Lists fill while they are told that they moved; what they made is laid out in
  // the same frame and may move them again. One that never comes to an end goes on
  // in the next frame.
  for (int round = 0; round < 8 && ScrollView::TellChanges(); ++round) Layout::Settle();
}

}  // namespace tansy
