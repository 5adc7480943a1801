#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// Shows the widgets of the developers' gallery scenes that otherwise appear only when a feature calls them.
/// It is placed on a parent of these widgets.
class WidgetGallery : public Component {
 public:
  void OnBegin() override;
};

}  // namespace tansy
