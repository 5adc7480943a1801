#include "game/map/decorations/DressupSystem.h"

#include <algorithm>

#include "game/map/decorations/DressupDefinition.h"
#include "sdk/foundation/core/SavedRecord.h"
#include "toolkit/ui_animation/UI_Manager.h"

namespace tansy {

using Osprey::SaveData::SavedRecord;

void DressupSystem::InitSystem() {
  SavedRecord::Load("Dressup_DressIndexDict", saveDressIndexDict);
  SavedRecord::Load("Dressup_OwnIndexDict", saveOwnIndexDict);
}

std::vector<std::string> DressupSystem::CurNeedEliminatePoint() const {
  OrderedSet<std::string> points;
  for (const auto& [indicator, look] : saveDressIndexDict) {
    const DressupDefinition* const dress = DressupDefinition::DressupDict->Find(indicator);
    if (!dress || look == -1 || look == 0) continue;
    for (const std::string& point : dress->mapPointIdList) points.Add(point);
  }
  return {points.begin(), points.end()};
}

void DressupSystem::GetDress(const std::string& templateName) {
  std::string indicator;
  int32_t look = 0;
  if (!GetDressInfoByMergeItemName(templateName, indicator, look)) return;
  saveOwnIndexDict[indicator].push_back(look);
  SavedRecord::Save("Dressup_OwnIndexDict", saveOwnIndexDict);
  OspreyCore::UI_Manager::Instance()->InvokeRefreshEvent("", "UiSelect_CheckHaveDress");
}

bool DressupSystem::GetDressInfoByMergeItemName(const std::string& templateName, std::string& indicatorId,
                                                int32_t& look) const {
  for (const auto& [indicator, dress] : *DressupDefinition::DressupDict) {
    const auto icon = std::find(dress.iconList.begin(), dress.iconList.end(), templateName);
    if (templateName.empty() || icon == dress.iconList.end()) continue;
    indicatorId = indicator;
    look = dress.skinIndexList[static_cast<size_t>(icon - dress.iconList.begin())];
    return true;
  }
  return false;
}

}  // namespace tansy
