/*
 * Reads the list of themes into settings grouped by theme name, then loads the task table of each
 * theme. Init empties all three containers and reads the rows before it calls
 * InitAllThemeTaskConfig, which depends on the names gathered from them. LoadDic turns a single
 * row into settings, and Find searches the variants of a theme.
 */
#include "game/events/theme_tasks/ThemeTaskConfig.h"

#include <algorithm>

#include "base/Log.h"
#include "game/events/theme_tasks/ThemeTaskDefinition.h"
#include "game/shell/tables/TableReader.h"

namespace tansy {

namespace {

constexpr const char* ThemeTable = "ThemeTaskConfig";

}  // namespace

void ThemeTaskConfig::Init() {
  ThemeTaskDic.Clear();
  TotalTTDefinitionDic.Clear();
  ThemeName.clear();
  for (const TableRow& row : RowsOf(ThemeTable))
    WithCell(ThemeTable, row, "ActiveName", [&](const TableCell& name) {
      // A theme with three variants has three rows but must be loaded only once, so its name is
      // noted at the first row. The test has to come before the next line, which creates the
      // entry.
      if (!ThemeTaskDic.Has(name.Text())) ThemeName.push_back(name.Text());
      ThemeTaskDic[name.Text()].push_back(LoadDic(row));
    });
  InitAllThemeTaskConfig();
}

void ThemeTaskConfig::InitAllThemeTaskConfig() {
  for (const std::string& name : ThemeName) {
    const auto theme = std::make_shared<ThemeTaskDefinition>();
    theme->LoadTTConfigByName(name);
    TotalTTDefinitionDic.Set(name, theme);
  }
}

ThemeTaskConfig::ThemeTaskStruct ThemeTaskConfig::LoadDic(const TableRow& row) {
  using Theme = ThemeTaskStruct;
  // Rate has to be read before RateReward, which cuts its list to the number of rates.
  static const TableColumns<Theme> columns = {
      {"ActiveType",
       [](Theme& theme, const TableCell& cell) {
         if (!cell.Read(theme.type)) Log::Error("ThemeTask ActiveType Error!!");
       }},
      {"ActiveTime", &Theme::Timedef},
      {"Rate", &Theme::rate, Cells::Numbers},
      {"ActiveTitle", &Theme::Title},
      {"RateReward",
       [](Theme& theme, const TableCell& cell) {
         std::vector<std::string> rewards = cell.Split(';');
         // With two rates and three rewards, the third reward is dropped. Taking the smaller size
         // also keeps a short list from being padded with empty texts.
         rewards.resize(std::min(rewards.size(), theme.rate.size()));
         for (const std::string& text : rewards) {
           const auto reward = MergeRewardItem::Parse(text);
           if (!reward) continue;
           // Name and number are added together, so one index fits both lists.
           theme.rateReward.push_back(reward->name);
           theme.rateRewardCount.push_back(reward->num);
         }
       }},
  };
  Theme theme;
  ReadRow(theme, ThemeTable, row, columns);
  return theme;
}

const ThemeTaskConfig::ThemeTaskStruct* ThemeTaskConfig::Find(const std::string& theme,
                                                              ActType variant) const {
  const auto* const variants = ThemeTaskDic.Find(theme);
  if (!variants) return nullptr;
  const auto found = std::ranges::find(*variants, variant, &ThemeTaskStruct::type);
  // The pointer leads into ThemeTaskDic, so don't keep it across a call of Init.
  return found == variants->end() ? nullptr : &*found;
}

}  // namespace tansy
