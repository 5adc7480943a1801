#pragma once

#include <string>

#include "base/OrderedMap.h"
#include "base/RunState.h"

namespace tansy {

/// Settings for whole maps, by the name of the map. The table is never loaded, so all lists stay empty.
/// Unused by this game.
class MapConfig {
 public:
  static MapConfig& Current() { return *current_; }

  OrderedMap<std::string, std::string> CarRacingMapPos;
  OrderedMap<std::string, std::string> CarRacingHideMapGO;
  OrderedMap<std::string, std::string> BonusLevelMapAnimalArea;

  void Init();

 private:
  static inline RunState<MapConfig> current_;
};

}  // namespace tansy
