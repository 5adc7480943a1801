/*
 * Fills the map of rewards by day from a table, emptying it first so that it can be read again.
 */
#include "game/events/sign_in/DailySignConfig.h"

#include "base/Format.h"
#include "base/Log.h"
#include "game/board/rewards/RewardCells.h"

namespace tansy {

void DailySignConfig::Init() {
  struct Day {
    int32_t id = 0;
    std::vector<MergeRewardItem> rewards;
  };
  static const TableColumns<Day> columns = {{"ID", &Day::id}, {"Rewards", &Day::rewards, Cells::Rewards}};
  dailySignDict->Clear();
  for (Day& day : ReadTable(configName, columns, TableForm::Sheet)) {
    // The first row of a day wins. Rows with an ID of 0 or below are dropped without a warning.
    if (dailySignDict->Has(day.id))
      Log::Warning(Format("{0} has two rows for {1}", configName, day.id));
    else if (day.id > 0)
      dailySignDict->Add(day.id, std::move(day.rewards));
  }
}

}  // namespace tansy
