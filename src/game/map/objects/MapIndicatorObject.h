#pragma once

#include <string>

#include "engine/core/Component.h"

namespace tansy {

/// A place on the map for stars and marks. Its id is the name of its object.
class MapIndicatorObject : public Component {
 public:
  std::string id;

  void OnCreate() override { id = Name(); }
};

}  // namespace tansy
