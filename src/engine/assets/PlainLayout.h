#pragma once

#include "engine/core/SceneObject.h"

namespace tansy {

/// Builds an object for a component that has no template yet, so that every panel can be shown and played
/// without one. A panel becomes a card with its name as the title. For each field that refers to an object or
/// component, an object with the field's name is created. It is a copy of a template: for a field of type
/// Button, this is "PlainButton" in content/templates/plain, or "Button" if "PlainButton" doesn't exist.
class PlainLayout {
 public:
  /// Returns a complete prototype, which never joins the scene and is only copied.
  static Ref<SceneObject> Build(const ComponentType& type);
};

}  // namespace tansy
