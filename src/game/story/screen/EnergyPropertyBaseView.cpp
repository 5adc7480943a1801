/*
 * Connects an energy counter to the events of its delayed amounts, and leaves its visibility and
 * pressable state to a temporary `CounterCell`.
 */
#include "game/story/screen/EnergyPropertyBaseView.h"

#include "game/story/screen/CounterCell.h"

namespace tansy {

COMPONENT(EnergyPropertyBaseView)
MEMBERS_OF(EnergyPropertyBaseView, effectView, plusView, icon)

void EnergyPropertyBaseView::OnCreate() {
  // The method is virtual, so a subclass's override is what runs.
  onDelayComplete.Add(this, &EnergyPropertyBaseView::PlayArrivedAni);
  onDelayInfoChanged.Add(this, &EnergyPropertyBaseView::UpdateView);
  // Without this callback, a counter with a hidden plus button would stay pressable after its show
  // animation.
  effectView->actionFinishCallback = {this, &EnergyPropertyBaseView::ButtonActionFinishCallback};
}

void EnergyPropertyBaseView::OnPramasChanged(bool showPlus, bool show, bool shownBefore) {
  CounterCell{effectView, plusView}.UpdateVisibility(showPlus, show, shownBefore);
}

void EnergyPropertyBaseView::ButtonActionFinishCallback(bool interrupted) {
  CounterCell{effectView, plusView}.ActionFinished(interrupted);
}

}  // namespace tansy
