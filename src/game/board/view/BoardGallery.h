#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// A scene component for checking how the board looks. Opens a board with an item for each state that the
/// info bar describes, and with all items that have no chain.
class BoardGallery : public Component {
 public:
  void OnBegin() override;
};

}  // namespace tansy
