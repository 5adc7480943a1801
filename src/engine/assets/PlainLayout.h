#pragma once

#include "engine/core/SceneObject.h"

namespace tansy {

/// Lays out what nobody has laid out yet, so that every panel can be shown and played
/// from its first day on: a card with the panel's name, and for each reference among
/// its fields an object of that name that has what the field asks for. How a widget
/// looks is a template in the content's "plain" folder, named like its component; a
/// component that has a template of its own gets that one.
class PlainLayout {
 public:
  /// A finished branch that never joins the scene.
  static Ref<SceneObject> Build(const ComponentType& type);
};

}  // namespace tansy
