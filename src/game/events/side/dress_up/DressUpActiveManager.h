#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "base/DateTime.h"
#include "game/events/side/dress_up/DressUpActiveTaskItem.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// The dress-up event that runs, with its open tasks.
class DressUpActiveManager : public Singleton<DressUpActiveManager> {
 public:
  using TaskRef = std::shared_ptr<DressUpActiveTaskItem>;
  /// The event runs.
  bool IsActive = false;
  DateTime EndTime = DateTime::Min;
  std::vector<TaskRef> NowOpenTask;
  /// The first task of the event; none while no event runs.
  TaskRef preTask;
  bool IsPreTaskComplete = false;
  int32_t CompeleteTaskCount = 0;

  /// The event has no board of its own: only the button sounds.
  void EnterActiveMergePage() const;
  /// A task that is not open changes nothing.
  void CompeleteTask(TaskRef task);
};

}  // namespace tansy
