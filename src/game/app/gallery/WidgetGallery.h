#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// Shows widgets in the developers' gallery scenes that would otherwise only appear when a feature of the
/// game calls them. The component belongs on a parent of these widgets.
class WidgetGallery : public Component {
 public:
  void OnBegin() override;
};

}  // namespace tansy
