/*
 * Builds the price, duration and rewards of each bingo round from a table in which a round can
 * span several rows, one for each kind of square.
 */
#include "game/events/bingo/ChessboardRewardConfig.h"

#include "game/shell/tables/TableReader.h"

namespace tansy {

namespace {

constexpr const char* RewardTable = "ChessboardGameConfig";

}  // namespace

// The index creates the round at its first row; later rows of the same round are loaded into the
// same object.
void ChessboardRewardConfig::LoadBPData(const TableRow& row, int32_t round) {
  (*bpChessboardRewardDict)[round].Load(row);
}
void ChessboardRewardConfig::LoadGEData(const TableRow& row, int32_t round) {
  (*geChessboardRewardDict)[round].Load(row);
}
void ChessboardRewardConfig::LoadEXData(const TableRow& row, int32_t round) {
  (*exChessboardRewardDict)[round].Load(row);
}

void ChessboardRewardConfig::Load(const TableRow& row) {
  WithCell(RewardTable, row, "SquareType", [&](const TableCell& square) {
    ChessBoradRewardType kind = ChessBoradRewardType::none;
    if (!square.Read(kind)) return;
    // Built anew for each row instead of being static, because the lambdas hold the row's `kind`.
    // It decides which entry of the two maps the row fills, so rows for `cross` and `all` add to
    // one round side by side.
    const TableColumns<ChessboardRewardConfig> columns = {
        {"RoundCost", &ChessboardRewardConfig::RoundCost},
        {"ActiveTime", &ChessboardRewardConfig::activityTime},
        {"SquareNum", [kind](ChessboardRewardConfig& round,
                             const TableCell& cell) { cell.Read(round.SquareNumDic[kind]); }},
        {"SquareReward",
         [kind](ChessboardRewardConfig& round, const TableCell& cell) {
           round.ChessRewarDDic.Set(kind, MergeRewardItem::ParseList(cell.Text()));
         }},
    };
    ReadRow(*this, RewardTable, row, columns);
  });
}

void ChessboardRewardConfig::Init() {
  bpChessboardRewardDict->Clear();
  geChessboardRewardDict->Clear();
  exChessboardRewardDict->Clear();
  const OrderedMap<std::string, void (*)(const TableRow&, int32_t)> variants = {
      {"batterpass", &LoadBPData}, {"general", &LoadGEData}, {"exchange", &LoadEXData}};
  for (const TableRow& row : RowsOf(RewardTable, TableForm::Sheet))
    WithCell(RewardTable, row, "Round", [&](const TableCell& cell) {
      int32_t round = 0;
      if (!cell.Read(round)) return;
      WithCell(RewardTable, row, "Type", [&](const TableCell& type) {
        // A row whose type isn't one of the three is skipped.
        if (const auto* const load = variants.Find(type.Text())) (*load)(row, round);
      });
    });
}

}  // namespace tansy
