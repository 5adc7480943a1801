/*
 * Reads the segments of the spin wheel into `DefinitionDict`, by `saveID`, and gives each one the
 * rewards of its loot table. `LootTable::LootTableDic` must be filled before `Init` runs, because
 * the pools are looked up right away.
 */
#include "game/events/wheels/SpinWheelDefinition.h"

#include "game/board/rewards/LootTable.h"
#include "game/board/rewards/RewardCells.h"

namespace tansy {

namespace {

/// Reads the number from a price such as "gems,30". Ignores the currency.
void ReadCost(SpinWheelDefinition& segment, const TableCell& cell) {
  MergeRewardItem price;
  Cells::Reward(cell, price);
  segment.cost = price.num;
}

}  // namespace

void SpinWheelDefinition::Init() {
  using Segment = SpinWheelDefinition;
  static const std::string table = "MergeSpinWheelConfig";
  static const TableColumns<Segment> columns = {{"Save ID", &Segment::saveID},
                                                {"SetID", &Segment::pondID},
                                                {"weight", &Segment::weight},
                                                {"Cost", ReadCost}};
  std::vector<Segment> segments = ReadTable(table, columns, TableForm::Sheet);
  for (Segment& segment : segments)
    if (const auto loot = LootTable::LootTableDic->Get(segment.pondID)) segment.itemPool = loot->pool;
  // This comes last because it moves the segments away: their pools must be set by then.
  DefinitionDict->Fill(table, std::move(segments), &Segment::saveID);
}

}  // namespace tansy
