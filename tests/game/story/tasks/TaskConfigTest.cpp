/*
 * Reads a small task table and checks what `TaskConfig` makes of its raw strings. `Init` turns
 * each row into a task with defaults, paths and lists of items, and also builds the lookups by
 * area, by day and by the task that others wait for.
 */
#include <gmock/gmock.h>

#include "game/shell/tables/TablesTest.h"
#include "game/story/tasks/TaskConfig.h"

namespace tansy {
namespace {

using ::testing::Contains;
using ::testing::ElementsAre;
using ::testing::HasSubstr;
using ::testing::IsEmpty;

class TaskConfigTest : public TablesTest {
 protected:
  TaskConfigTest()
      : TablesTest(R"("TaskConfig": [
          {"sBuildCSID": "Gate", "areaId": "Garden", "icon": "Gate", "need_coins": "20", "day_index": "1_1",
           "Reward": "gems,2", "reward_exp": "exp,5", "reward_item": "Wood_1,0"},
          {"sBuildCSID": "Path", "areaId": "Garden", "icon": "Common/Path", "active": ["Gate"], "activeType": "and",
           "isBuild": "no", "need_items": "Wood_1,2;Wood_2;Wood_3,x;Wood_4,3"},
          {"sBuildCSID": "Gate", "areaId": "Garden"}])") {
    TaskConfig::Current().Init();
  }
};

TEST_F(TaskConfigTest, TasksListTheirNeedsAndTheTasksThatWaitForThem) {
  const TaskConfig& tasks = TaskConfig::Current();
  const auto gate = tasks.GetItem("Gate"), path = tasks.GetItem("Path");
  // An icon without a folder gets the area in front of it. "Common/Path" already has a folder and
  // stays as it is.
  EXPECT_EQ(gate->icon, "Garden/Gate");
  EXPECT_EQ(gate->levelName, "MergeMapConfig");
  EXPECT_EQ(gate->GetStartBuildCutsceneIdPath(), "Gate");
  // The list joins "Reward" and "reward_exp". "Wood_1,0" from "reward_item" is left out because
  // its count is zero.
  EXPECT_THAT(gate->rewardItemList(),
              ElementsAre(MergeRewardItem{"gems", 2, ""}, MergeRewardItem{"exp", 5, ""}));
  EXPECT_EQ(path->icon, "Common/Path");
  EXPECT_EQ(path->GetStartBuildCutsceneIdPath(), "") << "A task that builds nothing must have no cut scene.";
  // "Wood_2" has no count and "Wood_3,x" has none that can be read. Both are left out, and the
  // items around them are kept.
  EXPECT_THAT(path->needItemList(),
              ElementsAre(MergeRewardItem{"Wood_1", 2, ""}, MergeRewardItem{"Wood_4", 3, ""}));
  EXPECT_THAT(log, Contains(HasSubstr("row Path, \"need_items\"")))
      << "The item that can't be read was not reported.";
  // This is the "active" list read backwards: "Path" waits for "Gate", so finishing "Gate" affects
  // "Path".
  EXPECT_THAT(tasks.GetEffectItems("Gate"), ElementsAre("Path"));
  EXPECT_THAT(tasks.GetEffectItems("Path"), IsEmpty());
  EXPECT_THAT(tasks.tasksOfOneMapDic.At("Garden"), ElementsAre("Gate", "Path"))
      << "The second task with the same id must be left out.";
  // The day index "1_1" is split into the day "1" and the place 1 within it. The entry is the
  // first "Gate" row, not the duplicate.
  EXPECT_EQ(tasks.items_SortByDayIndex.At("1").At(1), gate);
}

}  // namespace
}  // namespace tansy
