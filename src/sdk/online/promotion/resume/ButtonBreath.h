#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// Lets its object grow and shrink a little, for ever.
class ButtonBreath : public Component {
 public:
  void OnActivate() override;
  void OnDeactivate() override;
};

}  // namespace tansy
