#pragma once

#include "engine/core/SceneObject.h"

namespace tansy {

/// Builds an object for a component that has no template yet, so that every panel can be shown and
/// played without one. A panel becomes a card with its name as the title, and each reference among
/// its fields gets an object of that name. The look of a widget is the template `Plain<Component>`
/// in content/templates/plain. A component with a template of its own name uses that template.
class PlainLayout {
 public:
  /// Returns a complete prototype, which never joins the scene and is only copied.
  static Ref<SceneObject> Build(const ComponentType& type);
};

}  // namespace tansy
