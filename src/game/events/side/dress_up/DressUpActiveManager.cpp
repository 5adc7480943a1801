/*
 * Parses the items of dress-up tasks from their text at each call, and counts completed tasks.
 */
#include "game/events/side/dress_up/DressUpActiveManager.h"

#include "game/shell/audio/AudioManager.h"

namespace tansy {

std::vector<MergeRewardItem> DressUpActiveTaskItem::needItemList() const {
  return MergeRewardItem::ParseList(needItems);
}
std::vector<MergeRewardItem> DressUpActiveTaskItem::rewardItemList() const {
  return MergeRewardItem::ParseList(RewardItems);
}

void DressUpActiveManager::EnterActiveMergePage() const { AudioManager::PlayEffect(&AudioClipSO::Button); }

void DressUpActiveManager::CompeleteTask(TaskRef task) {
  // `preTask` is null while no event runs, so without the first check a null task would match it.
  if (task && task == preTask) IsPreTaskComplete = true;
  // Counts only if the task was in the list, so completing it twice adds one.
  if (std::erase(NowOpenTask, task) > 0) ++CompeleteTaskCount;
}

}  // namespace tansy
