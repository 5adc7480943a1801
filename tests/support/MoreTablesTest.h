#pragma once

#include <string>

#include "engine/files/Files.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "support/GameTest.h"

namespace tansy {

/// Runs the game with tables that don't ship yet, as if they were downloaded with a newer configuration. For
/// tests of events that need such tables.
class MoreTablesTest : public GameTest {
 protected:
  /// Restarts the game. `tables` is a JSON object whose members are added to the tables that ship, or replace
  /// them.
  void RestartWith(const std::string& tables) {
    Json document = Json::Parse(*Files::Read(Engine::Options().contentFolder + "/Resources/net_config.json"));
    for (const JsonMember& table : Json::Parse(tables).Members()) document.Set(table.name, table.value);
    const int64_t version = document["version"].ToLong() + 1;
    document.Set("version", version);
    SaveUtils::SetString("net_config_" + std::to_string(version), document.Text());
    SaveUtils::SetLong(VersionKey, version);
    Restart();
  }

  /// Restarts the game with only the tables that ship. Keeps the player's progress.
  void RestartWithout() {
    SaveUtils::DeleteKey(VersionKey);
    Restart();
  }

 private:
  using SaveUtils = Osprey::SaveData::SaveUtils;
  static constexpr const char* VersionKey = "net_config_lastversion";
};

}  // namespace tansy
