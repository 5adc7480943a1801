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

/// A row of the table "SkinConfig": one look of some objects of the map. All rows with the same `id` form a
/// skin: the looks among which the player can choose for these objects.
struct SkinItem {
  std::string id;
  int32_t index = 0;
  /// Ids of the map objects that have this look. They always change their looks together.
  std::vector<std::string> objs;
  /// Unused by this game.
  int32_t unlockByVisit = 1;
  bool initFree = false;
  /// Price of the look in coins. The player gets looks with the price 0 when they open the skin editor.
  int32_t coinCost = 30;
  std::string icon = "EntranceCouch_0";
  /// Unused by this game.
  std::vector<std::string> cutsceneIds;

  /// Returns the key of the look, such as "Couch_2".
  std::string GetKey() const;
  /// Splits a key such as "Couch_2" into the id and the index. Returns an empty id and 0 if the text is not a
  /// key.
  static std::pair<std::string, int32_t> GetIdAndIndex(const std::string& key);
  /// Like `GetIdAndIndex`, but also accepts a key without an index. The index is then 0.
  static void GetItemKeyByKey(const std::string& key, std::string& id, int32_t& index);

  // --- Unused by this game -------------------------------------------------------------------

  /// Returns a random entry of `cutsceneIds`; an empty string if there is none.
  std::string CutsceneId() const;
  bool CanUnlockByVisit() const { return unlockByVisit == 1; }
  std::string ToString() const;
};

/// A group of skins. For each of them, the player can choose among three looks, which are selected at random
/// in each game session. Unused by this game.
struct SkinGroupItem {
  std::string id;
  std::vector<std::string> skinIds;
  /// Every set of three looks that can be offered together.
  std::vector<std::set<int32_t>> AllIndexGroups;

  /// Fills `AllIndexGroups`. `excluded` holds pairs of looks that are never offered together.
  void GenerateAllIndexGroups(const std::vector<int32_t>& indexes,
                              const std::vector<std::pair<int32_t, int32_t>>& excluded);
  /// Replaces the content of `indexes` with a random entry of `AllIndexGroups`. Clears `indexes` if
  /// `AllIndexGroups` is empty.
  void RandomIndexGroups(std::set<int32_t>& indexes) const;
};

/// The tables "SkinConfig" and "SkinGroupConfig".
class SkinConfig {
 public:
  static SkinConfig& Current() { return *current_; }

  using ItemRef = std::shared_ptr<const SkinItem>;
  OrderedMap<std::string, std::vector<ItemRef>> items;
  RowsById<SkinGroupItem> groupItems;
  OrderedMap<std::string, std::string> _skinIdToGroupId;

  void Init();
  std::vector<ItemRef> GetItems(const std::string& skinId) const;
  /// Returns null for an unknown id or index.
  ItemRef GetItem(const std::string& skinId, int32_t index) const;
  /// Returns null for an unknown key. A key has the form "Couch_2".
  ItemRef GetItem(const std::string& key) const;
  std::shared_ptr<const SkinGroupItem> GetGroupItems(const std::string& groupId) const {
    return groupItems.Get(groupId);
  }
  /// Returns an empty string if the skin is in no group.
  std::string GetGroupIdBySkinId(const std::string& skinId) const;
  bool CanEdit(const std::string& skinId) const { return GetItems(skinId).size() > 1; }
  bool IsActive(const std::string& skinId, const UserModel& user) const;
  /// Returns the ids of all skins. Unused by this game.
  std::vector<std::string> GetItemKeys() const;

 private:
  /// Reads the table "SkinConfig".
  void InitSkinConfig();

  static inline RunState<SkinConfig> current_;
};

}  // namespace tansy
