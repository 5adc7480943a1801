#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/ui/Text.h"
#include "engine/ui/controls/RecyclingView.h"

namespace tansy {

struct TaskItem;
class Button;
class TaskRewardItem;

/// A cell for a task in the list of one area's tasks. Has three layouts: for a locked task (fields with
/// `_L`), for a task that can be completed (`_C`), and for any other task (`_O`). Unused while the side
/// boards are switched off.
class TypeTaskCell : public RecyclingCell {
 public:
  Ref<SceneObject> LockedRoot;
  std::vector<Ref<SceneObject>> itemBg_L;
  std::vector<Ref<Text>> t_ItemCount_L;
  Ref<Text> t_TaskDesc_L;

  Ref<SceneObject> otherObj;
  std::vector<Ref<SceneObject>> itemBg_O;
  std::vector<Ref<Text>> t_ItemCount_O;
  Ref<Text> t_TaskDesc_O;
  Ref<SceneObject> btn_finish;
  Ref<Text> t_finish;
  Ref<Button> btn_Goto;
  Ref<Text> t_btn_Goto;

  Ref<SceneObject> completeObj;
  std::vector<Ref<SceneObject>> itemBg_C;
  std::vector<Ref<Text>> t_ItemCount_C;
  Ref<Text> t_TaskDesc_C;
  Ref<Button> btn_Claim;
  Ref<Text> t_claim;

  std::vector<Ref<Node>> itemRoot;
  std::vector<Ref<SceneObject>> completeTag;
  Ref<Node> rewardsGroup;
  Ref<SceneObject> imgMask;

  std::shared_ptr<const TaskItem> mData;
  std::vector<Ref<TaskRewardItem>> rewardItemList;
  bool isStart = false;

  void SetData(std::shared_ptr<const TaskItem> task);
  void OnBegin() override;
  void OnDispose() override;

  HAS_MEMBERS(TypeTaskCell)

 private:
  void Draw();
  void OnOtherCompleted(const std::string& parameter);
  void Claim();
};

}  // namespace tansy
