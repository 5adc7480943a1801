#pragma once

#include <string>

#include "game/map/areas/AreaConfig.h"
#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// A request to open `UIPanel_AreaFinished`, which celebrates an area of the town whose tasks are all
/// finished.
class UIPanelData_AreaFinished : public UIPanelDataBase {
 public:
  explicit UIPanelData_AreaFinished(const std::string& areaId)
      : UIPanelDataBase("UIPanel_AreaFinished", tansy::UIShowLayer::Popup) {
    const AreaConfig::AreaRef area = AreaConfig::Current().GetItem(areaId);
    if (!area) return;
    picName = area->picName;
    SceneName = area->key_Title;
  }

  std::string picName;
  /// Localization key of the area's name.
  std::string SceneName;
};

}  // namespace tansy
