/*
 * Follows a finished task into everything that depends on it: the tasks that it opens, the events
 * that it reports, the characters that it unlocks and the popup about stars. The tests use a fresh
 * user with four small tasks, two of which wait for the other two. Saved data is written as JSON
 * and read back, because repairs and checks against the tables happen while reading.
 */
#include <gmock/gmock.h>

#include "engine/core/Scene.h"
#include "engine/ui/Text.h"
#include "game/shell/tables/TablesTest.h"
#include "game/story/characters/CharacterInfoConfig.h"
#include "game/story/characters/CharacterInfoUserModel.h"
#include "game/story/events/EventConfig.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/tasks/TaskInfo.h"
#include "game/story/tasks/TaskLastAndNewState.h"
#include "game/story/tasks/TaskUpdateShow.h"
#include "game/story/user/UserModel.h"
#include "sdk/foundation/core/EventManager.h"
#include "toolkit/json/CustomJSON.h"

namespace tansy {
namespace {

class TaskInfoTest : public TablesTest {
 protected:
  // "Either" has no "activeType" and opens after one of its two tasks, while "Both" needs the two
  // of them. "Gate" leads to Tom through the fact "Rusty", and the event "Feast" leads to Ann once
  // "Well" is finished.
  TaskInfoTest()
      : TablesTest(R"(
          "TaskConfig": [
            {"sBuildCSID": "Gate", "unLockFunFact": ["Rusty"]}, {"sBuildCSID": "Well"},
            {"sBuildCSID": "Either", "active": ["Gate", "Well"]},
            {"sBuildCSID": "Both", "active": ["Gate", "Well"], "activeType": "and"}],
          "EventConfig": {"Story": {"Feast": {"conditions": ["Well"], "unLockCharactor": ["Ann"], "unLockFunFact": [""]}}, "Notes": {}},
          "FunFacts": {"sheet": {"1": {"FunFactID": "Rusty", "CharacterID": "Tom"}, "2": {"FunFactID": "FF140", "CharacterID": "Tom"}}, "Notes": {}})") {
    TaskConfig::Current().Init();
    CharacterInfoConfig::Current().Init();
    EventConfig::Current().Init();
  }
};

TEST_F(TaskInfoTest, FinishedTaskOpensTheTasksThatWaitedForIt) {
  const std::shared_ptr<UserModel> user = UserModel::Create(true, {});
  const auto status = [&](const char* id) { return user->GetTaskInfo(id)->status; };
  // "Gate" waits for no other task, so it is active from the start.
  EXPECT_EQ(status("Gate"), TaskStatus::Active);
  EXPECT_EQ(status("Either"), TaskStatus::Unactive);

  using Osprey::EventManager::EventManager;
  const auto note = [this](const char* event, const std::string& what) {
    // The handler copies `what`, since the parameter is gone by the time the event arrives.
    EventManager::RegisterEvent<std::string>(
        event,
        EventManager::Handler<std::string>(this, [=, this](const std::string& id) { Note(what + id); }));
  };
  note(osprey::game::TaskInfo::NewTaskEvent, "new ");
  note(osprey::game::TaskInfo::FinishTaskEvent, "finished ");
  user->GetTaskInfo("Gate")->SetStatus(TaskStatus::Finish, true);
  EXPECT_EQ(status("Both"), TaskStatus::Unactive);
  // With `false`, the change is made without any report. "Both" opens all the same, but `happened`
  // keeps only the two entries from "Gate", where the opened task comes before the finished one.
  user->GetTaskInfo("Well")->SetStatus(TaskStatus::Finish, false);
  EXPECT_EQ(status("Both"), TaskStatus::Active);
  EXPECT_THAT(happened, ::testing::ElementsAre("new Either", "finished Gate"));
  EXPECT_TRUE(user->GetDataModel<CharacterInfoUserModel>()->unlockedCharacters.Has("Tom"));
}

TEST_F(TaskInfoTest, TagsInSavedCharactersRequestRepairs) {
  const std::shared_ptr<UserModel> user = UserModel::Create(true, {});
  // The repairs below work out the characters from finished tasks, so there must be some.
  for (const char* task : {"Gate", "Well"}) user->GetTaskInfo(task)->SetStatus(TaskStatus::Finish, false);
  CharacterInfoUserModel& people = *user->GetDataModel<CharacterInfoUserModel>();
  const auto read = [&people](const char* json) {
    // Empties the model first. Otherwise characters from an earlier call would show up in the next
    // result.
    people.Reset();
    people.DeserializeFromJson(CustomJSON::Deserialize(json, false), UserDataDeserializeType::Local);
    return people.SerializeToJson(UserDataSerializeType::Local).ToString();
  };
  const std::string tom = R"("Tom":{"UFF":["Rusty"],"infoChecked":true})";
  // The tag is a request and not a character. It brings back Tom, whose fact belongs to the
  // finished "Gate", and isn't written out again.
  EXPECT_EQ(read(R"({"updateJson": 1})"), "{" + tom + "}");
  // This tag repairs from events instead of tasks. Ann's list stays empty because the only fact of
  // "Feast" is an empty string.
  EXPECT_EQ(read(R"({"update_event_json_tag": 1})"), R"({"Ann":{"UFF":[],"infoChecked":true}})");
  // This tag corrects saved facts and adds no characters. "FF140", which the table assigns to Tom,
  // is taken from Ann, while "Blue", which isn't in the table, stays.
  EXPECT_EQ(read(R"({"update_event_correct_tag": 1, "Ann": {"UFF": ["FF140", "Blue"]}})"),
            R"({"Ann":{"UFF":["Blue"],"infoChecked":false}})");
  EXPECT_EQ(read(R"({"updateJson": 1, "Ann": 5, "Bob": null})"), "{" + tom + "}")
      << "Entries that can't be read must be left out.";
}

TEST_F(TaskInfoTest, LastTaskKeepsTheTasksThatItOpened) {
  const std::shared_ptr<UserModel> user = UserModel::Create(true, {});
  TaskLastAndNewState& last = user->GetTaskLastAndNewState();
  user->GetTaskInfo("Gate")->SetStatus(TaskStatus::Finish, false);
  // The tasks opened by "Gate" are collected by this call, so the status has to be set before it.
  last.SetTaskStateAndAddNewTask(*user->GetTaskInfo("Gate"));
  EXPECT_THAT(last.NewUnlockedTask(), ::testing::ElementsAre("Either"));
  const CustomJSONObject saved = last.SerializeToJson();
  // Clearing keeps `lastCompleteTaskNotNull`. The state was saved before, and reading it back
  // below also restores the last task and its pending animation.
  last.ClearTaskLastAndNewState();
  EXPECT_EQ(last.lastCompleteTaskNotNull, "Gate");
  last.DeserializeFromJson(saved, UserDataDeserializeType::Local);
  EXPECT_TRUE(last.LastCompleteTask() == "Gate" && last.WillHasAnimation());
  // A copy starts without this field, although the original still has it.
  EXPECT_EQ(last.Copy().lastCompleteTaskNotNull, "");
  last.DeserializeFromJson(CustomJSON::Deserialize(R"({"lastCompleteTask": "Moat"})", false),
                           UserDataDeserializeType::Local);
  EXPECT_EQ(last.lastCompleteTaskNotNull, "") << "A task that is no longer in the table must be ignored.";
}

TEST_F(TaskInfoTest, PopupShowsTheStarsOfTasksThatWereTakenBack) {
  const std::shared_ptr<UserModel> user = UserModel::Create(true, {});
  for (const char* task : {"Gate", "Well", "Both"}) user->GetTaskInfo(task)->starNum = 3;
  // The status is written directly and not through `SetStatus`, so no other task opens and nothing
  // is reported.
  user->GetTaskInfo("Gate")->status = TaskStatus::Finish;
  TaskUpdateShow::MergeData(user.get(), {user->GetTaskInfo("Gate"), user->GetTaskInfo("Both")});
  ExpectError("user is null");
  // Without a user, the call reports an error and must leave the result of the call above
  // untouched, as the popup still shows it.
  TaskUpdateShow::MergeData(nullptr, {user->GetTaskInfo("Gate")});
  const Ref<SceneObject> object = Scene::Create("Popup");
  const Ref<TaskUpdateShow> popup = object->Add<TaskUpdateShow>();
  // The loop goes over pointers to the popup's fields and gives each its own text. They must be
  // filled before the first frame, in which the popup writes to them.
  for (Ref<Text>* text :
       {&popup->contentReduce, &popup->contentAdd, &popup->contentModify, &popup->text_starNum})
    *text = Scene::Create("Text", object->GetNode())->Add<Text>();
  Frame();
  // Two tasks with three stars each were passed on, but only the stars of one are counted.
  EXPECT_EQ(popup->text_starNum->GetText(), "X3");
  EXPECT_TRUE(popup->contentReduce->Object().ActiveSelf());
  EXPECT_FALSE(popup->contentAdd->Object().ActiveSelf());
}

}  // namespace
}  // namespace tansy
