#pragma once

#include <string>

#include "game/lessons/TargetSteps.h"

namespace tansy {

/// A step that points at something in the town.
class UI_TutorClickAreaUI : public UI_TutorTargetStep {
 public:
  /// From the map's root.
  std::string ControlPath_;
  /// When the camera is as near as it gets.
  Vec2 MaskImageSize_{100, 100};

  void OnBeginTutor(UI_TutorLayer& layer) override;
  std::string CheckMember() const override { return ControlPath_.empty() ? "控件路径非法" : ""; }
  DERIVED_MEMBERS(UI_TutorClickAreaUI, UI_TutorTargetStep, ControlPath_, MaskImageSize_)
};

}  // namespace tansy
