#pragma once

#include <string>

#include "engine/files/Files.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "support/GameTest.h"

namespace tansy {

/// Runs the game with tables that don't ship with it, as a newer configuration from the content server would
/// bring them. For events whose tables don't ship yet.
class MoreTablesTest : public GameTest {
 protected:
  /// Restarts the game with the members of the JSON object `tables` added to the shipped tables, or in their
  /// place.
  void RestartWith(const std::string& tables) {
    Json document = Json::Parse(*Files::Read(Engine::Options().contentFolder + "/Resources/net_config.json"));
    for (const JsonMember& table : Json::Parse(tables).Members()) document.Set(table.name, table.value);
    const int64_t version = document["version"].ToLong() + 1;
    document.Set("version", version);
    SaveUtils::SetString("net_config_" + std::to_string(version), document.Text());
    SaveUtils::SetLong(VersionKey, version);
    Restart();
  }

  /// Restarts the game with only the shipped tables. The player's progress stays saved.
  void RestartWithout() {
    SaveUtils::DeleteKey(VersionKey);
    Restart();
  }

 private:
  using SaveUtils = Osprey::SaveData::SaveUtils;
  static constexpr const char* VersionKey = "net_config_lastversion";
};

}  // namespace tansy
