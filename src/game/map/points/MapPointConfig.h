#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/RunState.h"
#include "game/shell/tables/RowsById.h"

namespace tansy {

/// A spot of the map where characters do something, before and after the story opens it.
struct MapPointItem {
  std::string id;
  /// The point is open when all of these tasks are finished.
  std::vector<std::string> activeTasks;
  std::vector<std::string> CutsceneIds_Active;
  std::vector<std::string> CutsceneIds_Inactive;
  std::vector<std::string> sActions_Active;
  std::vector<std::string> sActions_Inactive;
  std::vector<std::string> mActions_Active;
  std::vector<std::string> mActions_Inactive;
  int32_t mMaxCount_Active = 0;
  int32_t mMaxCount_Inactive = 0;
  std::string areaId;
};

class MapPointConfig {
 public:
  static MapPointConfig& Current() { return *current_; }

  using ItemRef = std::shared_ptr<const MapPointItem>;
  RowsById<MapPointItem> items;

  void Init();
  /// None for an unknown id.
  ItemRef GetItem(const std::string& id) const { return items.Get(id); }

 private:
  static inline RunState<MapPointConfig> current_;
};

}  // namespace tansy
