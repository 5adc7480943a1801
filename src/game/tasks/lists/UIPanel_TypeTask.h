#pragma once

#include <cstdint>
#include <string>

#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "game/shell/panels/UIPanelBase.h"
#include "game/tasks/lists/TypeTaskScrollController.h"

namespace tansy {

/// The list of all tasks of one area, with the finished ones at the end. Unused while the side boards are
/// switched off.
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

/// The parts of a panel that shows how many tasks are done, and whose reward can be doubled. Has no
/// behaviour. Unused by this game.
class UIPanel_Task : public Component {
 public:
  Ref<Text> text_Title, text_CompleteAllTask;
  Ref<Node> itemGrid, rewardGrid;
  Ref<Slider> slider;
  Ref<Button> closeBtn, notCompleteBtn, completeBtn;
  Ref<Text> notCompleteText, completeText;
  Ref<SceneObject> doubleRewardRoot;
  Ref<Button> doubleCompleteBtn, singleCompleteBtn;
  Ref<Text> doubleCompleteText, singleCompleteText;
  int32_t curCompletetaskNum = 0, oldCompleteTaskNum = 0, maxTaskNum = 0;

  HAS_MEMBERS(UIPanel_Task)
};

}  // namespace tansy
