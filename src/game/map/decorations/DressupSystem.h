#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// The decorations that the player owns and has chosen.
class DressupSystem : public Singleton<DressupSystem> {
 public:
  /// By the id of the place that is decorated.
  OrderedMap<std::string, int32_t> saveDressIndexDict;
  OrderedMap<std::string, std::vector<int32_t>> saveOwnIndexDict;

  void InitSystem();
  /// The player now owns the decoration of that board item, if it has one.
  void GetDress(const std::string& templateName);
  bool GetDressInfoByMergeItemName(const std::string& templateName, std::string& indicatorId,
                                   int32_t& look) const;
  /// Points of the map where a decoration now stands, so that nobody can go there.
  std::vector<std::string> CurNeedEliminatePoint() const;
};

}  // namespace tansy
