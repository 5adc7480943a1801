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

/// A side activity: when it may open, and the task that unlocks it.
class ActivityDefinition {
 public:
  enum class ActType : int32_t { None, DailySign, Batterpass, Chessboard, ThemeTask, LuckWheel };

  int32_t ActId = 0;
  /// For theme tasks the name of the theme.
  std::string Type;
  ThemeTaskConfig::ActType ThemeTaskType = ThemeTaskConfig::ActType::general;
  /// None where the table says nothing, which is not the same as a task without a name.
  std::optional<std::string> Unlock;
  int32_t UnlockLV = 0;
  std::string ActTimeMin;
  std::string ActTimeMax;
  std::array<std::string, 3> Gift;
  ActType actType = ActType::None;

  bool HasWindow() const { return !ActTimeMin.empty() && !ActTimeMax.empty(); }
  /// Between the two, by the server's clock. A moment that nobody can read never comes.
  bool IsWindowOpen() const;

  static void Init();

  using ActivityRef = std::shared_ptr<const ActivityDefinition>;
  using Activities = std::vector<ActivityRef>;
  /// The kinds of which there is one.
  static inline RunState<OrderedMap<ActType, ActivityRef>> ActivityDefinitionsDict;
  static inline RunState<OrderedMap<ActType, Activities>> ActivityDefinitionsDictList;
  static inline RunState<OrderedMap<ActType, Activities>> ChessActivityDefinitionsDictList;

 private:
  void LoadBaseData(const TableRow& row);
};

ENUM_NAMES(ActivityDefinition::ActType, None, DailySign, Batterpass, Chessboard, ThemeTask, LuckWheel)

}  // namespace tansy
