/*
 * Closes a task and adds its points, provided that this very object is on the open list.
 */
#include "game/events/side/theme_tasks/ThemeTaskManager.h"

namespace tansy {

void ThemeTaskManager::CompleteTask(TaskRef task) {
  if (std::erase(NowOpenThemeTask, task) > 0) CompeleteTaskPointCount += task->getRate;
}

}  // namespace tansy
