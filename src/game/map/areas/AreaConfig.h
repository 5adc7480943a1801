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

/// One area of the map.
struct AreaItem {
  std::string id;
  std::vector<MergeRewardItem> ItemRewardList;
  /// The area is finished when all of these tasks are.
  std::vector<std::string> finishTasks;
  std::vector<std::string> charactors;
  /// One of these tasks opens it; without any it is open from the start.
  std::vector<std::string> activeTask;
  int32_t order = 0;
  /// The name of its map.
  std::string MapType;
  bool showAtlas = false;
  std::string picName;
  std::string key_Title;
  std::string key_Desc;
  std::string key_Desc_Task;
  int32_t listIndex = 0;

  bool IsActive(UserModel& user) const;
  bool IsFinished(UserModel& user) const;
  /// The template of the area.
  std::string UnlockResourceName() const { return id + "Prefab"; }
  std::string UnlockResourcePath() const {
    return "Other/Addon/environment/Areas/" + UnlockResourceName() + "/" + UnlockResourceName();
  }
};

/// The table of the areas.
class AreaConfig {
 public:
  static AreaConfig& Current() { return *current_; }

  using AreaRef = std::shared_ptr<const AreaItem>;
  /// By `order`.
  std::vector<AreaRef> items;
  RowsById<AreaItem> itemDic;
  OrderedMap<std::string, std::vector<AreaRef>> mapDic;
  /// The first area of each map. Whoever may enter it may enter the map.
  OrderedMap<std::string, AreaRef> mapEntrance;

  void Init();
  /// None for an unknown id.
  AreaRef GetItem(const std::string& id) const { return itemDic.Get(id); }
  bool IsEntrance(const AreaItem& area) const {
    const AreaRef* const entrance = mapEntrance.Find(area.MapType);
    return entrance && (*entrance)->id == area.id;
  }

 private:
  static inline RunState<AreaConfig> current_;
};

}  // namespace tansy
