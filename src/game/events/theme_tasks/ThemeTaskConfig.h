#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/EnumNames.h"
#include "base/OrderedMap.h"
#include "base/RunState.h"

namespace tansy {

class ThemeTaskDefinition;
struct TableRow;

/// The tables of the theme tasks. A theme is an event that runs for some days and has its own chain of tasks.
class ThemeTaskConfig {
 public:
  /// The variants of a theme, which differ in their rewards. The table "ActivityCount" says which variant
  /// runs. `exchange` only starts for players who have done the first task of the dress-up event, and only
  /// while the shop of that event is open.
  enum class ActType : int32_t { general, batterpass, exchange };

  /// The settings of one variant of a theme.
  struct ThemeTaskStruct {
    ActType type = ActType::general;
    /// Seconds that the theme runs.
    int32_t Timedef = 0;
    std::string Title;
    /// The number of points that the player needs for each stage. Each stage gives a reward.
    std::vector<int32_t> rate;
    /// The item that each stage gives.
    std::vector<std::string> rateReward;
    /// The number of items that each stage gives.
    std::vector<int32_t> rateRewardCount;
  };

  static ThemeTaskConfig& Current() { return *current_; }

  OrderedMap<std::string, std::vector<ThemeTaskStruct>> ThemeTaskDic;
  OrderedMap<std::string, std::shared_ptr<const ThemeTaskDefinition>> TotalTTDefinitionDic;
  std::vector<std::string> ThemeName;

  /// Reads the list of themes and the table of each theme. The tables don't ship. Unused while the event is
  /// switched off.
  void Init();
  void InitAllThemeTaskConfig();
  static ThemeTaskStruct LoadDic(const TableRow& row);

  /// Returns a variant of a theme; null if the theme doesn't have this variant.
  const ThemeTaskStruct* Find(const std::string& theme, ActType variant) const;

 private:
  static inline RunState<ThemeTaskConfig> current_;
};

ENUM_NAMES(ThemeTaskConfig::ActType, general, batterpass, exchange)

}  // namespace tansy
