#pragma once

#include <string>

#include "game/board/record/MergeMapData.h"
#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// A request to open the list of one area's tasks. Unused by this game.
class UIPanelData_TypeTask : public UIPanelDataBase {
 public:
  explicit UIPanelData_TypeTask(MergeLevelType board, std::string area = "")
      : UIPanelDataBase("UIPanel_TypeTask", tansy::UIShowLayer::Popup),
        levelType(board),
        areaId(std::move(area)) {}

  MergeLevelType levelType;
  /// Id of the area whose tasks are listed. If it is empty, the list is empty, too.
  std::string areaId;
};

}  // namespace tansy
