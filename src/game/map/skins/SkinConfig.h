#pragma once

#include <cstdint>
#include <memory>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "game/shell/tables/RowsById.h"

namespace tansy {

class UserModel;

/// One look of some objects of the map.
struct SkinItem {
  std::string id;
  int32_t index = 0;
  /// The objects that change together.
  std::vector<std::string> objs;
  int32_t unlockByVisit = 1;
  bool initFree = false;
  /// 0 for a look that belongs to whoever has the first one.
  int32_t coinCost = 30;
  std::string icon = "EntranceCouch_0";

  /// "Couch_2".
  std::string GetKey() const;
  /// The empty id and 0 for a text that is no key.
  static std::pair<std::string, int32_t> GetIdAndIndex(const std::string& key);
  static void GetItemKeyByKey(const std::string& key, std::string& id, int32_t& index);
};

/// Skins of which a player gets three, drawn anew in every run.
struct SkinGroupItem {
  std::string id;
  std::vector<std::string> skinIds;
  /// Every three that go together.
  std::vector<std::set<int32_t>> AllIndexGroups;

  /// `excluded` holds pairs that never go together.
  void GenerateAllIndexGroups(const std::vector<int32_t>& indexes,
                              const std::vector<std::pair<int32_t, int32_t>>& excluded);
  /// Empties the set, then puts three into it, if there are any.
  void RandomIndexGroups(std::set<int32_t>& indexes) const;
};

/// The tables of the looks.
class SkinConfig {
 public:
  static SkinConfig& Current() { return *current_; }

  using ItemRef = std::shared_ptr<const SkinItem>;
  OrderedMap<std::string, std::vector<ItemRef>> items;
  RowsById<SkinGroupItem> groupItems;
  OrderedMap<std::string, std::string> _skinIdToGroupId;

  void Init();
  std::vector<ItemRef> GetItems(const std::string& skinId) const;
  /// None for an unknown id, index or key.
  ItemRef GetItem(const std::string& skinId, int32_t index) const;
  ItemRef GetItem(const std::string& key) const;
  std::shared_ptr<const SkinGroupItem> GetGroupItems(const std::string& groupId) const {
    return groupItems.Get(groupId);
  }
  /// Empty for a skin that is in no group.
  std::string GetGroupIdBySkinId(const std::string& skinId) const;
  bool CanEdit(const std::string& skinId) const { return GetItems(skinId).size() > 1; }
  bool IsActive(const std::string& skinId, const UserModel& user) const;

 private:
  static inline RunState<SkinConfig> current_;
};

}  // namespace tansy
