#pragma once

#include <string>
#include <vector>

#include "engine/core/SceneObject.h"
#include "game/story/tasks/TaskInfo.h"

namespace tansy {

class UserModel;

// Conditions on the player's progress and on cut scenes. Each condition is a component. The
// `ConditionListener` on the same object checks it.

/// The base class of conditions on the player's progress. `IsSatisfy` gets the progress as a `UserModel`. The
/// version in this class only checks that `user` isn't null.
class UserModelCondition : public Component {
 public:
  virtual bool IsSatisfy(const Ref<UserModel>& user) { return user.Exists(); }
};

/// A condition on levels with video ads. Never satisfied, since this game has none. Unused by this game.
class UserModelConditionLevelVideoAds : public UserModelCondition {
 public:
  bool IsSatisfy(const Ref<UserModel>&) override { return false; }
};

enum class SkinStatusType : int32_t { Lock, Unlock, Own, Current };
ENUM_NAMES(SkinStatusType, Lock, Unlock, Own, Current)

/// A condition on one look of an object: whether it is locked, unlocked, owned or shown. `id` is the id of
/// the object's list of looks in `SkinConfig`, and `index` is the number of the look in this list.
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

/// Compares the player's stars with `num`: `Less` means fewer stars than `num`. Unused by this game.
class UserModelConditionStar : public UserModelCondition {
 public:
  int32_t num = 0;
  CompareType compareType = CompareType::Equal;

  bool IsSatisfy(const Ref<UserModel>& user) override;

  MEMBERS(UserModelConditionStar, num, compareType)
};

/// A condition on the status of a task. Unused by this game.
class UserModelConditionTask : public UserModelCondition {
 public:
  std::string task;
  TaskStatus status = TaskStatus::Unactive;

  bool IsSatisfy(const Ref<UserModel>& user) override;

  MEMBERS(UserModelConditionTask, task, status)
};

/// A condition on the tutorial `id`. If `completed` is true, satisfied if the player has completed the
/// tutorial; otherwise if they haven't. Completed tutorials are forgotten when the game ends.
/// Unused by this game.
class UserModelConditionTutorialId : public UserModelCondition {
 public:
  int32_t id = 0;
  bool completed = false;

  bool IsSatisfy(const Ref<UserModel>& user) override;

  MEMBERS(UserModelConditionTutorialId, id, completed)
};

/// The base class of conditions on cut scenes. `IsSatisfy` of this class only checks that a `CutsceneManager`
/// exists. Unused by this game.
class CutsceneCondition : public Component {
 public:
  virtual bool IsSatisfy();
};

/// A condition on the cut scene `cutsceneId`. If `play` is true, satisfied while the cut scene plays;
/// otherwise while it doesn't. Unused by this game.
class CutsceneConditionPlay : public CutsceneCondition {
 public:
  std::string cutsceneId;
  bool play = true;

  bool IsSatisfy() override;

  MEMBERS(CutsceneConditionPlay, cutsceneId, play)
};

/// Checks whether all condition components on the same scene object are satisfied. Also satisfied if the
/// object has no conditions. Conditions that are added after the listener was created are ignored.
class ConditionListener : public Component {
 public:
  bool IsSatisfy(const Ref<UserModel>& user) const;

  void OnCreate() override;

 private:
  std::vector<Ref<UserModelCondition>> userConditions;
  std::vector<Ref<CutsceneCondition>> cutsceneConditions;
};

}  // namespace tansy
