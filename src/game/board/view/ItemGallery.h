#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// A scene component for checking how the marks of items look. Copies its first child for each state that an
/// item on the board can be in.
class ItemGallery : public Component {
 public:
  void OnBegin() override;
};

}  // namespace tansy
