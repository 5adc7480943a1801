#pragma once

#include <memory>
#include <vector>

#include "engine/ui/Text.h"

namespace tansy {

struct ThemeTaskItem;
class Button;
class TaskRewardItem;
class UIPanel_ThemeTask;

/// An open task of the theme. It has a look for when something is missing (N), and one for when it can
/// be completed (C).
class UI_ThemeTask_Item : public Component {
 public:
  Ref<SceneObject> root_N, root_C;
  Ref<Text> t_TaskDesc_N, t_TaskDesc_C;
  std::vector<Ref<SceneObject>> itemBg_N, itemBg_C;
  std::vector<Ref<Text>> t_ItemCount_N, t_ItemCount_C;
  Ref<Button> btn_Goto1, btn_Complete;
  Ref<Text> t_Goto1, t_Complete;

  std::vector<Ref<Node>> itemRoot;
  std::vector<Ref<SceneObject>> completeTag;
  Ref<Node> rewardsGroup;

  std::shared_ptr<ThemeTaskItem> taskItem;
  Ref<UIPanel_ThemeTask> uIPanel_ThemeTask;
  std::vector<Ref<TaskRewardItem>> rewardItemList;
  bool isStart = false;

  void Refresh(std::shared_ptr<ThemeTaskItem> task, Ref<UIPanel_ThemeTask> panel);
  /// The task opens, and its row grows out of nothing.
  void RefreshWithAdd(std::shared_ptr<ThemeTaskItem> task, Ref<UIPanel_ThemeTask> panel);
  void RefreshUI();
  /// The row goes, and others take its place.
  void CompleteTaskAction();

  void OnBegin() override;

  HAS_MEMBERS(UI_ThemeTask_Item)

 private:
  void ShowBoard();
  void Complete();
};

}  // namespace tansy
