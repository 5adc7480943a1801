#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "game/events/side/theme_tasks/ThemeTaskItem.h"
#include "toolkit/utils/SceneSingleton.h"

namespace tansy {

/// The theme that runs, with its open tasks.
class ThemeTaskManager {
 public:
  static ThemeTaskManager& Current() { return *current_; }

  using TaskRef = std::shared_ptr<ThemeTaskItem>;
  bool IsActive = false;
  ThemeTaskConfig::ActType TTActType = ThemeTaskConfig::ActType::general;
  std::vector<TaskRef> NowOpenThemeTask;
  int32_t CompeleteTaskPointCount = 0;

  /// A task that is not open changes nothing.
  void CompleteTask(TaskRef task);

 private:
  static inline RunState<ThemeTaskManager> current_;
};

}  // namespace tansy
