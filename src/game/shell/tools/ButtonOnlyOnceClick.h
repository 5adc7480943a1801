#pragma once

#include "engine/core/Component.h"

namespace tansy {

class Button;

/// Keeps a button from being tapped twice in a hurry: after each tap it rests for two seconds.
class ButtonOnlyOnceClick : public Component {
 public:
  Ref<Button> Btn;

  void OnCreate() override;
  void OnClick();
  void CanClick();

  HAS_MEMBERS(ButtonOnlyOnceClick)
};

}  // namespace tansy
