#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/shell/tables/RowsById.h"

namespace tansy {

class UserModel;

/// A row of the table "AreaConfig": an area of the map.
struct AreaItem {
  std::string id;
  std::vector<MergeRewardItem> ItemRewardList;
  /// The area is finished when all of these tasks are finished.
  std::vector<std::string> finishTasks;
  std::vector<std::string> charactors;
  /// The area opens when one of these tasks is finished. Empty for an area that is open from the start.
  std::vector<std::string> activeTask;
  int32_t order = 0;
  /// Name of the map that the area belongs to.
  std::string MapType;
  bool showAtlas = false;
  std::string picName;
  std::string key_Title;
  std::string key_Desc;
  std::string key_Desc_Task;
  int32_t listIndex = 0;

  bool IsActive(UserModel& user) const;
  bool IsFinished(UserModel& user) const;
  /// Returns the name of the area's template.
  std::string UnlockResourceName() const { return id + "Prefab"; }
  std::string UnlockResourcePath() const {
    return "Other/Addon/environment/Areas/" + UnlockResourceName() + "/" + UnlockResourceName();
  }

  // --- Unused by this game -------------------------------------------------------------------

  std::string LockResourcePath() const { return "Other/Addon/environment/Areas/" + id + "Lock"; }
  /// Always false, since all areas ship with the game.
  static bool HasUnlockMissingAsset() { return false; }
  /// Returns the main fields as a JSON object.
  std::string GetJsonData() const;
  std::string ToString() const;
};

class AreaConfig {
 public:
  static AreaConfig& Current() { return *current_; }

  using AreaRef = std::shared_ptr<const AreaItem>;
  /// All areas, sorted by `order`.
  std::vector<AreaRef> items;
  RowsById<AreaItem> itemDic;
  OrderedMap<std::string, std::vector<AreaRef>> mapDic;
  /// The first area of each map, by the name of the map. A map is open if its first area is open.
  OrderedMap<std::string, AreaRef> mapEntrance;

  void Init();
  /// Returns null for an unknown id.
  AreaRef GetItem(const std::string& id) const { return itemDic.Get(id); }
  bool IsEntrance(const AreaItem& area) const {
    const AreaRef* const entrance = mapEntrance.Find(area.MapType);
    return entrance && (*entrance)->id == area.id;
  }
  /// Always false, since all areas ship with the game. Unused by this game.
  static bool IsFrontAssetsMissing(const AreaItem& /*area*/) { return false; }

 private:
  static inline RunState<AreaConfig> current_;
};

}  // namespace tansy
