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

/// A row of the table "MapPointConfig": what characters do at a point, before and after the story unlocks it.
struct MapPointItem {
  std::string id;
  /// The point is unlocked when all of these tasks are finished.
  std::vector<std::string> activeTasks;
  /// What the characters do: the `_Active` fields apply when the point is unlocked, the `_Inactive` fields
  /// before. The characters play one of the cut scenes. If there is none, they play an animation of
  /// `sActions` and then some of `mActions`.
  std::vector<std::string> CutsceneIds_Active;
  std::vector<std::string> CutsceneIds_Inactive;
  std::vector<std::string> sActions_Active;
  std::vector<std::string> sActions_Inactive;
  std::vector<std::string> mActions_Active;
  std::vector<std::string> mActions_Inactive;
  /// How many animations of `mActions` are played at most: `mMaxCount_Active` - 1, or `mMaxCount_Inactive`.
  int32_t mMaxCount_Active = 0;
  int32_t mMaxCount_Inactive = 0;
  std::string areaId;
  /// Points with a higher value get their characters first. Always 0 in this game.
  int32_t order = 0;

  /// Whether characters do something here before the story unlocks the point.
  bool HasInactive() const {
    return !(CutsceneIds_Inactive.empty() && sActions_Inactive.empty() && mActions_Inactive.empty());
  }
  /// Returns the id of a random cut scene for the characters at the point; empty if there is none. `active`
  /// tells whether the story has unlocked the point.
  std::string GetRandomCutsceneId(bool active) const;
  /// Returns a random animation with which the characters begin their action; empty if there is none.
  /// `active` tells whether the story has unlocked the point.
  std::string GetRandomSAction(bool active) const;
  /// Returns a random animation with which the characters continue their action; empty if there is none.
  /// `active` tells whether the story has unlocked the point.
  std::string GetRandomMAction(bool active) const;
};

class MapPointConfig {
 public:
  static MapPointConfig& Current() { return *current_; }

  using ItemRef = std::shared_ptr<const MapPointItem>;
  RowsById<MapPointItem> items;

  void Init();
  /// Returns null for an unknown id.
  ItemRef GetItem(const std::string& id) const { return items.Get(id); }
  /// Whether the story has unlocked the point; false for an unknown id. Cached until the state of a task
  /// changes.
  bool ItemIsActive(const std::string& id, UserModel& user);
  void OnUserTaskChanged(const std::any&) { _itemsIsActive.clear(); }

 private:
  std::unordered_map<std::string, bool> _itemsIsActive;

  static inline RunState<MapPointConfig> current_;
};

}  // namespace tansy
