#pragma once

#include <algorithm>
#include <array>
#include <string_view>

#include "base/Vectors.h"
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
  /// The sprite that stands for it where it is new.
  const char* picture;
  /// Where the camera presents it, in its parent's units.
  Vec3 view;

  bool WaitsToBeShown() const {
    using Osprey::SaveData::SaveUtils;
    return SaveUtils::GetBool(openedKey) && !SaveUtils::GetBool(shownKey);
  }

  /// None for an area that is open from the start.
  static const OpenedArea* Find(std::string_view id);
};

inline constexpr std::array<OpenedArea, 4> OpenedAreas{{
    {"Map_Area2",
     Consts::SaveKey_Task_Map_Area2_Finished,
     Consts::SaveKey_Map_Area2_Unlocked,
     "area_unlock_dressUp",
     "Img_tree",
     {4.4f, 2, -100}},
    {"Map_Area3",
     Consts::SaveKey_Task_Map_Area3_Finished,
     Consts::SaveKey_Map_Area3_Unlocked,
     "area_unlock_gourmet",
     "Img_Cabinet",
     {4.2f, 6.8f, -100}},
    {"Map_Area4",
     Consts::SaveKey_Task_Map_Area4_Finished,
     Consts::SaveKey_Map_Area4_Unlocked,
     "area_unlock_dreamBag",
     "Img_table",
     {0.15f, 12, -100}},
    {"Map_Area5",
     Consts::SaveKey_Task_Map_Area5_Finished,
     Consts::SaveKey_Map_Area5_Unlocked,
     "area_unlock_beachBag",
     "Img_Sunshade",
     {14.5f, -6, -100}},
}};

inline const OpenedArea* OpenedArea::Find(std::string_view id) {
  const auto found = std::ranges::find(OpenedAreas, id, &OpenedArea::id);
  return found == OpenedAreas.end() ? nullptr : &*found;
}

}  // namespace tansy
