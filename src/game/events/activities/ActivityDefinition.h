#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/EnumNames.h"
#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "game/events/theme_tasks/ThemeTaskConfig.h"

namespace tansy {

/// An activity beside the story, such as theme tasks or bingo: when it runs, and what unlocks it.
class ActivityDefinition {
 public:
  enum class ActType : int32_t { None, DailySign, Batterpass, Chessboard, ThemeTask, LuckWheel };

  int32_t ActId = 0;
  /// The name of the theme. Used only for theme tasks.
  std::string Type;
  ThemeTaskConfig::ActType ThemeTaskType = ThemeTaskConfig::ActType::general;
  /// The id of the story task that unlocks the activity. Theme tasks are always unlocked if the id is empty,
  /// and never if it is nullopt. Bingo only needs the story task if it has no opening times.
  std::optional<std::string> Unlock;
  int32_t UnlockLV = 0;
  std::string ActTimeMin;
  std::string ActTimeMax;
  std::array<std::string, 3> Gift;
  ActType actType = ActType::None;

  bool HasWindow() const { return !ActTimeMin.empty() && !ActTimeMax.empty(); }
  /// Returns whether the server's time is between `ActTimeMin` and `ActTimeMax`. False if either is missing
  /// or can't be parsed.
  bool IsWindowOpen() const;

  static void Init();

  using ActivityRef = std::shared_ptr<const ActivityDefinition>;
  using Activities = std::vector<ActivityRef>;
  /// The activities that are neither theme tasks nor bingo. There is only one for each `ActType`.
  static inline RunState<OrderedMap<ActType, ActivityRef>> ActivityDefinitionsDict;
  /// The activities with theme tasks. There can be several.
  static inline RunState<OrderedMap<ActType, Activities>> ActivityDefinitionsDictList;
  /// The activities with bingo. There can be several.
  static inline RunState<OrderedMap<ActType, Activities>> ChessActivityDefinitionsDictList;

 private:
  void LoadBaseData(const TableRow& row);
};

ENUM_NAMES(ActivityDefinition::ActType, None, DailySign, Batterpass, Chessboard, ThemeTask, LuckWheel)

}  // namespace tansy
