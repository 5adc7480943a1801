#pragma once

#include <string>

#include "game/board/record/MergeLevelManager.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/shell/manager/GameManager.h"
#include "support/MoreTablesTest.h"

namespace tansy {

/// Events whose tables come and go with an update, as the town's map meets them.
class SleepingEventsTest : public MoreTablesTest {
 protected:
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
