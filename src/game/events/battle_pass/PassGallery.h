#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// Stands in the scene where one looks at the monthly pass: each of its buttons leads a step on, and
/// opens the panel.
class PassGallery : public Component {
 public:
  void OnBegin() override;
};

}  // namespace tansy
