#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// Stands in the scenes where one looks at the widgets, above those that only show once a
/// feature tells them to, and does that.
class WidgetGallery : public Component {
 public:
  void OnBegin() override;
};

}  // namespace tansy
