#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// A scene component for checking how order cards look. The scene contains several strips, which are rows of
/// cards like the one above the board (see `SmoothTweenScrollRectExtend`). This component fills them with
/// cards of orders in different states.
class OrderGallery : public Component {
 public:
  void OnBegin() override;
};

}  // namespace tansy
