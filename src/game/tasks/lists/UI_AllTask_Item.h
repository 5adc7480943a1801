#pragma once

#include <memory>
#include <vector>

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace tansy {

struct TaskItem;
struct TaskNeed;
enum class TaskProgress;
class Button;
class TaskRewardItem;
class UIPanel_AllTask;

/// A row for a story task in the list of all tasks. Has three layouts: for a task with none of its needs met
/// (fields with `_N`), with some of them met (`_NAll`), and with all of them met (`_C`).
class UI_AllTask_Item : public Component {
 public:
  Ref<SceneObject> root_N, root_NAll, root_C;
  Ref<Text> t_TaskDesc_N, t_TaskDesc_NAll, t_TaskDesc_C;
  std::vector<Ref<SceneObject>> itemBg_N, itemBg_NAll, itemBg_C;
  std::vector<Ref<Text>> t_ItemCount_N, t_ItemCount_NAll, t_ItemCount_C;

  /// Buttons that lead to the task's board: `btn_Goto1` to the main board, `btn_Goto2` to a side board.
  Ref<Button> btn_Goto1, btn_Goto2, btn_Goto1_NAll, btn_Goto2_NAll;
  Ref<Text> t_Goto1, t_Goto2, t_Goto1_NAll, t_Goto2_NAll;
  /// The button for a task that can be completed. If the task builds something in the town, `btn_Show` leads
  /// to the place where it is built; otherwise `btn_Complete` completes the task.
  Ref<Button> btn_Show, btn_Complete;
  Ref<Text> t_Show, t_Complete;

  std::vector<Ref<Node>> itemRoot;
  std::vector<Ref<SceneObject>> completeTag;
  Ref<Node> rewardsGroup;
  /// What the task builds in the town.
  Ref<Image> Picture;
  /// The task's price in coins. Hidden if the task costs none.
  Ref<SceneObject> Price;
  Ref<Text> t_Price;

  std::shared_ptr<const TaskItem> taskItem;
  Ref<UIPanel_AllTask> uIPanel_AllTask;
  std::vector<Ref<TaskRewardItem>> rewardItemList;
  bool isStart = false;

  void Refresh(std::shared_ptr<const TaskItem> task, Ref<UIPanel_AllTask> panel);
  void OnBegin() override;

  HAS_MEMBERS(UI_AllTask_Item)

 private:
  void Draw();
  /// Shows the layout for `progress`, fills it and hides the other two.
  void ShowProgress(const std::vector<TaskNeed>& needs, TaskProgress progress);
  bool IsOfMainBoard() const;
  void GoToBoard();
  void ShowInTown();
  void Complete();
};

}  // namespace tansy
