#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// Makes its object pulse: it grows and shrinks a little, again and again. Unused by this game.
class ButtonBreath : public Component {
 public:
  void OnActivate() override;
  void OnDeactivate() override;
};

}  // namespace tansy
