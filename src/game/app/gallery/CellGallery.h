#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// Fills the developers' gallery scenes with the shared cells in all their states, as panels show them.
class CellGallery : public Component {
 public:
  void OnBegin() override;
};

}  // namespace tansy
