/*
 * Reads the settings of the exchange stand into `Definitions`, replacing the earlier list, and
 * then drops the rows without an id.
 */
#include "game/events/dungeons/Dungeon1Function.h"

#include "game/shell/tables/TableReader.h"

namespace tansy {

void Dungeon1Function::Init() {
  using Stand = Dungeon1Function;
  // `purchaseLimit` has no column here, so the table doesn't set it. A new setting needs both a
  // member and an entry in this list.
  static const TableColumns<Stand> columns = {{"ID", &Stand::SaveID},
                                              {"ExchangePond", &Stand::NeedItemPondID},
                                              {"RewardPond", &Stand::RewardItemPondID},
                                              {"RateReward", &Stand::RateRewardPondID},
                                              {"RewardNum", &Stand::RewardNum},
                                              {"RefreshTime", &Stand::refreshTime},
                                              {"Rate", &Stand::Rate}};
  *Definitions = ReadTable("Dungeon1Function", columns, TableForm::Sheet);
  std::erase_if(*Definitions, [](const Stand& row) { return row.SaveID.empty(); });
}

}  // namespace tansy
