/*
 * Checks how finishing one task opens others, sends events and unlocks a character. A small set of
 * tables takes the place of the real ones, and a new user is created from it. Tasks are then
 * finished one by one, while handlers write down the events in the order in which they arrive.
 */
#include <gmock/gmock.h>

#include "game/shell/tables/TablesTest.h"
#include "game/story/characters/CharacterInfoConfig.h"
#include "game/story/characters/CharacterInfoUserModel.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/tasks/TaskInfo.h"
#include "game/story/user/UserModel.h"
#include "sdk/foundation/core/EventManager.h"

namespace tansy {
namespace {

class TaskInfoTest : public TablesTest {
 protected:
  // Gate and Well wait for nothing and are active from the start. Either needs one of them, while
  // "and" makes Both need the two. The tables are handed to the base class first, because the Init
  // calls read them.
  TaskInfoTest()
      : TablesTest(R"(
          "TaskConfig": [
            {"sBuildCSID": "Gate", "unLockFunFact": ["Rusty"]}, {"sBuildCSID": "Well"},
            {"sBuildCSID": "Either", "active": ["Gate", "Well"]},
            {"sBuildCSID": "Both", "active": ["Gate", "Well"], "activeType": "and"}],
          "FunFacts": {"sheet": {"1": {"FunFactID": "Rusty", "CharacterID": "Tom"}}})") {
    TaskConfig::Current().Init();
    CharacterInfoConfig::Current().Init();
  }
};

TEST_F(TaskInfoTest, FinishedTasksOpenThoseThatWaited) {
  const std::shared_ptr<UserModel> user = UserModel::Create(true, {});
  const auto status = [&](const char* id) { return user->GetTaskInfo(id)->status; };
  EXPECT_EQ(status("Gate"), TaskStatus::Active);
  EXPECT_EQ(status("Either"), TaskStatus::Unactive);

  using Osprey::EventManager::EventManager;
  const auto note = [this](const char* event, const std::string& what) {
    EventManager::RegisterEvent<std::string>(
        event,
        EventManager::Handler<std::string>(this, [=, this](const std::string& id) { Note(what + id); }));
  };
  note(osprey::game::TaskInfo::NewTaskEvent, "new ");
  note(osprey::game::TaskInfo::FinishTaskEvent, "finished ");
  // The waiting task is opened before the end of Gate is announced, so "new Either" comes first.
  user->GetTaskInfo("Gate")->SetStatus(TaskStatus::Finish, true);
  EXPECT_EQ(status("Both"), TaskStatus::Unactive);
  // With false the change is silent: Both opens, but neither "new Both" nor "finished Well" is
  // noted.
  user->GetTaskInfo("Well")->SetStatus(TaskStatus::Finish, false);
  EXPECT_EQ(status("Both"), TaskStatus::Active);
  EXPECT_THAT(happened, ::testing::ElementsAre("new Either", "finished Gate"));
  // Gate unlocks the fact Rusty, which belongs to Tom, and so Tom himself.
  EXPECT_TRUE(user->GetDataModel<CharacterInfoUserModel>()->unlockedCharacters.Has("Tom"));
}

}  // namespace
}  // namespace tansy
