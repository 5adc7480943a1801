#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// Fills the cells in the developers' gallery scenes with sample data. Developers then see each cell that
/// panels share in all its states.
class CellGallery : public Component {
 public:
  void OnBegin() override;
};

}  // namespace tansy
