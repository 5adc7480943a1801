#pragma once

#include "engine/core/Component.h"

namespace tansy {

class Button;

/// Disables a button for two seconds after each tap, so that it can't be tapped twice by accident. Purchases
/// use `TapRest` instead. Unused by this game.
class ButtonOnlyOnceClick : public Component {
 public:
  Ref<Button> Btn;

  void OnCreate() override;
  void OnClick();
  void CanClick();

  HAS_MEMBERS(ButtonOnlyOnceClick)
};

}  // namespace tansy
