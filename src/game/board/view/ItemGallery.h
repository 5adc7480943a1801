#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// Stands in the scene where one looks at the marks of items, and makes a copy of its first child
/// for each state that an item on the board can be in.
class ItemGallery : public Component {
 public:
  void OnBegin() override;
};

}  // namespace tansy
