#pragma once

#include "engine/core/Component.h"

namespace tansy {

/// Used in the gallery scenes, in which developers look at the game's widgets. Shows the widgets that stay
/// hidden until a feature of the game shows them. The component belongs on a parent of these widgets.
class WidgetGallery : public Component {
 public:
  void OnBegin() override;
};

}  // namespace tansy
