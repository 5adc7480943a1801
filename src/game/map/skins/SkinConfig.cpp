/*
 * Loads the looks of map objects and their groups from two tables, and answers questions about
 * them by skin id, look index or combined key. `Init` replaces all earlier content: it reads the
 * groups, works out which looks fit together, and then reads the looks through `InitSkinConfig`.
 * The rows are kept as shared constant objects, so lookups hand out pointers and not copies of the
 * rows.
 */
#include "game/map/skins/SkinConfig.h"

#include <algorithm>

#include "base/Format.h"
#include "base/Numbers.h"
#include "base/Random.h"
#include "base/Utf.h"
#include "game/map/objects/MapObjectConfig.h"
#include "game/shell/tables/TableReader.h"

namespace tansy {

std::string SkinItem::GetKey() const { return Format("{0}_{1}", id, index); }

// Accepts exactly two parts with a number as the second: "Couch_2" gives "Couch" and 2, while
// "Couch" and "Couch_x" are rejected.
std::pair<std::string, int32_t> SkinItem::GetIdAndIndex(const std::string& key) {
  const std::vector<std::string> parts = Split(key, "_");
  int32_t index = 0;
  if (parts.size() != 2 || !TryParseInt32(parts[1], index)) return {};
  return {parts[0], index};
}

// "Couch" gives index 0. Parts after the second are ignored, so "Couch_2_x" gives index 2.
void SkinItem::GetItemKeyByKey(const std::string& key, std::string& id, int32_t& index) {
  const std::vector<std::string> parts = Split(key, "_");
  id = parts[0];
  index = 0;
  if (parts.size() > 1) TryParseInt32(parts[1], index);
}

std::string SkinItem::CutsceneId() const {
  return cutsceneIds.empty() ? "" : cutsceneIds[static_cast<size_t>(Random::Index(cutsceneIds.size()))];
}

std::string SkinItem::ToString() const {
  return Format(
      "[SkinItem] ToString index = {0}, initFree = {1}, coinCost = {2}, id = {3}, cutsceneId = {4}, "
      "unlockByVisit = {5}",
      index, initFree, coinCost, id, cutsceneIds.size(), unlockByVisit);
}

// Tries each set of three positions once, in the order i < j < k. With the looks 0, 1, 2, 3 and
// the excluded pair (0, 1), the result is {0, 2, 3} and {1, 2, 3}. Fewer than three looks give no
// groups.
void SkinGroupItem::GenerateAllIndexGroups(const std::vector<int32_t>& indexes,
                                           const std::vector<std::pair<int32_t, int32_t>>& excluded) {
  const auto goTogether = [&](int32_t a, int32_t b) {
    // An excluded pair counts in both orders, so the table needs to list it only once.
    return std::none_of(excluded.begin(), excluded.end(), [&](const std::pair<int32_t, int32_t>& pair) {
      return pair == std::pair(a, b) || pair == std::pair(b, a);
    });
  };
  AllIndexGroups.clear();
  for (size_t i = 0; i < indexes.size(); ++i)
    for (size_t j = i + 1; j < indexes.size(); ++j) {
      if (!goTogether(indexes[i], indexes[j])) continue;
      for (size_t k = j + 1; k < indexes.size(); ++k)
        if (goTogether(indexes[i], indexes[k]) && goTogether(indexes[j], indexes[k]))
          AllIndexGroups.push_back({indexes[i], indexes[j], indexes[k]});
    }
}

void SkinGroupItem::RandomIndexGroups(std::set<int32_t>& indexes) const {
  indexes.clear();
  if (!AllIndexGroups.empty())
    indexes = AllIndexGroups[static_cast<size_t>(Random::Index(AllIndexGroups.size()))];
}

void SkinConfig::Init() {
  // Adds the columns that are needed only while loading. They are dropped when the row is stored
  // as a plain `SkinGroupItem`.
  struct GroupRow : SkinGroupItem {
    std::vector<int32_t> indexes;
    std::vector<std::pair<int32_t, int32_t>> excluded;
  };
  static const TableColumns<GroupRow> groupColumns = {
      {"skinIds", &GroupRow::skinIds, Cells::List},
      {"index",
       [](GroupRow& group, const TableCell& cell) {
         for (const CustomJSONObject& index : cell.Value()) group.indexes.push_back(index.i());
       }},
      {"mutex",
       [](GroupRow& group, const TableCell& cell) {
         for (const CustomJSONObject& pair : cell.Value())
           if (pair.count() == 2) group.excluded.emplace_back(pair[0].i(), pair[1].i());
       }},
  };
  *this = {};
  for (const TableRow& row : RowsOf("SkinGroupConfig", TableForm::FirstSheet)) {
    GroupRow group;
    group.id = row.id;
    ReadRow(group, "SkinGroupConfig", row, groupColumns);
    // Needs the columns that `ReadRow` has just filled, and must run before `group` is moved away.
    group.GenerateAllIndexGroups(group.indexes, group.excluded);
    // If several groups list the same skin, the first group in the table keeps it.
    for (const std::string& skin : group.skinIds)
      if (!_skinIdToGroupId.Has(skin)) _skinIdToGroupId.Add(skin, group.id);
    groupItems.Set(row.id, std::make_shared<const SkinGroupItem>(std::move(group)));
  }
  InitSkinConfig();
}

void SkinConfig::InitSkinConfig() {
  // Fields without a column here, such as `initFree` and `icon`, keep the defaults of `SkinItem`.
  static const TableColumns<SkinItem> skinColumns = {
      {"id", &SkinItem::id},
      {"index", &SkinItem::index},
      {"objs", &SkinItem::objs, Cells::List},
      {"coinCost", &SkinItem::coinCost},
  };

  items.Clear();
  for (SkinItem& row : ReadTable("SkinConfig", skinColumns)) {
    const ItemRef skin = std::make_shared<const SkinItem>(std::move(row));
    // Looks of one skin stay in table order, which is also the order in which `GetItems` returns
    // them.
    items[skin->id].push_back(skin);
  }
}

// Returns a new list, empty for an unknown id, so callers may keep or change it without touching
// the table.
std::vector<SkinConfig::ItemRef> SkinConfig::GetItems(const std::string& skinId) const {
  const std::vector<ItemRef>* const skins = items.Find(skinId);
  return skins ? *skins : std::vector<ItemRef>();
}

SkinConfig::ItemRef SkinConfig::GetItem(const std::string& skinId, int32_t index) const {
  for (const ItemRef& skin : GetItems(skinId))
    if (skin->index == index) return skin;
  return nullptr;
}

SkinConfig::ItemRef SkinConfig::GetItem(const std::string& key) const {
  const auto [id, index] = SkinItem::GetIdAndIndex(key);
  return GetItem(id, index);
}

std::string SkinConfig::GetGroupIdBySkinId(const std::string& skinId) const {
  const std::string* const group = _skinIdToGroupId.Find(skinId);
  return group ? *group : "";
}

std::vector<std::string> SkinConfig::GetItemKeys() const {
  std::vector<std::string> keys;
  for (const auto& [id, skins] : items) keys.push_back(id);
  return keys;
}

// Checks the objects of the first look only, since the looks of a skin belong to the same objects.
// An unknown skin, or one with an object that `MapObjectConfig` doesn't know, is inactive; a known
// skin without objects is active.
bool SkinConfig::IsActive(const std::string& skinId, const UserModel& user) const {
  const std::vector<ItemRef> skins = GetItems(skinId);
  return !skins.empty() &&
         std::all_of(skins[0]->objs.begin(), skins[0]->objs.end(), [&](const std::string& id) {
           const auto object = MapObjectConfig::Current().GetItem(id);
           return object && object->IsActive(user);
         });
}

}  // namespace tansy
