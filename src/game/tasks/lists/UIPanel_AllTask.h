#pragma once

#include <memory>
#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "engine/ui/Text.h"
#include "game/shell/panels/UIPanelBase.h"

namespace tansy {

struct TaskItem;
class ActiveTaskGroupItem;
class ScrollView;
class TaskGroupItem;
class UI_AllTask_Item;
class UI_DressUpActiveTask_Item;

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
  /// Above all others while the dress-up event runs.
  Ref<ActiveTaskGroupItem> dressUpActiveGroup;
  std::vector<Ref<UI_DressUpActiveTask_Item>> dressUpActiveTaskItemList;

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
  /// Whether the event runs.
  bool RefreshDressUp();

  /// Coins or things have come or gone.
  bool isOld_ = false;
};

}  // namespace tansy
