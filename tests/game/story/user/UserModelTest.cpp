/*
 * Checks how the user's story is read from the save, written back and changed by event tasks or a
 * new device. The tests write a record under the save key or feed it to a model directly, load it,
 * and compare what the model then reports or serializes. Errors that a load will log are announced
 * with ExpectError before that load.
 */
#include "game/events/dress_up/DressUpActiveManager.h"
#include "game/events/theme_tasks/ThemeTaskManager.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/user/UserModel.h"
#include "sdk/foundation/core/EventManager.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "support/GameTest.h"
#include "toolkit/json/CustomJSON.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;

class UserModelTest : public GameTest {
 protected:
  static UserModel& User() { return *GameManager::Instance()->User; }
};

TEST_F(UserModelTest, BrokenEntryDoesntLoseTheRestOfTheStory) {
  // One entry for each case: a look and a task of the wrong type, a readable task, a status out of
  // the known range, and a task that the table doesn't have.
  SaveUtils::SetString(Consts::SaveKey_Area_Info, R"({
    "skins": {"Fence": 7},
    "tasks": {"Garden_Gate": {"status": 3}, "Garden_Beds": 5, "Garden_Hens": {"status": 99}, "Of a later version": {"status": 1}}})");
  Frame();
  ExpectError("The saved look of Fence");
  ExpectError("The saved task Garden_Beds");
  ExpectError("What is saved under Area_Info can't be read: Fence Garden_Beds");
  Kill();
  EXPECT_TRUE(User().IsFinished("Garden_Gate"));
  EXPECT_FALSE(User().IsFinished("Garden_Hens"))
      << "A state that only a later version knows must not count as finished.";
  // The unknown status is written back as it was, so saving here doesn't take it away from a later
  // version.
  EXPECT_EQ(User().SerializeToJson(UserDataSerializeType::Local)["tasks"]["Garden_Hens"].GetInt("status"),
            99);
  // The unreadable entry of Garden_Beds doesn't block the task: it is active again. An empty list
  // of states, as in the next check, selects every task of the area.
  EXPECT_EQ(User().GetTasks("Map_Area1", {TaskStatus::Active}), UserModel::TaskIds{"Garden_Beds"});
  EXPECT_EQ(User().GetTasks("Map_Area1", {}), TaskConfig::Current().tasksOfOneMapDic.At("Map_Area1"));
  EXPECT_FALSE(User().SerializeToJson(UserDataSerializeType::Local)["tasks"]["Of a later version"].isNull());
}

TEST_F(UserModelTest, UnreadableStoryIsKeptBesideTheNewOne) {
  // The text breaks off inside an object, so nothing of it can be parsed. Saving then replaces it
  // under its own key, and the copy is what remains of it.
  const std::string torn = R"({"tasks": {"Garden_Gate")";
  SaveUtils::SetString(Consts::SaveKey_Area_Info, torn);
  ExpectError("What is saved under Area_Info can't be read");
  User().RefreshByLocalData();
  GameManager::Instance()->SaveData();
  EXPECT_EQ(SaveUtils::GetString("Area_Info_unreadable"), torn);
  EXPECT_NE(SaveUtils::GetString(Consts::SaveKey_Area_Info), torn);
}

TEST_F(UserModelTest, OlderRecordDoesntReturnSpentStars) {
  StarInfo& stars = User().Stars();
  stars.DeserializeFromJson(CustomJSON::Deserialize(R"({"base": 4, "starSpent": 9, "giftIndex": 2})", false));
  // The second record has fewer spent stars, so 9 is kept over 5, and the missing giftIndex leaves
  // 2 in place. The base isn't protected in this way: it is missing here and becomes 0.
  stars.DeserializeFromJson(CustomJSON::Deserialize(R"({"starSpent": 5, "reduceCount": 1})", false));
  EXPECT_EQ(CustomJSON::Serialize(stars.SerializeToJson(), false),
            R"({"base":0,"starSpent":9,"giftIndex":2,"reduceCount":1})");
}

TEST_F(UserModelTest, CompletedEventTaskGivesItsPointsOrIsRemoved) {
  std::vector<std::shared_ptr<ThemeTaskItem>>& themes = ThemeTaskManager::Current().NowOpenThemeTask;
  for (const int points : {3, 50}) {
    themes.push_back(std::make_shared<ThemeTaskItem>());
    themes.back()->getRate = points;
  }
  // Only the points of the completed task are added, so the total is 3 and not 53.
  EXPECT_TRUE(User().CompleteTask(themes.front(), Vec3(0)));
  EXPECT_EQ(ThemeTaskManager::Current().CompeleteTaskPointCount, 3);
  std::vector<std::shared_ptr<DressUpActiveTaskItem>>& looks = DressUpActiveManager::Instance().NowOpenTask;
  looks.push_back(std::make_shared<DressUpActiveTaskItem>());
  EXPECT_TRUE(User().CompleteTask(looks.front(), Vec3(0)));
  EXPECT_TRUE(looks.empty());
}

TEST_F(UserModelTest, NewDeviceRestartsTheVisitCount) {
  using Osprey::EventManager::EventManager;
  EventManager::RegisterEvent(
      UserModel::DEVIDChangeEvent,
      EventManager::Handler<std::string>(this, [this](const std::string& id) { Note(id); }));
  User().currentVisitCount = 3;
  // The first call counts from the present 3 and returns 0. At 5 visits the result is 5 - 3 = 2,
  // until a new device id sets the starting point to 5.
  EXPECT_EQ(User().NewVisitCount(), 0);
  User().currentVisitCount = 5;
  EXPECT_EQ(User().NewVisitCount(), 2);
  User().devId("phone");
  EXPECT_EQ(User().NewVisitCount(), 0);
  EXPECT_EQ(happened, std::vector<std::string>{"phone"});

  const std::string id = UserModel::GetUniqueID();
  Restart();
  EXPECT_EQ(UserModel::GetUniqueID(), id);
}

}  // namespace tansy
