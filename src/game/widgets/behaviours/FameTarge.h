#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// Requests 60 frames per second. Unused by this game.
class FameTarge : public Component {
 public:
  void OnBegin() override;
};

}  // namespace tansy
