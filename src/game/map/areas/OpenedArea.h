#pragma once

#include <algorithm>
#include <array>
#include <string_view>

#include "base/Vectors.h"
#include "game/shell/names/Consts.h"
#include "sdk/foundation/core/SaveUtils.h"

namespace tansy {

/// An area that is opened by a story task. Afterwards, the camera moves there once to show it to the player.
struct OpenedArea {
  const char* id;
  /// Key of the saved flag that is set when a task has opened the area.
  const char* openedKey;
  /// Key of the saved flag that is set when the player has been shown the newly opened area.
  const char* shownKey;
  /// Name of the analytics event that is sent when the camera starts to move to the newly opened area.
  const char* news;
  /// Name of the sprite that stands for the area in panels while it is new.
  const char* picture;
  /// Position of the camera when it shows the area, relative to the camera's parent.
  Vec3 view;

  bool WaitsToBeShown() const {
    using Osprey::SaveData::SaveUtils;
    return SaveUtils::GetBool(openedKey) && !SaveUtils::GetBool(shownKey);
  }

  /// Returns the entry of the area with this id; null if the area is open from the start.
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
