#pragma once

#include <any>
#include <cstdint>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "base/RunState.h"
#include "game/shell/tables/RowsById.h"

namespace tansy {

class UserModel;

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
  /// Higher ones are filled first; no column gives it.
  int32_t order = 0;

  /// Something happens here before the story opens it.
  bool HasInactive() const {
    return !(CutsceneIds_Inactive.empty() && sActions_Inactive.empty() && mActions_Inactive.empty());
  }
  // Each draws among those before or after the story has opened it; empty when there are none.
  std::string GetRandomCutsceneId(bool active) const;
  std::string GetRandomSAction(bool active) const;
  std::string GetRandomMAction(bool active) const;
};

class MapPointConfig {
 public:
  static MapPointConfig& Current() { return *current_; }

  using ItemRef = std::shared_ptr<const MapPointItem>;
  RowsById<MapPointItem> items;

  void Init();
  /// None for an unknown id.
  ItemRef GetItem(const std::string& id) const { return items.Get(id); }
  /// Whether the story has opened it. Remembered until a task changes; false for an unknown id.
  bool ItemIsActive(const std::string& id, UserModel& user);
  void OnUserTaskChanged(const std::any&) { _itemsIsActive.clear(); }

 private:
  std::unordered_map<std::string, bool> _itemsIsActive;

  static inline RunState<MapPointConfig> current_;
};

}  // namespace tansy
