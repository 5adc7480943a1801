#include "game/profile/ranking/LeaderBoardConfig.h"

#include "game/shell/tables/TableReader.h"

namespace tansy {

void LeaderBoardConfig::Init() {
  struct Row {
    int32_t grade = 0;
    std::vector<MergeRewardItem> rewards;
  };
  auto& ranks = *leaderBoardDic;
  ranks.Clear();
  const TableColumns<Row> columns = {
      {"Reward",
       [](Row& row, const TableCell& cell) { row.rewards = MergeRewardItem::ParseList(cell.Text()); }},
      // This column must be the last one in the list. When it is read, the row is complete and is stored.
      {"Grade",
       [&ranks](Row& row, const TableCell& cell) {
         if (!cell.Read(row.grade)) return;
         if (ranks.Has(row.grade)) return cell.Reject("rank that no row before it has");
         ranks.Set(row.grade, row.rewards);
       }},
  };
  ReadTable("leaderboard", columns, TableForm::Sheet);
}

}  // namespace tansy
