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

/// The list of the story's open tasks, grouped by area. Within an area, tasks that can be completed come
/// first. Areas that were opened but not yet presented to the player on the map stand at the end of the list,
/// without their tasks.
class UIPanel_AllTask : public UIPanelBase {
 public:
  using Tasks = std::vector<std::shared_ptr<const TaskItem>>;

  Ref<Button> btn_Close;
  Ref<ScrollView> scroll;
  Ref<Node> taskGrid;
  Ref<Text> text_Title;
  /// The text that is shown when there are no tasks.
  Ref<Text> t_Nothing;
  /// Parent of hidden rows, which are kept to be used again.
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

  /// Returns the tasks by the id of their area. Within an area, tasks that can be completed come first, then
  /// tasks with some of their needs met.
  static OrderedMap<std::string, Tasks> GetAreaTasks(const std::vector<std::string>& taskIds);
  static bool DungeonCanOpen(const std::string& areaId);
  /// Returns false if the story has opened the area, but the list still shows it as closed. Such an area
  /// hasn't been shown to the player on the map yet, or is a dungeon that follows an unfinished one. Despite
  /// its name, the function adds nothing.
  static bool CheckAndAddNewAreaItem(const std::string& areaId);

  HAS_MEMBERS(UIPanel_AllTask)

 private:
  /// Whether the player's coins or the items on the board have changed since the rows were last updated.
  bool isOld_ = false;
};

/// A component without fields or behaviour, which only marks an object in a template. Unused by this game.
class UIPanel_AllTaskComplete : public Component {};

/// A heading that an event adds to the list of all tasks, with the event's own tasks below it.
struct TaskListHead {
  /// Updates the heading and the event's tasks below it; hides the heading if there are no tasks. Returns
  /// whether there are any.
  std::function<bool(UIPanel_AllTask& list)> refresh;
};
using AddTaskListHead = Registered<TaskListHead>;

}  // namespace tansy
