#pragma once

#include <cstdint>
#include <string>

#include "base/EnumNames.h"
#include "base/Ref.h"
#include "toolkit/json/CustomJSONObject.h"

namespace tansy {

class UserModel;

/// The status of a story task: not open yet, open, under construction, or finished. In this game, the player
/// finishes open tasks at once, without the status `Build`. Loading a saved game never sets a task back to an
/// earlier status.
enum class TaskStatus : int32_t { Unactive, Active, Build, Finish };
ENUM_NAMES(TaskStatus, Unactive, Active, Build, Finish)

}  // namespace tansy

namespace tansy::osprey::game {

/// The player's state of one story task. A user model holds one for each task of the table.
class TaskInfo {
 public:
  /// Raised with the task's id when a task opens.
  static constexpr const char* NewTaskEvent = "TaskInfoNewTask";
  /// Raised with the task's id when a task is finished.
  static constexpr const char* FinishTaskEvent = "TaskInfoFinishTask";

  TaskInfo(Ref<UserModel> itsUser, std::string itsId) : user(itsUser), id(std::move(itsId)) {}

  Ref<UserModel> user;
  std::string id;
  TaskStatus status = TaskStatus::Unactive;
  int64_t sBuildTime = -1;
  int32_t starNum = 0;

  const std::string& Id() const { return id; }
  TaskStatus Status() const { return status; }

  /// Sets the status. Finishing a task opens the tasks that waited for it. If `triggerEvent` is true and the
  /// task belongs to the current user model, also notifies the map and the panels, and unlocks the characters
  /// of a finished task.
  void SetStatus(TaskStatus value, bool triggerEvent);
  /// Opens the task if the tasks that it waits for are finished. `triggerEvent` is passed to `SetStatus`.
  void AmendmentActiveStatus(bool triggerEvent);

  CustomJSONObject SerializeToJson() const;
  void DeserializeFromJson(const CustomJSONObject& json);
  std::string ToString() const;
};

}  // namespace tansy::osprey::game
