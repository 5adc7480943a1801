#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// Opens a board for checking the info bar. The board contains items in different states, such as locked or
/// in a bubble, and items that belong to no chain.
class BoardGallery : public Component {
 public:
  void OnBegin() override;
};

}  // namespace tansy
