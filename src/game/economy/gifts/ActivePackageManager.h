#pragma once

#include <cstdint>
#include <vector>

#include "base/OrderedMap.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

/// The gift packs that events have made available, grouped by the kind of event. Each event adds and removes
/// its own packs.
class ActivePackageManager : public Singleton<ActivePackageManager> {
 public:
  enum class ActiveType : int32_t { none, ThemeTask, Chessboard };

  OrderedMap<ActiveType, std::vector<int32_t>> ActivePackageDict;

  /// Adds the packs of an event. Returns false and changes nothing if this kind of event already has packs.
  bool AddPackageByList(ActiveType type, const std::vector<int32_t>& ids) {
    if (ActivePackageDict.Has(type)) return false;
    ActivePackageDict.Add(type, ids);
    return true;
  }
  /// Removes the packs of an event. Returns false if there were none.
  bool RemoveActivePackage(ActiveType type) { return ActivePackageDict.Remove(type); }
  bool ChickActivePackage(ActiveType type) const { return ActivePackageDict.Has(type); }
};

}  // namespace tansy
