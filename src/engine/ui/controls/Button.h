#pragma once

#include "base/Delegate.h"
#include "engine/ui/controls/Selectable.h"

namespace tansy {

/// Calls its handlers when it is tapped, in the order in which they were added,
/// all of them even when the first one switches the button off.
class Button final : public Pressable {
 public:
  Multicast<> Clicked;

  void OnTap(PointerEvent& event) override;
};

}  // namespace tansy
