#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/RunState.h"
#include "game/shell/tables/RowsById.h"

namespace tansy {

class UserModel;

/// One object of the map, as the table "ObjectConfig" has it.
struct MapObjectItem {
  std::string id;
  std::vector<std::string> activeTasks;
  std::string areaId;
  /// Empty for an object that has only one look.
  std::string skinId;
  std::string clickAnim;
  std::string clickPointId;
  /// The tasks after which it shows and goes.
  std::vector<std::string> showAfterTask;
  std::vector<std::string> hideAfterTask;

  bool IsActive(const UserModel&) const { return true; }
  bool IsShow(const UserModel&) const { return true; }
  /// Whether the story shows it now.
  bool IsShow_New(UserModel& user) const;
  /// The template of a look: "Well_0".
  std::string SkinPath(int32_t index) const { return id + "_" + std::to_string(index); }
  /// The one for a look that isn't seen coming together, "Well_0_fixed", where it has one of its own.
  std::string FinishedSkinPath(int32_t index) const;
};

class MapObjectConfig {
 public:
  static MapObjectConfig& Current() { return *current_; }

  using ItemRef = std::shared_ptr<const MapObjectItem>;
  RowsById<MapObjectItem> items;

  void Init();
  /// None for an unknown id.
  ItemRef GetItem(const std::string& id) const { return items.Get(id); }

 private:
  static inline RunState<MapObjectConfig> current_;
};

}  // namespace tansy
