#pragma once

#include <string>

#include "engine/files/Files.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "support/GameTest.h"

namespace tansy {

/// The whole game with tables that don't ship with it, as a newer configuration from the content
/// server brings them: for events that sleep.
class MoreTablesTest : public GameTest {
 protected:
  /// Starts the game anew, with these members beside the shipped ones or in their place.
  void RestartWith(const std::string& tables) {
    Json document = Json::Parse(*Files::Read(Engine::Options().contentFolder + "/Resources/net_config.json"));
    for (const JsonMember& table : Json::Parse(tables).Members()) document.Set(table.name, table.value);
    const int64_t version = document["version"].ToLong() + 1;
    document.Set("version", version);
    SaveUtils::SetString("net_config_" + std::to_string(version), document.Text());
    SaveUtils::SetLong(VersionKey, version);
    Restart();
  }

  /// The next start knows the shipped tables alone. What the player has won and begun is still saved.
  void RestartWithout() {
    SaveUtils::DeleteKey(VersionKey);
    Restart();
  }

 private:
  using SaveUtils = Osprey::SaveData::SaveUtils;
  static constexpr const char* VersionKey = "net_config_lastversion";
};

}  // namespace tansy
