#pragma once

#include <string>

#include "game/map/areas/AreaConfig.h"
#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// A request to open `UIPanel_NewAreaUnlocked`, which presents an area of the town that has just been opened.
class UIPanelData_NewAreaLocked : public UIPanelDataBase {
 public:
  explicit UIPanelData_NewAreaLocked(const std::string& id)
      : UIPanelDataBase("UIPanel_NewAreaUnlocked", tansy::UIShowLayer::TopPopup), areaId(id) {
    const AreaConfig::AreaRef area = AreaConfig::Current().GetItem(areaId);
    if (!area) return;
    picName = area->picName;
    text_AreaTitle = area->key_Title;
    text_AreaDes = area->key_Desc;
  }

  std::string areaId;
  std::string picName;
  /// Localization keys of the area's name and description.
  std::string text_AreaTitle, text_AreaDes;
};

}  // namespace tansy
