#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "base/RunState.h"
#include "game/story/screen/PopupPanel.h"
#include "toolkit/json/CustomJSONObject.h"

namespace tansy {

class Button;
class Text;
class UserModel;
namespace osprey::game {
class TaskInfo;
}

/// Tells the player how many stars came back with tasks that an update of the data has taken back.
class TaskUpdateShow : public PopupPanel {
 public:
  /// The open one.
  static inline RunState<Ref<TaskUpdateShow>> current;
  /// What all of them show.
  static inline RunState<int32_t> starNum;

  // Of the three contents one is seen.
  Ref<Text> contentReduce, contentAdd, contentModify;
  Ref<Button> btn_ok;
  Ref<SceneObject> go_star;
  Ref<Text> text_starNum;

  using TaskList = std::vector<std::shared_ptr<const osprey::game::TaskInfo>>;
  /// Adds up the stars of those that were begun.
  static void MergeData(const UserModel* user, const TaskList& reduceTaskList);
  static void ClearData() { *starNum = 0; }
  static CustomJSONObject SerializeToJson();
  static void DeserializeFromJson(const UserModel& user, const CustomJSONObject& json);
  /// Documents of the third version hold a list that nobody needs any more.
  static void UpdateJson(CustomJSONObject& json, int dataVersion);

  void OnCreate() override;
  void OnBegin() override;
  void OnDispose() override;

  HAS_MEMBERS(TaskUpdateShow)
};

}  // namespace tansy
