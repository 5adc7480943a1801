#pragma once

#include <string>
#include <vector>

#include "engine/core/SceneObject.h"
#include "game/story/tasks/TaskInfo.h"

namespace tansy {

class UserModel;

// What has to be true before something of the story happens. Conditions stand on the object whose
// listener asks them.

/// Asks what the player has done. By itself it only needs a player.
class UserModelCondition : public Component {
 public:
  virtual bool IsSatisfy(const Ref<UserModel>& user) { return user.Exists(); }
};

/// For a kind of level that this game doesn't have: never true.
class UserModelConditionLevelVideoAds : public UserModelCondition {
 public:
  bool IsSatisfy(const Ref<UserModel>&) override { return false; }
};

enum class SkinStatusType : int32_t { Lock, Unlock, Own, Current };
ENUM_NAMES(SkinStatusType, Lock, Unlock, Own, Current)

/// How far the player is with one look of an object.
class UserModelConditionSkin : public UserModelCondition {
 public:
  std::string id;
  int32_t index = 0;
  SkinStatusType status = SkinStatusType::Lock;

  bool IsSatisfy(const Ref<UserModel>& user) override;

  MEMBERS(UserModelConditionSkin, id, index, status)
};

enum class CompareType : int32_t { Equal, NotEqual, Less, LessEqual, Greater, GreaterEqual };
ENUM_NAMES(CompareType, Equal, NotEqual, Less, LessEqual, Greater, GreaterEqual)

/// The player's stars stand on the left: `Less` means that they are fewer than `num`.
class UserModelConditionStar : public UserModelCondition {
 public:
  int32_t num = 0;
  CompareType compareType = CompareType::Equal;

  bool IsSatisfy(const Ref<UserModel>& user) override;

  MEMBERS(UserModelConditionStar, num, compareType)
};

class UserModelConditionTask : public UserModelCondition {
 public:
  std::string task;
  TaskStatus status = TaskStatus::Unactive;

  bool IsSatisfy(const Ref<UserModel>& user) override;

  MEMBERS(UserModelConditionTask, task, status)
};

/// Completed tutorials are forgotten with the end of the run.
class UserModelConditionTutorialId : public UserModelCondition {
 public:
  int32_t id = 0;
  bool completed = false;

  bool IsSatisfy(const Ref<UserModel>& user) override;

  MEMBERS(UserModelConditionTutorialId, id, completed)
};

/// Asks what plays on the map. By itself it only needs somebody who could play something.
class CutsceneCondition : public Component {
 public:
  virtual bool IsSatisfy();
};

class CutsceneConditionPlay : public CutsceneCondition {
 public:
  std::string cutsceneId;
  bool play = true;

  bool IsSatisfy() override;

  MEMBERS(CutsceneConditionPlay, cutsceneId, play)
};

/// Gathers the conditions of its object when it is created; without any it is always satisfied.
class ConditionListener : public Component {
 public:
  bool IsSatisfy(const Ref<UserModel>& user) const;

  void OnCreate() override;

 private:
  std::vector<Ref<UserModelCondition>> userConditions;
  std::vector<Ref<CutsceneCondition>> cutsceneConditions;
};

}  // namespace tansy
