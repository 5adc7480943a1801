/*
 * Describes one activity as a plain record and keeps three indexes of such records by kind, shared
 * by the whole run. One index holds a single record per kind, the other two a list per kind. The
 * records are shared as const, so whoever looks one up can hold on to it but can't change it.
 */
#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/EnumNames.h"
#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "game/events/side/theme_tasks/ThemeTaskConfig.h"

namespace tansy {

/// A side activity: when it may open, and the task that unlocks it.
class ActivityDefinition {
 public:
  enum class ActType : int32_t { None, DailySign, Batterpass, Chessboard, ThemeTask, LuckWheel };

  int32_t ActId = 0;
  std::string Type;
  ThemeTaskConfig::ActType ThemeTaskType = ThemeTaskConfig::ActType::general;
  std::string Unlock;
  int32_t UnlockLV = 0;
  std::string ActTimeMin;
  std::string ActTimeMax;
  std::array<std::string, 3> Gift;
  // Stays None until a kind is assigned, and the indexes below use this type as their key.
  ActType actType = ActType::None;

  static void Init();

  using ActivityRef = std::shared_ptr<const ActivityDefinition>;
  /// The kinds of which there is one.
  static inline RunState<OrderedMap<ActType, ActivityRef>> ActivityDefinitionsDict;
  static inline RunState<OrderedMap<ActType, std::vector<ActivityRef>>> ActivityDefinitionsDictList;
  static inline RunState<OrderedMap<ActType, std::vector<ActivityRef>>> ChessActivityDefinitionsDictList;
};

ENUM_NAMES(ActivityDefinition::ActType, None, DailySign, Batterpass, Chessboard, ThemeTask, LuckWheel)

}  // namespace tansy
