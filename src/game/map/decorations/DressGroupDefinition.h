#pragma once

#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "base/RunState.h"

namespace tansy {

/// Which objects of the map show a decoration, and which its preview. By the id of the
/// place that is decorated.
class DressGroupDefinition {
 public:
  using ObjectIds = OrderedMap<std::string, std::vector<std::string>>;

  static void Init();

  static inline RunState<ObjectIds> DressObjsDict;
  static inline RunState<ObjectIds> PreDressObjsDict;
};

}  // namespace tansy
