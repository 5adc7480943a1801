#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// Stands in the scene where one looks at the board: opens one of its own, with a thing for
/// each state that the info bar tells about, and all helpers and guests.
class BoardGallery : public Component {
 public:
  void OnBegin() override;
};

}  // namespace tansy
