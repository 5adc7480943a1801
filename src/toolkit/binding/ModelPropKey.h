/*
 * Defines a closed set of keys for model changes. `ENUM_NAMES` ties each key to its name, so that
 * the keys can also be handled as text.
 */
#pragma once

#include "base/EnumNames.h"

namespace tansy {

/// The properties of models whose changes `ModelBinder` announces. Their names are the keys.
enum class ModelPropKey {
  UserMusic,
  UserSound,
  UserCash,
  UserEnergy,
  UserStar,
  UserLevel,
  UserProps,
  UserStartProps,
  UserLevelInfo,
  UserTask,
  UserUnlimitedEnergy,
  LevelMoves,
  LevelStars,
  LevelScore,
  LevelTargets,
  LevelTargetsInstantly,
  FacebookLoginLogout,
  UserFriends,
  FriendMaxLevel,
  FriendsAction,
  FriendsLevelInfo,
  Picture,
  SuccessfulSwitch,
  LevelTargetSatisfied,
  OnExitElement,
  CurrentMap,
  StarAwardIndex,
};
// Repeats the enumerators above in the same order. Whoever adds, renames or removes a key must
// change this list as well, or the names no longer match the enum.
ENUM_NAMES(ModelPropKey, UserMusic, UserSound, UserCash, UserEnergy, UserStar, UserLevel, UserProps,
           UserStartProps, UserLevelInfo, UserTask, UserUnlimitedEnergy, LevelMoves, LevelStars, LevelScore,
           LevelTargets, LevelTargetsInstantly, FacebookLoginLogout, UserFriends, FriendMaxLevel,
           FriendsAction, FriendsLevelInfo, Picture, SuccessfulSwitch, LevelTargetSatisfied, OnExitElement,
           CurrentMap, StarAwardIndex)

}  // namespace tansy
