#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// Stands in the scene where one looks at the cells, and shows each of them in its states, as
/// panels do.
class CellGallery : public Component {
 public:
  void OnBegin() override;
};

}  // namespace tansy
