#pragma once

#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "base/RunState.h"

namespace tansy {

/// The map objects that show the decoration of a place, from the table "DressupGroup".
class DressGroupDefinition {
 public:
  /// For the id of each place, the ids of its map objects.
  using ObjectIds = OrderedMap<std::string, std::vector<std::string>>;

  static void Init();

  /// The objects that show the decoration that the player has chosen.
  static inline RunState<ObjectIds> DressObjsDict;
  /// The objects that show a decoration during its preview.
  static inline RunState<ObjectIds> PreDressObjsDict;
};

}  // namespace tansy
