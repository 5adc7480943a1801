#pragma once

#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "game/board/record/MergeLevelManager.h"
#include "game/shell/manager/GameManager.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/user/UserModel.h"
#include "support/GameTest.h"

namespace tansy {

/// Replaces the story tasks by those of the test. They are in the first area, and all of them are open.
class StoryTasksTest : public GameTest {
 protected:
  static UserModel& User() { return *GameManager::Instance()->User; }

  static TaskItem Task(const std::string& id, int32_t coins, const std::string& things = "") {
    TaskItem task(id);
    task.sBuildCutsceneId = id;
    task.areaId = "Map_Area1";
    task.levelName = MergeLevelManager::MapName_Main;
    task.needCoins = coins;
    task.needItems = things;
    task.mapPoint = "Garden_Gate";
    task.taskDescribe = id;
    return task;
  }
  static void SetTasks(std::vector<TaskItem> tasks) {
    TaskConfig& table = TaskConfig::Current();
    table = {};
    for (TaskItem& one : tasks) {
      const auto task = std::make_shared<const TaskItem>(std::move(one));
      table.items.Add(task->id, task);
      table.tasksOfOneMapDic[task->areaId].push_back(task->id);
      if (!task->task_day.empty()) table.items_SortByDayIndex[task->task_day].Set(task->task_dayIndex, task);
    }
    User().Reset();
  }
  /// Puts `count` items into the storage bag of the main board.
  static void Give(const std::string& thing, int count) {
    const auto board = MergeLevelManager::Instance().Find(MergeLevelManager::MapName_Main);
    for (int i = 0; i < count; ++i) board->AddToStorePackList(MergeItemData::Create(thing, {0, 0}));
  }
};

}  // namespace tansy
