#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// Makes its object grow and shrink a little, without end. Unused by this game.
class ButtonBreath : public Component {
 public:
  void OnActivate() override;
  void OnDeactivate() override;
};

}  // namespace tansy
