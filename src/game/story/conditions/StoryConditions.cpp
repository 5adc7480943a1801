/*
 * Decides whether conditions of the story hold. `ConditionListener` gathers the conditions of its
 * object once in `OnCreate`, and its `IsSatisfy` then asks them in turn until one fails. Without a
 * user or a `CutsceneManager`, the conditions that depend on it fail, even those that ask for
 * something not to be the case, such as `NotEqual` or `play` set to false.
 */
#include "game/story/conditions/StoryConditions.h"

#include <algorithm>

#include "game/map/skins/SkinStatus.h"
#include "game/story/cutscenes/CutsceneManager.h"
#include "game/story/user/UserModel.h"

namespace tansy {

COMPONENT(UserModelCondition)
COMPONENT(UserModelConditionLevelVideoAds)
COMPONENT(UserModelConditionSkin)
COMPONENT(UserModelConditionStar)
COMPONENT(UserModelConditionTask)
COMPONENT(UserModelConditionTutorialId)
COMPONENT(CutsceneCondition)
COMPONENT(CutsceneConditionPlay)
COMPONENT(ConditionListener)

bool UserModelConditionSkin::IsSatisfy(const Ref<UserModel>& user) {
  if (!user) return false;
  switch (status) {
    case SkinStatusType::Own:
      return user->GetSkinStatus(id)->IsOwnSkin(index);
    case SkinStatusType::Current:
      return user->GetSkinStatus(id)->CurrSkin() == index;
    case SkinStatusType::Unlock:
      return !user->IsLockSkin(id, index);
    case SkinStatusType::Lock:
      return user->IsLockSkin(id, index);
  }
  // Reached only if `status` holds a number that is none of the enum's values.
  return false;
}

bool UserModelConditionStar::IsSatisfy(const Ref<UserModel>& user) {
  if (!user) return false;
  const int stars = user->Stars().Star();
  // The player's stars are on the left side: with `num` 5, `Less` is satisfied by 4 stars but not
  // by 5.
  switch (compareType) {
    case CompareType::Equal:
      return stars == num;
    case CompareType::NotEqual:
      return stars != num;
    case CompareType::Less:
      return stars < num;
    case CompareType::LessEqual:
      return stars <= num;
    case CompareType::Greater:
      return stars > num;
    case CompareType::GreaterEqual:
      return stars >= num;
  }
  return false;
}

bool UserModelConditionTask::IsSatisfy(const Ref<UserModel>& user) {
  return user && user->GetTaskInfo(task)->Status() == status;
}

bool UserModelConditionTutorialId::IsSatisfy(const Ref<UserModel>& user) {
  // One comparison covers both wishes: if `completed` is false and the tutorial isn't completed,
  // false equals false and the condition holds.
  return user && user->IsCompletedTutorialId(id) == completed;
}

bool CutsceneCondition::IsSatisfy() { return CutsceneManager::Current().Exists(); }

bool CutsceneConditionPlay::IsSatisfy() {
  const Ref<CutsceneManager> scenes = CutsceneManager::Current();
  return scenes && scenes->Has(cutsceneId) == play;
}

void ConditionListener::OnCreate() {
  userConditions = Object().GetAll<UserModelCondition>();
  cutsceneConditions = Object().GetAll<CutsceneCondition>();
}

bool ConditionListener::IsSatisfy(const Ref<UserModel>& user) const {
  // A reference that has become null counts as a failed condition rather than being skipped.
  return std::ranges::all_of(userConditions,
                             [&user](const auto& one) { return one && one->IsSatisfy(user); }) &&
         std::ranges::all_of(cutsceneConditions, [](const auto& one) { return one && one->IsSatisfy(); });
}

}  // namespace tansy
