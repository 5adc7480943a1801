#pragma once

#include <string>

#include "engine/core/Component.h"

namespace tansy {

/// A position on the map at which the star of a task or the mark for decorations is shown. Its id is the name
/// of its object.
class MapIndicatorObject : public Component {
 public:
  std::string id;

  void OnCreate() override { id = Name(); }
};

}  // namespace tansy
