#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "game/events/side/DressUpActiveTaskItem.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// The dress-up event that runs, with its open tasks.
class DressUpActiveManager : public Singleton<DressUpActiveManager> {
 public:
  using TaskRef = std::shared_ptr<DressUpActiveTaskItem>;
  std::vector<TaskRef> NowOpenTask;
  /// The first task of the event; none while no event runs.
  TaskRef preTask;
  bool IsPreTaskComplete = false;
  int32_t CompeleteTaskCount = 0;

  /// A task that is not open changes nothing.
  void CompeleteTask(TaskRef task);
};

}  // namespace tansy
