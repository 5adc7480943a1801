#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// Asks for sixty pictures in a second. No template of this game has one.
class FameTarge : public Component {
 public:
  void OnBegin() override;
};

}  // namespace tansy
