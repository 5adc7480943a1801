#pragma once

#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "base/RunState.h"

namespace tansy {

/// The objects of the map that show a decoration, and those that show its preview. Filled from the table
/// "DressupGroup"; the key is the id of the decorated place.
class DressGroupDefinition {
 public:
  using ObjectIds = OrderedMap<std::string, std::vector<std::string>>;

  static void Init();

  static inline RunState<ObjectIds> DressObjsDict;
  static inline RunState<ObjectIds> PreDressObjsDict;
};

}  // namespace tansy
