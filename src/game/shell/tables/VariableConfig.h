#pragma once

#include <string>
#include <vector>

#include "base/Members.h"
#include "base/OrderedMap.h"
#include "base/RunState.h"

namespace tansy {

/// A change to one column of a table for a product segment: (value + add) * mul. A missing `mul` counts as 0.
struct VariableConfigItem {
  std::string target;
  float add = 0;
  float mul = 0;
  MEMBERS(VariableConfigItem, target, add, mul)
};

/// Changes numbers of the tables for some groups of players, so that different values can be compared. Only
/// applies to rows whose kinds include "Con".
class VariableConfig {
 public:
  static bool TryGetVariableConfigItem(const std::string& configKey, const std::string& varKey,
                                       VariableConfigItem& item);
  /// Returns the changed value, rounded up; `originValue` if there is no change.
  static int GetCachedVariableInt(const std::string& configKey, const std::string& varKey, int originValue,
                                  const std::vector<std::string>& sameKind);
  static float GetCachedVariableFloat(const std::string& configKey, const std::string& varKey,
                                      float originValue, const std::vector<std::string>& sameKind);

 private:
  using Items = OrderedMap<std::string, VariableConfigItem>;
  /// Changes by table and column. Loaded when first needed, then kept until the game ends.
  static inline RunState<OrderedMap<std::string, Items>> variablConfigCacheDic;
};

}  // namespace tansy
