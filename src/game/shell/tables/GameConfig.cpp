/*
 * Fetches a table from the SDK's configuration service as JSON text and parses it again on each
 * call, without keeping the result. The static table functions go through the scene's single
 * instance, so they depend on it. The switch for the developers' server is separate from this and
 * is kept in the device's preferences.
 */
#include "game/shell/tables/GameConfig.h"

#include "base/Log.h"
#include "engine/files/Folders.h"
#include "engine/files/Prefs.h"
#include "sdk/foundation/core/ConfigService.h"
#include "toolkit/json/CustomJSON.h"

namespace tansy {

COMPONENT(GameConfig)

namespace {

constexpr std::string_view CheatServer = "GameConfigUseCheatServer";

}  // namespace

void GameConfig::OnCreate() {
  _newConfRootPath = Folders::Persistent() + "/Config";
  _packConfRootPath = Folders::Shipped();
}

CustomJSONObject GameConfig::GetConfig(const std::string& name) const {
  return CustomJSON::Deserialize(Osprey::Config::ConfigService::GetJson(name), true);
}

std::optional<OrderedMap<std::string, CustomJSONObject>> GameConfig::GetConfigCompeleteScene(
    const std::string& name) {
  const CustomJSONObject table = Instance()->GetConfig(name);
  if (table.isNull()) {
    Log::Error("解析配表出错" + name + " (the table is missing or damaged)");
    return {};
  }
  OrderedMap<std::string, CustomJSONObject> rows;
  for (const auto& [id, row] : table.Entries()) rows.Set(id, row);
  return rows;
}

bool GameConfig::IsLoaded(std::string_view table) { return Instance()->readTables_.contains(table); }

// Only the stored value 1 means on; any other number reads as off.
bool GameConfig::useCheatServer() { return Prefs::GetInt(CheatServer) == 1; }
void GameConfig::useCheatServer(bool on) { Prefs::SetInt(CheatServer, on ? 1 : 0); }

}  // namespace tansy
