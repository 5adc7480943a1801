#pragma once

#include <cstdint>
#include <vector>

#include "base/OrderedMap.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// The packs that events have made available, by the kind of the event. Each event sees to its own.
class ActivePackageManager : public Singleton<ActivePackageManager> {
 public:
  enum class ActiveType : int32_t { none, ThemeTask, Chessboard };

  OrderedMap<ActiveType, std::vector<int32_t>> ActivePackageDict;

  /// False when the kind has packs already, which it then keeps.
  bool AddPackageByList(ActiveType type, const std::vector<int32_t>& ids) {
    if (ActivePackageDict.Has(type)) return false;
    ActivePackageDict.Add(type, ids);
    return true;
  }
  /// False when there were none.
  bool RemoveActivePackage(ActiveType type) { return ActivePackageDict.Remove(type); }
  bool ChickActivePackage(ActiveType type) const { return ActivePackageDict.Has(type); }
};

}  // namespace tansy
