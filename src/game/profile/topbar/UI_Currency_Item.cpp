/*
 * Displays one amount and lets it roll to a new value within `RollSeconds`. `ShowCount` records
 * what is on screen, and the next roll starts from there. Cells for energy also follow the
 * countdown event while they are active.
 */
#include "game/profile/topbar/UI_Currency_Item.h"

#include <cmath>
#include <utility>

#include "base/Format.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/wallet/Currencies.h"

namespace tansy {

COMPONENT(UI_Currency_Item)
MEMBERS_OF(UI_Currency_Item, currentCurrencyID, lbl_Count, lbl_EnergyRefreshCountDown, imgCountDown)

namespace {

constexpr float RollSeconds = 1;

}  // namespace

void UI_Currency_Item::SetCurrencyInfo(int value) {
  // Start from the number on screen, even in the middle of a roll, and stop the old roll so that
  // two don't write to the label.
  sValue = shownAmount_;
  roll_.Stop();
  if (!std::exchange(is_fir, true)) return ShowCount(value);
  // Animate a fraction from 0 to 1, and calculate the displayed amount from it. The amount itself can't be
  // animated, because a float can't represent all digits of a large number.
  const double distance = static_cast<double>(value) - sValue;
  roll_ = Tween::Value(0, 1, RollSeconds, this, [this, distance](float share) {
    // From 100 to 250, a share of 0.5 gives 175. A share of 1 gives exactly the new value.
    ShowCount(static_cast<int>(sValue + std::floor(distance * static_cast<double>(share))));
  });
}

void UI_Currency_Item::ShowCount(int count) {
  shownAmount_ = count;
  lbl_Count->SetText(Format("{0:n0}", count));
}

void UI_Currency_Item::OnActivate() {
  if (currentCurrencyID != CurrencyID::Energy) return;
  GameManager::UpdateEnergyCountDownEvent->Add(this, &UI_Currency_Item::UpdateCountDown);
}

void UI_Currency_Item::OnDeactivate() {
  // Also runs for cells that never added the handler.
  GameManager::UpdateEnergyCountDownEvent->Remove(this, &UI_Currency_Item::UpdateCountDown);
}

void UI_Currency_Item::UpdateCountDown() {
  if (currentCurrencyID != CurrencyID::Energy || !lbl_EnergyRefreshCountDown) return;
  const bool isComing = Currencies::StartCountDown();
  imgCountDown->SetActive(isComing);
  if (!isComing) return;
  timeSpan = Currencies::NextAddEnergyDate();
  lbl_EnergyRefreshCountDown->SetText(Format("{0:00}:{1:00}", timeSpan.Minutes(), timeSpan.Seconds()));
}

}  // namespace tansy
