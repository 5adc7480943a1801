#pragma once

#include <string>

#include "game/lessons/TargetSteps.h"

namespace tansy {

/// A tutorial step that points at an object in the town.
class UI_TutorClickAreaUI : public UI_TutorTargetStep {
 public:
  /// Path of the object from the map's root.
  std::string ControlPath_;
  /// Size of the hole in the dark overlay, through which the player sees the object, in units of the
  /// interface. The hole gets smaller when the camera is zoomed out.
  Vec2 MaskImageSize_{100, 100};

  void OnBeginTutor(UI_TutorLayer& layer) override;
  std::string CheckMember() const override {
    return ControlPath_.empty() ? "控件路径非法 (ControlPath is empty)" : "";
  }
  DERIVED_MEMBERS(UI_TutorClickAreaUI, UI_TutorTargetStep, ControlPath_, MaskImageSize_)
};

}  // namespace tansy
