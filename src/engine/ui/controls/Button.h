#pragma once

#include "base/Delegate.h"
#include "engine/ui/controls/Selectable.h"

namespace tansy {

/// A button that raises `Clicked` when it is tapped. All listeners are called, in
/// the order in which they were added, even if one of them disables the button.
class Button final : public Pressable {
 public:
  Multicast<> Clicked;

  void OnTap(PointerEvent& event) override;
};

}  // namespace tansy
