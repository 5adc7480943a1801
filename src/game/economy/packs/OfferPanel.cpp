/*
 * Guards an offer with one flag: `Open` sets it, `TryEnd` clears it, and both the buttons and the
 * second counter depend on it.
 */
#include "game/economy/packs/OfferPanel.h"

#include <utility>

#include "engine/core/Clock.h"
#include "game/shell/audio/AudioManager.h"
#include "game/shell/panels/UISystem.h"

namespace tansy {

void OfferPanel::Open() {
  // Cancel the delayed closing, since the panel may be opened again before it happens.
  Stop(closeRoutine_);
  isOpen_ = true;
  timer = 0;
}

// Reads and clears the flag in one step, so a second call gets false. While the panel is hiding,
// the flag isn't touched.
bool OfferPanel::TryEnd() { return !IsHiding && std::exchange(isOpen_, false); }

void OfferPanel::TakeBy(const Ref<Button>& button, std::function<void()> take) {
  if (!button) return;
  button->Clicked.Add(this, [this, take = std::move(take)] {
    AudioManager::PlayEffect(&AudioClipSO::Button);
    if (TryEnd()) take();
  });
}

void OfferPanel::HideAfter(float seconds) {
  Stop(closeRoutine_);
  closeRoutine_ = Start(CloseAfter(seconds));
}

Routine OfferPanel::CloseAfter(float seconds) {
  co_await Seconds(seconds);
  UISystem::Instance().HideUI(this);
}

void OfferPanel::OnFrame() {
  if (!IsOpen()) return;
  timer += Clock::Dt();
  if (timer < 1) return;
  // Keeps the remainder, so that seconds don't drift: 1.02 becomes 0.02, not 0.
  timer -= 1;
  OnSecond();
}

}  // namespace tansy
