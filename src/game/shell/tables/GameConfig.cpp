#include "game/shell/tables/GameConfig.h"

#include <algorithm>

#include "base/Log.h"
#include "base/Numbers.h"
#include "engine/files/Files.h"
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
    Log::Error("解析配表出错" + name);
    return {};
  }
  OrderedMap<std::string, CustomJSONObject> rows;
  for (const auto& [id, row] : table.Entries()) rows.Set(id, row);
  return rows;
}

bool GameConfig::IsLoaded(std::string_view table) {
  const Ref<GameConfig> config = Instance();
  return !config->failed_.contains(table) && config->GetConfig(std::string(table)).count() > 0;
}

bool GameConfig::useCheatServer() { return Prefs::GetInt(CheatServer) == 1; }
void GameConfig::useCheatServer(bool on) { Prefs::SetInt(CheatServer, on ? 1 : 0); }

std::string GameConfig::GroupFile() const { return Folders::Persistent() + "/group.db"; }

int GameConfig::ReadLocalGroupId() const {
  int id = -1;
  TryParseInt32(Files::Read(GroupFile()).value_or(""), id);
  return id;
}
void GameConfig::WriteLocalGroupId(int id) const { Files::Write(GroupFile(), std::to_string(id)); }

int GameConfig::groupID() {
  if (_groupID == -1) {
    _groupID = ReadLocalGroupId();
    if (_groupID < 0 || _groupID >= static_cast<int>(CONF_VERSIONS.size())) _groupID = 0;
  }
  return _groupID;
}

int GameConfig::confVersion() {
  if (_confVersion == -1) {
    _confVersion = CONF_VERSIONS[static_cast<size_t>(groupID())];
    if (!Files::Exists(GroupFile()) && Files::FolderExists(_newConfRootPath))
      _confVersion = NewestConfVersion(_confVersion);
  }
  return _confVersion;
}

int GameConfig::NewestConfVersion(int shipped) const {
  const auto path = [this](const std::string& file) { return _newConfRootPath + "/" + file; };
  std::string newest;
  int version = 0;
  for (const std::string& file : Files::List(_newConfRootPath, "*.dat")) {
    int number = 0;
    const bool isNewer =
        TryParseInt32(file.substr(0, file.size() - 4), number) && (newest.empty() || number > version);
    const std::string old = isNewer ? std::exchange(newest, file) : file;
    if (isNewer) version = number;
    if (!old.empty()) Files::Delete(path(old));
  }
  if (newest.empty()) return shipped;
  const bool isKnown = std::find(CONF_VERSIONS.begin(), CONF_VERSIONS.end(), version) != CONF_VERSIONS.end();
  if (version == shipped || (version < shipped && !isKnown)) {
    Files::Delete(path(newest));
    return shipped;
  }
  return version;
}

std::string GameConfig::GetEditorConfigPath(const std::string& name) {
  return Folders::Data() + "/ConfCreator/Config/" + name + ".conf";
}

}  // namespace tansy
