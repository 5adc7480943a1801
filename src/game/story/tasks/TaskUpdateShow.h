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

/// A popup that tells the player how many stars they got back because an update has removed tasks.
/// Unused by this game.
class TaskUpdateShow : public PopupPanel {
 public:
  /// The open popup; null if there is none.
  static inline RunState<Ref<TaskUpdateShow>> current;
  /// The number of stars that the popup shows.
  static inline RunState<int32_t> starNum;

  // The messages about removed, added and changed tasks. Only the message about removed tasks is ever shown.
  Ref<Text> contentReduce, contentAdd, contentModify;
  Ref<Button> btn_ok;
  Ref<SceneObject> go_star;
  Ref<Text> text_starNum;

  using TaskList = std::vector<std::shared_ptr<const osprey::game::TaskInfo>>;
  /// Adds to `starNum` the stars of those removed tasks that the player had begun or finished.
  static void MergeData(const UserModel* user, const TaskList& reduceTaskList);
  static void ClearData() { *starNum = 0; }
  static CustomJSONObject SerializeToJson();
  static void DeserializeFromJson(const UserModel& user, const CustomJSONObject& json);
  /// Removes the list "tasksUpdate", which is no longer needed, from documents of version 3.
  static void UpdateJson(CustomJSONObject& json, int dataVersion);

  void OnCreate() override;
  void OnBegin() override;
  void OnDispose() override;

  HAS_MEMBERS(TaskUpdateShow)
};

}  // namespace tansy
