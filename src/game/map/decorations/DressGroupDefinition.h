#pragma once

#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "base/RunState.h"

namespace tansy {

/// The ids of the map objects that change their look when the player decorates a place (`DressObjsDict`) or
/// previews a decoration there (`PreDressObjsDict`), by the id of the place. From the table "DressupGroup".
class DressGroupDefinition {
 public:
  using ObjectIds = OrderedMap<std::string, std::vector<std::string>>;

  static void Init();

  static inline RunState<ObjectIds> DressObjsDict;
  static inline RunState<ObjectIds> PreDressObjsDict;
};

}  // namespace tansy
