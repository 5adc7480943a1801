/*
 * Loads the table of bags: each row is read into a fresh record through a map from column names to
 * fields, and is then stored under its id.
 */
#include "game/economy/gifts/RandomBagConfig.h"

#include "game/board/rewards/RewardCells.h"
#include "game/shell/tables/TableReader.h"

namespace tansy {

void RandomBagItem::LoadBaseData(const TableRow& row) {
  using Bag = RandomBagItem;
  static const TableColumns<Bag> columns = {
      {"ID", &Bag::Id},
      {"DiscountKey", &Bag::DiscountKey},
      {"Rareness", &Bag::Rareness},
      {"RandomReward1", &Bag::RandomReward1},
      {"RandomReward2", &Bag::RandomReward2},
      {"FixedReward", &Bag::FixedReward, Cells::Reward},
      {"SellDiamond", &Bag::SellDiamond},
      {"RefreshTime", &Bag::refreshTime},
  };
  ReadRow(*this, RandomBagConfig::configName, row, columns);
}

void RandomBagConfig::Init() {
  for (const TableRow& row : RowsOf(configName, TableForm::Sheet)) {
    RandomBagItem bag;
    bag.LoadBaseData(row);
    // `Id` starts at 0, so a row that doesn't set it is left out, like one with a negative id.
    if (bag.Id > 0) randomBagDict->Set(bag.Id, bag);
  }
}

}  // namespace tansy
