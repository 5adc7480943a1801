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

/// The open tasks of the story, area by area, with those first that can be completed. Areas
/// that have just opened stand below them, until the map has shown them.
class UIPanel_AllTask : public UIPanelBase {
 public:
  using Tasks = std::vector<std::shared_ptr<const TaskItem>>;

  Ref<Button> btn_Close;
  Ref<ScrollView> scroll;
  Ref<Node> taskGrid;
  Ref<Text> text_Title;
  /// Stands there when the list is empty.
  Ref<Text> t_Nothing;
  /// Rows wait here until they are used again.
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

  /// By area, in the order in which the list shows them.
  static OrderedMap<std::string, Tasks> GetAreaTasks(const std::vector<std::string>& taskIds);
  static bool DungeonCanOpen(const std::string& areaId);
  /// False for an area that has opened and waits to be shown.
  static bool CheckAndAddNewAreaItem(const std::string& areaId);

  HAS_MEMBERS(UIPanel_AllTask)

 private:
  /// Coins or things have come or gone.
  bool isOld_ = false;
};

/// Tasks of an event, which have a head of their own in the list.
struct TaskListHead {
  /// Makes, fills or hides it. Whether there are any.
  std::function<bool(UIPanel_AllTask& list)> refresh;
};
using AddTaskListHead = Registered<TaskListHead>;

}  // namespace tansy
