/*
 * Turns the rows of the achievement table into a map from kind to condition to id, skipping rows
 * without an id or a kind.
 */
#include "game/profile/achievements/AchievementConfig.h"

#include "game/shell/tables/TableReader.h"

namespace tansy {

void AchievementConfig::Init() {
  struct Row {
    int32_t id = 0;
    AchievementType type = AchievementType::none;
    std::string rate;
  };
  static const TableColumns<Row> columns = {
      {"ID", &Row::id},
      {"Type", &Row::type},
      {"Rate", &Row::rate},
  };

  // Repeated calls must not keep rows of an earlier load.
  Data->Clear();
  for (const Row& row : ReadTable("AchievementReward", columns))
    if (row.id != 0 && row.type != AchievementType::none)
      (*Data)[row.type].Set(row.rate, std::to_string(row.id));
}

}  // namespace tansy
