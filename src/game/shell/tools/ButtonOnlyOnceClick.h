#pragma once

#include "engine/core/Component.h"

namespace tansy {

class Button;

/// Keeps a button from being tapped twice in a hurry: after each tap it rests for two seconds. No
/// template of this game has one: what sells something goes by `TapRest`.
class ButtonOnlyOnceClick : public Component {
 public:
  Ref<Button> Btn;

  void OnCreate() override;
  void OnClick();
  void CanClick();

  HAS_MEMBERS(ButtonOnlyOnceClick)
};

}  // namespace tansy
