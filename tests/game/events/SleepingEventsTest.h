#pragma once

#include <string>

#include "game/board/record/MergeLevelManager.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/shell/manager/GameManager.h"
#include "support/MoreTablesTest.h"

namespace tansy {

/// The base of tests for events whose tables don't ship. The tests add the tables with `RestartWith`, and
/// remove them with `RestartWithout`.
class SleepingEventsTest : public MoreTablesTest {
 protected:
  static UIPanel_LevelSelect& Town() { return *GameManager::Instance()->uIPanel_LevelSelect; }
  bool IsOnMap(const std::string& button) { return Object(button)->ActiveInScene(); }

  static MergeMapData& Board() {
    return *MergeLevelManager::Instance().Find(MergeLevelManager::MapName_Main);
  }
  /// Puts `count` items into the storage bag of the main board.
  static void Put(const std::string& thing, int count) {
    for (int i = 0; i < count; ++i) Board().AddToStorePackList(MergeItemData::Create(thing, {0, 0}));
  }
};

}  // namespace tansy
