#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// Used in the gallery scenes, in which developers look at the cells that several panels use. Fills these
/// cells with sample data, so that each of their states can be seen.
class CellGallery : public Component {
 public:
  void OnBegin() override;
};

}  // namespace tansy
