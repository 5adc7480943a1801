#pragma once

#include <string>

#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/tasks/lists/TypeTaskScrollController.h"

namespace tansy {

/// The list of all tasks of one area, with the finished ones at the end. Unused by this game.
class UIPanel_TypeTask : public UIPanelBase {
 public:
  Ref<TypeTaskScrollController> scrollController;
  Ref<Text> Title;
  Ref<Button> btn_Close;

  void OnInitUI() override;
  Routine OnShowUI() override;
  Routine ShowTween() override;
  void RefreshUI();
  static TypeTaskScrollController::Tasks GetAreaTasks(const std::string& areaId);

  HAS_MEMBERS(UIPanel_TypeTask)
};

}  // namespace tansy
