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

/// The themes that theme tasks come with, and the tasks of each. Nothing reads their tables at the
/// start, so there are none until somebody calls `Init`.
class ThemeTaskConfig {
 public:
  /// The variants, which differ in their rewards. The last one is for who has reached the dress-up event.
  enum class ActType : int32_t { general, batterpass, exchange };

  /// A theme in one of its variants.
  struct ThemeTaskStruct {
    ActType type = ActType::general;
    /// How long it lasts, in seconds.
    int32_t Timedef = 0;
    std::string Title;
    /// The points at which a stage is reached, and what each of them pays.
    std::vector<int32_t> rate;
    std::vector<std::string> rateReward;
    std::vector<int32_t> rateRewardCount;
  };

  static ThemeTaskConfig& Current() { return *current_; }

  OrderedMap<std::string, std::vector<ThemeTaskStruct>> ThemeTaskDic;
  OrderedMap<std::string, std::shared_ptr<const ThemeTaskDefinition>> TotalTTDefinitionDic;
  std::vector<std::string> ThemeName;

  /// Reads the list of themes, and the table of each.
  void Init();
  void InitAllThemeTaskConfig();
  static ThemeTaskStruct LoadDic(const TableRow& row);

  /// None when the theme doesn't come in this variant.
  const ThemeTaskStruct* Find(const std::string& theme, ActType variant) const;

 private:
  static inline RunState<ThemeTaskConfig> current_;
};

ENUM_NAMES(ThemeTaskConfig::ActType, general, batterpass, exchange)

}  // namespace tansy
