#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/RunState.h"
#include "game/shell/tables/RowsById.h"

namespace tansy {

class UserModel;

/// A row of the table "ObjectConfig": an object of the map.
struct MapObjectItem {
  std::string id;
  std::vector<std::string> activeTasks;
  std::string areaId;
  /// Id of the object's looks in the table "SkinConfig". Empty if the object has only one look.
  std::string skinId;
  std::string clickAnim;
  std::string clickPointId;
  /// The object is hidden until one of these tasks is finished. Ignored if `hideAfterTask` has entries.
  std::vector<std::string> showAfterTask;
  /// The object is hidden after one of these tasks is finished.
  std::vector<std::string> hideAfterTask;

  // Always true. To find out whether the object is visible, call `IsShow_New`.
  // Unused by this game.
  bool IsActive(const UserModel&) const { return true; }
  bool IsShow(const UserModel&) const { return true; }
  /// Whether the object is visible at the user's point of the story.
  bool IsShow_New(UserModel& user) const;
  /// Returns the name of the template of a look, such as "Well_0".
  std::string SkinPath(int32_t index) const { return id + "_" + std::to_string(index); }
  /// Returns the name of the template that shows a look without its entrance animation, such as
  /// "Well_0_fixed". If there is no such template, returns the name of the normal one.
  std::string FinishedSkinPath(int32_t index) const;

  // --- Unused by this game -------------------------------------------------------------------

  /// Returns the path of the look of a character.
  std::string CharactorSkinPath(int32_t index) const {
    return "Other/Addon/environment/CharactorSkins/" + SkinPath(index);
  }
  /// Returns the path of the skeletal animation of a look.
  std::string SkinSkeletalPath(int32_t index) const;
  std::string ToString() const;
};

class MapObjectConfig {
 public:
  static MapObjectConfig& Current() { return *current_; }

  using ItemRef = std::shared_ptr<const MapObjectItem>;
  RowsById<MapObjectItem> items;

  void Init();
  /// Returns null for an unknown id.
  ItemRef GetItem(const std::string& id) const { return items.Get(id); }
  /// Returns the ids of all objects. Unused by this game.
  std::vector<std::string> GetItemKeys() const;

 private:
  static inline RunState<MapObjectConfig> current_;
};

}  // namespace tansy
