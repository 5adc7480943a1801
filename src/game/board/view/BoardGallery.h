#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// A scene component for checking how the board looks. Opens a board that contains an item for each state
/// that the info bar can describe, and the items that belong to no chain.
class BoardGallery : public Component {
 public:
  void OnBegin() override;
};

}  // namespace tansy
