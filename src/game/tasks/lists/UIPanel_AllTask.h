#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "base/Registered.h"
#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

struct TaskItem;
class ScrollView;
class TaskGroupItem;
class UI_AllTask_Item;

/// The list of the story's open tasks, by area. Tasks that can be completed come first. Newly opened areas
/// stand at the end until the map has presented them.
class UIPanel_AllTask : public UIPanelBase {
 public:
  using Tasks = std::vector<std::shared_ptr<const TaskItem>>;

  Ref<Button> btn_Close;
  Ref<ScrollView> scroll;
  Ref<Node> taskGrid;
  Ref<Text> text_Title;
  /// Shown when the list is empty.
  Ref<Text> t_Nothing;
  /// Parent of rows that aren't in use.
  Ref<Node> poolTrans;

  std::vector<Ref<TaskGroupItem>> groupItemList, groupItemLockedList;
  std::vector<Ref<UI_AllTask_Item>> allTaskItemList;

  void OnInitUI() override;
  Routine OnShowUI() override;
  Routine OnHideUI() override;
  Routine ShowTween() override;
  void OnLateFrame() override;

  void RefreshUI(bool isScrollEnable);
  void RefreshUIAfterCompleteTask();
  void PoolItems();

  /// Returns the tasks by area, in the order in which the list shows them.
  static OrderedMap<std::string, Tasks> GetAreaTasks(const std::vector<std::string>& taskIds);
  static bool DungeonCanOpen(const std::string& areaId);
  /// Returns false if the area has been opened but not presented yet.
  static bool CheckAndAddNewAreaItem(const std::string& areaId);

  HAS_MEMBERS(UIPanel_AllTask)

 private:
  /// Whether coins or board items have changed since the rows were updated.
  bool isOld_ = false;
};

/// A heading that an event adds to the list for its own tasks.
struct TaskListHead {
  /// Creates, fills or hides the heading. Returns whether the event has tasks.
  std::function<bool(UIPanel_AllTask& list)> refresh;
};
using AddTaskListHead = Registered<TaskListHead>;

}  // namespace tansy
