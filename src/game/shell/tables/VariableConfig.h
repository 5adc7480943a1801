#pragma once

#include <string>
#include <vector>

#include "base/Members.h"
#include "base/OrderedMap.h"
#include "base/RunState.h"

namespace tansy {

/// What a product segment changes in one column of a table: (value + add) * mul. A `mul`
/// that is left out counts 0.
struct VariableConfigItem {
  std::string target;
  float add = 0;
  float mul = 0;
  MEMBERS(VariableConfigItem, target, add, mul)
};

/// Lets groups of players try other numbers than the tables have. Only rows whose kind
/// words hold "Con" take part.
class VariableConfig {
 public:
  static bool TryGetVariableConfigItem(const std::string& configKey, const std::string& varKey,
                                       VariableConfigItem& item);
  /// Rounded up.
  static int GetCachedVariableInt(const std::string& configKey, const std::string& varKey, int originValue,
                                  const std::vector<std::string>& sameKind);
  static float GetCachedVariableFloat(const std::string& configKey, const std::string& varKey,
                                      float originValue, const std::vector<std::string>& sameKind);

 private:
  using Items = OrderedMap<std::string, VariableConfigItem>;
  /// By table; found once, then kept for the run.
  static inline RunState<OrderedMap<std::string, Items>> variablConfigCacheDic;
};

}  // namespace tansy
