#pragma once

#include <cstdint>
#include <string>

#include "base/EnumNames.h"
#include "base/Ref.h"
#include "toolkit/json/CustomJSONObject.h"

namespace tansy {

class UserModel;

/// How far a story task is. Loading keeps the larger value.
enum class TaskStatus : int32_t { Unactive, Active, Build, Finish };
ENUM_NAMES(TaskStatus, Unactive, Active, Build, Finish)

}  // namespace tansy

namespace tansy::osprey::game {

/// The player's state of one story task. A user model holds one for each task of the table.
class TaskInfo {
 public:
  /// Raised with the task's id when it opens and when it is finished.
  static constexpr const char* NewTaskEvent = "TaskInfoNewTask";
  static constexpr const char* FinishTaskEvent = "TaskInfoFinishTask";

  TaskInfo(Ref<UserModel> itsUser, std::string itsId) : user(itsUser), id(std::move(itsId)) {}

  Ref<UserModel> user;
  std::string id;
  TaskStatus status = TaskStatus::Unactive;
  int64_t sBuildTime = -1;
  int32_t starNum = 0;

  const std::string& Id() const { return id; }
  TaskStatus Status() const { return status; }

  /// A finished task opens those that waited for it. With events, and in the player's own
  /// model, it also unlocks characters and tells the map and the panels.
  void SetStatus(TaskStatus value, bool triggerEvent);
  /// Opens the task when everything that it waits for is finished.
  void AmendmentActiveStatus(bool triggerEvent);

  CustomJSONObject SerializeToJson() const;
  void DeserializeFromJson(const CustomJSONObject& json);
  std::string ToString() const;
};

}  // namespace tansy::osprey::game
