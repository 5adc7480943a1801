#pragma once

#include <string>

#include "game/board/record/MergeMapData.h"
#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// Asks for the tasks of one area.
class UIPanelData_TypeTask : public UIPanelDataBase {
 public:
  explicit UIPanelData_TypeTask(MergeLevelType board, std::string area = "")
      : UIPanelDataBase("UIPanel_TypeTask", tansy::UIShowLayer::Popup),
        levelType(board),
        areaId(std::move(area)) {}

  MergeLevelType levelType;
  /// Without one the list is empty.
  std::string areaId;
};

}  // namespace tansy
