#pragma once

#include <functional>

#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

/// The base of panels with an offer that the player can take. The offer ends when the player takes it or its
/// time is over. It can only end once, so two quick taps can't take it twice. The player can't take anything
/// before the panel is filled or while it closes.
class OfferPanel : public UIPanelBase {
 public:
  /// Seconds since the last call of `OnSecond`.
  float timer = 0;
  void OnFrame() override;

 protected:
  /// Opens the offer: from now on, the player can take it. Called when the panel is filled.
  void Open();
  bool IsOpen() const { return isOpen_ && !IsHiding; }
  /// Ends the offer. Returns false if the offer has already ended or the panel is closing.
  bool TryEnd();
  /// When the player taps the button while the offer is open, ends the offer and calls `take`. Every tap
  /// plays the click sound.
  void TakeBy(const Ref<Button>& button, std::function<void()> take);
  /// Closes the panel after a delay, so that the player can see what they got.
  void HideAfter(float seconds);
  /// Called once a second while the offer is open.
  virtual void OnSecond() {}

 private:
  Routine CloseAfter(float seconds);

  bool isOpen_ = false;
  RoutineHandle closeRoutine_;
};

}  // namespace tansy
