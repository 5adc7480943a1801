#pragma once

#include <array>

#include "game/shell/names/Consts.h"
#include "sdk/foundation/core/SaveUtils.h"

namespace tansy {

/// An area that a story task opens. The map goes there once, to show it.
struct OpenedArea {
  const char* id;
  /// Saved flags: its task is done; the map has shown it.
  const char* openedKey;
  const char* shownKey;
  /// What analytics are told then.
  const char* news;

  bool WaitsToBeShown() const {
    using Osprey::SaveData::SaveUtils;
    return SaveUtils::GetBool(openedKey) && !SaveUtils::GetBool(shownKey);
  }
};

inline constexpr std::array<OpenedArea, 4> OpenedAreas{{
    {"Map_Area2", Consts::SaveKey_Task_Map_Area2_Finished, Consts::SaveKey_Map_Area2_Unlocked,
     "area_unlock_dressUp"},
    {"Map_Area3", Consts::SaveKey_Task_Map_Area3_Finished, Consts::SaveKey_Map_Area3_Unlocked,
     "area_unlock_gourmet"},
    {"Map_Area4", Consts::SaveKey_Task_Map_Area4_Finished, Consts::SaveKey_Map_Area4_Unlocked,
     "area_unlock_dreamBag"},
    {"Map_Area5", Consts::SaveKey_Task_Map_Area5_Finished, Consts::SaveKey_Map_Area5_Unlocked,
     "area_unlock_beachBag"},
}};

}  // namespace tansy
