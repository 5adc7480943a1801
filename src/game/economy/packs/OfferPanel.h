#pragma once

#include <functional>

#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

/// The base of the panels that offer something to take. An offer ends once, by a tap or because its
/// time is over, whichever comes first: two taps in one frame take one pack, and nothing can be taken
/// before the panel shows it or while the panel leaves.
class OfferPanel : public UIPanelBase {
 public:
  /// Waits for the next whole second.
  float timer = 0;
  void OnFrame() override;

 protected:
  /// The panel is filled: what it shows can be taken.
  void Open();
  bool IsOpen() const { return isOpen_ && !IsHiding; }
  /// True for the one caller that ends the offer.
  bool TryEnd();
  /// A tap on the button clicks, and takes the offer if it is still there.
  void TakeBy(const Ref<Button>& button, std::function<void()> take);
  /// Leaves when the player has seen what happened.
  void HideAfter(float seconds);
  /// Once a second while the offer is open.
  virtual void OnSecond() {}

 private:
  Routine Leave(float seconds);

  bool isOpen_ = false;
  RoutineHandle leaving_;
};

}  // namespace tansy
