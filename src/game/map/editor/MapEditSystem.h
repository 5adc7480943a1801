#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <string>

#include "engine/ui/Text.h"
#include "game/board/rules/UIMergeBase.h"
#include "sdk/foundation/util/IntVector2.h"
#include "toolkit/utils/Singleton.h"

namespace tansy {

// Parts of an editor for test boards, which was never finished. Unused by this game.

/// A cell of the board that is being edited.
struct MapEditGridData {
  Osprey::IntVector2 gridID;
  /// Whether the cell belongs to the board.
  bool active = false;
  /// The template of the item on the cell; empty if there is none.
  std::string prefabName;
  bool locked = false;
  /// Whether the item is in a box, and the player's level at which the box can be opened.
  bool inBox = false;
  int32_t boxLimit = 0;
};

/// The view of a cell. A tap on it calls `setGridDataCB`.
class MapEditGrid : public Component {
 public:
  Ref<Node> itemRoot;
  /// Shows the position of the cell.
  Ref<Text> txt_grid;
  Ref<SceneObject> lockIcon, InBox;
  std::shared_ptr<MapEditGridData> gridData;
  /// The item on the cell, and the template from which it was created.
  Ref<SceneObject> prefab;
  std::string lastPrefabName;
  std::function<void()> setGridDataCB;

  void OnClickGrid();
  void RefreshPrefab(std::shared_ptr<MapEditGridData> data, std::function<void()> tapped);

  void OnCreate() override;

  HAS_MEMBERS(MapEditGrid)
};

/// The state of the editor.
class MapEditSystem : public Singleton<MapEditSystem> {
 public:
  using Cell = Osprey::IntVector2;
  Cell CurrentMapGridCount{7, 7};
  Cell EditGridRowColumn;
  std::map<Cell, std::shared_ptr<MapEditGridData>> EditGridDataDict;
  std::map<Cell, Ref<MapEditGrid>> EditGridDict;
  /// The file of the board that is being edited.
  std::string fileFullPath;

  static std::string configPath() {
    return (std::filesystem::path("Assets") / "TestConfigs" / "DebugMap").string();
  }
  /// Returns the name of the file without its extension.
  std::string MapKey() const { return std::filesystem::path(fileFullPath).stem().string(); }
};

/// The screen of the editor. It does nothing when the board changes.
class UIPanel_TestMap : public UIMergeBase {};

}  // namespace tansy
