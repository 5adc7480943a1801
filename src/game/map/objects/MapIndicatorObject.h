#pragma once

#include <string>

#include "engine/core/Component.h"

namespace tansy {

/// A place of the map that stars and marks hang on. Its id is its object's name.
class MapIndicatorObject : public Component {
 public:
  std::string id;

  void OnCreate() override { id = Name(); }
};

}  // namespace tansy
