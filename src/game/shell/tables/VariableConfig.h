#pragma once

#include <string>
#include <vector>

#include "base/Members.h"
#include "base/OrderedMap.h"
#include "base/RunState.h"

namespace tansy {

/// A change that the remote configuration makes to the numbers in the column `target` of a table. The new
/// number is (old number + `add`) * `mul`. If `mul` is missing, it counts as 0, and the new number is
/// therefore 0.
struct VariableConfigItem {
  std::string target;
  float add = 0;
  float mul = 0;
  MEMBERS(VariableConfigItem, target, add, mul)
};

/// Changes numbers of the board's items for some groups of players, so that the effects of different values
/// can be compared. Only items with "Con" in the column `SameKind` of `MergeObjectConfig` are changed.
class VariableConfig {
 public:
  static bool TryGetVariableConfigItem(const std::string& configKey, const std::string& varKey,
                                       VariableConfigItem& item);
  /// Returns `originValue` after the change that the remote configuration makes to the column `varKey` of the
  /// table `configKey`. A changed `int` is rounded up. Returns `originValue` itself if there is no such
  /// change, or if `sameKind`, the item's column `SameKind`, doesn't contain "Con".
  static int GetCachedVariableInt(const std::string& configKey, const std::string& varKey, int originValue,
                                  const std::vector<std::string>& sameKind);
  static float GetCachedVariableFloat(const std::string& configKey, const std::string& varKey,
                                      float originValue, const std::vector<std::string>& sameKind);

 private:
  using Items = OrderedMap<std::string, VariableConfigItem>;
  /// The changes from the remote configuration, by table and column. The changes for a table are loaded when
  /// they are first needed, then kept until the game ends.
  static inline RunState<OrderedMap<std::string, Items>> variablConfigCacheDic;
};

}  // namespace tansy
