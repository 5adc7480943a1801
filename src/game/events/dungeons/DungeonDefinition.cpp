/*
 * Builds the definitions of the side boards from table rows and works out how far the player has
 * got with them. `CheckDungeonsState` pairs each definition with a map area by its position in
 * `DungeonDefDic`, stores the result in `DungeonStateDic` and reports starts and ends to
 * analytics. The getters run this check first, so even a query can change the shared states and
 * send events. The definitions have to be loaded before that, because the check walks through
 * them.
 */
#include "game/events/dungeons/DungeonDefinition.h"

#include "base/Utf.h"
#include "game/map/areas/AreaConfig.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/services/AnalyticsUtil.h"
#include "game/shell/tables/TableReader.h"
#include "sdk/foundation/core/SaveUtils.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;

namespace {

// The keys have to be lower case, because the text from the table goes through `ToLower` before
// the lookup. No text stands for `none`.
const OrderedMap<std::string, DungeonState> StateTexts = {
    {"unlock", DungeonState::locked}, {"conduct", DungeonState::conduct}, {"finish", DungeonState::finished}};

/// Returns the id of the map area that leads to the side board with the index `place`. The story opens these
/// areas one after another.
std::string AreaOf(size_t place) { return "Map_Dungeon" + std::to_string(place + 1); }

}  // namespace

// Rows with the same type are merged into one definition. For example, two rows of one type with
// the states "unlock" and "conduct" give one side board with texts for `locked` and for `conduct`.
void DungeonDefinition::LoadDungeonDefinitions() {
  static const std::string table = "MergeDungeonSummary";
  struct Row {
    std::string type, state, background, title, description, function, photo;
  };
  static const TableColumns<Row> columns = {{"DungeonType", &Row::type},
                                            {"State", &Row::state},
                                            {"Pic_Background", &Row::background},
                                            {"Title_Key", &Row::title},
                                            {"Describe_Key", &Row::description},
                                            {"Function", &Row::function},
                                            {"Pic_Photo", &Row::photo}};
  DungeonDefDic->Clear();
  for (Row& row : ReadTable(table, columns, TableForm::Sheet)) {
    if (row.type.empty()) continue;
    DungeonDefinition& dungeon = (*DungeonDefDic)[row.type];
    dungeon.type = row.type;
    const DungeonState* const state = StateTexts.Find(ToLower(row.state));
    // The entry exists by now, so a side board with an unknown state still takes up a place in
    // `CheckDungeonsState`. Only the other cells of this row are ignored.
    if (!state) continue;
    // An empty cell keeps the text that an earlier row has set for the same state.
    const auto keep = [&](ByState& texts, std::string& text) {
      if (!text.empty()) texts.Set(*state, std::move(text));
    };
    keep(dungeon.bgDic, row.background);
    keep(dungeon.titleDic, row.title);
    keep(dungeon.desDic, row.description);
    keep(dungeon.photoDic, row.photo);
    if (!row.function.empty()) dungeon.function = std::move(row.function);
  }
}

// The first side board belongs to the area "Map_Dungeon1", the second to "Map_Dungeon2", and so
// on. If an area is neither finished nor active, the side board's entry in `DungeonStateDic` is
// left alone, so it stays absent if there was none.
void DungeonDefinition::CheckDungeonsState() {
  const std::shared_ptr<UserModel> user = GameManager::Instance()->User;
  if (!user) return;
  AreaConfig::AreaRef before;
  size_t place = 0;
  for (const auto& [type, dungeon] : *DungeonDefDic) {
    // `place` and `before` move on even if the area doesn't exist, so that later side boards keep
    // their numbers. After a missing area `first` is null, and the next side board doesn't have to
    // wait.
    const AreaConfig::AreaRef area = AreaConfig::Current().GetItem(AreaOf(place++));
    const AreaConfig::AreaRef first = std::exchange(before, area);
    if (!area) continue;
    if (area->IsFinished(*user)) {
      DungeonStateDic->Set(type, DungeonState::finished);
      DungeonEnd(type);
    } else if (area->IsActive(*user)) {
      const bool waits = first && !first->IsFinished(*user);
      if (!waits) DungeonFistOpen(type);
      DungeonStateDic->Set(type, waits ? DungeonState::locked : DungeonState::conduct);
    }
  }
}

const OrderedMap<std::string, DungeonState>& DungeonDefinition::GetCurrentDungeonState() {
  CheckDungeonsState();
  return *DungeonStateDic;
}

DungeonState DungeonDefinition::GetDungeonState(const std::string& type) {
  const DungeonState* const state = GetCurrentDungeonState().Find(type);
  return state ? *state : DungeonState::none;
}

void DungeonDefinition::DungeonFistOpen(const std::string& type) {
  // The saved flag limits the report to one. It depends on the name of the side board, so a
  // renamed side board would be reported again.
  const std::string key = type + "start";
  if (SaveUtils::GetBool(key)) return;
  AnalyticsUtil::trackActivityStart(type);
  AnalyticsUtil::TrackEvent("event_unlock", {{"label", "dungeon"}, {"value", type}});
  SaveUtils::SetBool(key, true);
}

void DungeonDefinition::DungeonEnd(const std::string& type) {
  const std::string key = type + "end";
  if (SaveUtils::GetBool(key)) return;
  AnalyticsUtil::trackActivityEnd(type);
  SaveUtils::SetBool(key, true);
}

}  // namespace tansy
