#pragma once

#include <string>
#include <vector>

#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/shell/manager/GameManager.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "support/GameTest.h"

namespace tansy {

/// A player's game, in which tables of events come and go with an update.
class SleepingEventsTest : public GameTest {
 protected:
  using SaveUtils = Osprey::SaveData::SaveUtils;

  /// The game is closed and opened again with these tables beside the shipped ones.
  void ComeBackWith(const std::string& tables) {
    Json document = Json::Parse(*Files::Read(Folders::Data() + "/Resources/net_config.json"));
    const Json more = Json::Parse("{" + tables + "}");
    for (const JsonMember& table : more.Members()) document.Set(table.name, table.value);
    document.Set("version", 999);
    SaveUtils::SetString("net_config_999", document.Text());
    SaveUtils::SetLong("net_config_lastversion", 999);
    Restart();
  }
  void ComeBackWithout() {
    SaveUtils::DeleteKey("net_config_lastversion");
    Restart();
  }

  static UIPanel_LevelSelect& Town() { return *GameManager::Instance()->uIPanel_LevelSelect; }
  bool IsOnMap(const std::string& button) { return Object(button)->ActiveInScene(); }

  static MergeMapData& Board() {
    return *MergeLevelManager::Instance().Find(MergeLevelManager::MapName_Main);
  }
  /// Into the storage bag of the main board.
  static void Put(const std::string& thing, int count) {
    for (int i = 0; i < count; ++i) Board().AddToStorePackList(MergeItemData::Create(thing, {0, 0}));
  }
};

}  // namespace tansy
