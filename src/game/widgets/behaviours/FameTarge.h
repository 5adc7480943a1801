#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// Asks for sixty pictures in a second.
class FameTarge : public Component {
 public:
  void OnBegin() override;
};

}  // namespace tansy
