#pragma once

#include <string>

#include "engine/core/Component.h"

namespace tansy {

/// A place on the map where the player can do a task or choose a decoration. The star of the task or the mark
/// for decorations is shown there. The id of the place is the name of its object.
class MapIndicatorObject : public Component {
 public:
  std::string id;

  void OnCreate() override { id = Name(); }
};

}  // namespace tansy
