/*
 * Adds a fading label with the spent stars to the counter that the base class runs. `Decrease`
 * restarts the label and enables the component, `OnFrame` fades and hides it, and `IsBusy` keeps
 * frames coming until then.
 */
#include "game/story/screen/StarPropertyView.h"

#include "engine/ui/Text.h"
#include "game/story/user/UserModel.h"

namespace tansy {

COMPONENT(StarPropertyView)
DERIVED_MEMBERS_OF(StarPropertyView, NumberPropertyView, decreaseNumEff, dereaseAlphaCurve)

namespace {

constexpr float DecreaseSeconds = 2;

}  // namespace

int StarPropertyView::StoredAmount(UserModel& user) const { return user.Stars().Star(); }

void StarPropertyView::OnCreate() {
  decreaseNumEff->Object().SetActive(false);
  NumberPropertyView::OnCreate();
}

void StarPropertyView::Decrease(int amount) {
  if (amount <= 0) return;
  dereaseTime = 0;
  decreaseNumEff->SetText(std::to_string(-amount));
  decreaseNumEff->SetAlpha(0);
  decreaseNumEff->Object().SetActive(true);
  SetEnabled(true);
}

// The base `OnFrame` disables the component by this result, so a visible label must count as busy
// even without delayed amounts.
bool StarPropertyView::IsBusy() const {
  return NumberPropertyView::IsBusy() || decreaseNumEff->Object().ActiveSelf();
}

void StarPropertyView::OnFrame() {
  NumberPropertyView::OnFrame();
  if (!decreaseNumEff->Object().ActiveInScene()) return;
  dereaseTime += Clock::Dt();
  // The curve takes a share of the duration: after 0.5 seconds it is read at 0.5 / 2 = 0.25.
  decreaseNumEff->SetAlpha(dereaseAlphaCurve.Evaluate(dereaseTime / DecreaseSeconds));
  if (dereaseTime >= DecreaseSeconds) decreaseNumEff->Object().SetActive(false);
}

}  // namespace tansy
