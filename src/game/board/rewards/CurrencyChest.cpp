#include "game/board/rewards/CurrencyChest.h"

#include "base/Numbers.h"
#include "game/board/rewards/PoolColumns.h"

namespace tansy {

void CurrencyChest::Init() {
  static const std::string name = "Currency_Chest";
  static const TableColumns<CurrencyChest> columns = {{"Currency_Chest_Name", &CurrencyChest::id}};

  std::vector<CurrencyChest> chests;
  for (const TableRow& row : RowsOf(name)) {
    CurrencyChest chest;
    ReadRow(chest, name, row, columns);
    chest.pool.poolID = chest.id;
    ReadChances(name, row, "Num_", [&](const std::string& count, int32_t chance) {
      MergeRewardItem reward;
      TryParseInt32(count, reward.num);
      chest.pool.TryAddMergeRewardItem({std::move(reward), chance});
    });
    chests.push_back(std::move(chest));
  }
  randomNumDic->Fill(name, std::move(chests), &CurrencyChest::id);
}

}  // namespace tansy
