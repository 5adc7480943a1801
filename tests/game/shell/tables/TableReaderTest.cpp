/*
 * Reads small tables with deliberate mistakes and checks both the resulting rows and the warnings.
 * `LootColumns` ties each column to a field of `Loot` or to a function, and `ReadTable` applies it
 * to each row of the tables that the fixture defines. The last test covers `VariableConfig`, which
 * changes numbers according to the player's segment.
 */
#include <gmock/gmock.h>

#include "game/shell/tables/TableReader.h"
#include "game/shell/tables/TablesTest.h"
#include "game/shell/tables/VariableConfig.h"

namespace tansy {
namespace {

using ::testing::ElementsAre;
using ::testing::IsEmpty;
using ::testing::StartsWith;

enum class Wood { Oak, Elm };
ENUM_NAMES(Wood, Oak, Elm)

struct Loot {
  std::string name;
  int32_t level = 1;
  float chance = 0;
  bool moves = false, shines = true;
  Wood wood = Wood::Oak;
  std::vector<std::string> from;
  std::string pair;
};
// A third entry such as `Cells::Cross` chooses how the cell is written, where the field's type
// alone doesn't say it. The order matters: the function for `Pair` uses `loot.name`, so `Name`
// must stand before it.
const TableColumns<Loot> LootColumns = {
    {"Name", &Loot::name},
    {"Level", &Loot::level},
    {"Chance", &Loot::chance},
    {"Can Move", &Loot::moves, Cells::Cross},
    {"Shines", &Loot::shines, Cells::True},
    {"Wood", &Loot::wood},
    {"Origin", &Loot::from, Cells::Texts},
    {"Pair",
     [](Loot& loot, const TableCell& cell) {
       // The exception ends as a warning about this cell, and the row is kept. It is thrown before
       // `pair` is set, so the field stays empty.
       if (cell.Split(',').size() != 2) throw ArgumentError("a pair has two parts");
       loot.pair = loot.name + cell.Text();
     }},
};

class TableReaderTest : public TablesTest {
 protected:
  // `LootDemo` has one correct row, one full of mistakes, two entries that are no rows and one
  // with an unknown column. The segment has two usable changes, one without a target and one that
  // is no object.
  TableReaderTest()
      : TablesTest(R"(
          "LootDemo": [
            {"Name": "Wood", "Level": "3", "Can Move": "x", "Shines": "False", "Wood": "Elm", "Origin": "Tree;;Hut", "Pair": "A,B"},
            {"Name": "Stone", "Level": "five", "Chance": "", "Can Move": "true", "Shines": "x", "Wood": "1", "Pair": "A"},
            "x", null, {"Lvl": "2", "Name": "Clay"}],
          "SheetDemo": {"sheet": {"a": {"Name": "A"}, "b": {"Name": "B"}}},
          "prod_segment": {"default": {"Varied": [
            {"target": "Count", "add": 0.5, "mul": 2}, {"target": "Zero", "add": 1}, {"add": 1}, 5]}}
      )") {}
};

TEST_F(TableReaderTest, MistakeInACellSkipsOnlyThatCellAndIsReported) {
  const std::vector<Loot> rows = ReadTable("LootDemo", LootColumns);
  // Five entries, of which the text and the null are dropped. The row with the unknown column
  // stays.
  ASSERT_EQ(rows.size(), 3);
  EXPECT_EQ(rows[0].name, "Wood");
  EXPECT_EQ(rows[0].level, 3);
  EXPECT_TRUE(rows[0].moves && !rows[0].shines);
  EXPECT_EQ(rows[0].wood, Wood::Elm);
  EXPECT_THAT(rows[0].from, ElementsAre("Tree", "Hut"));
  EXPECT_EQ(rows[0].pair, "WoodA,B")
      << "The columns must be read in the order in which the reader lists them.";
  EXPECT_EQ(rows[1].level, 1) << "A cell that isn't a number must leave the field unchanged.";
  // `shines` starts as true, so an unreadable cell in this column gives false, unlike `Level`,
  // which keeps its default.
  EXPECT_FALSE(rows[1].moves || rows[1].shines);
  EXPECT_EQ(rows[1].wood, Wood::Oak);
  // Entries that are no rows are reported before the mistakes in cells, and are numbered from 1.
  // The empty `Chance` gives no warning, and an enum value must be written by name, not as a
  // number.
  EXPECT_THAT(Warnings(),
              ElementsAre("LootDemo, row 3: \"x\" is no row", "LootDemo, row 4: null is no row",
                          "LootDemo, row Stone, \"Level\": \"five\" is no whole number",
                          "LootDemo, row Stone, \"Can Move\": \"true\" is no \"x\", the yes of this column",
                          "LootDemo, row Stone, \"Shines\": \"x\" is no \"true\" or \"false\"",
                          "LootDemo, row Stone, \"Wood\": \"1\" is no Wood (Oak, Elm)",
                          StartsWith("LootDemo, row Stone, \"Pair\": \"A\" is no value for this column")));
  // Unread columns are reported on request, after the table has been read.
  TellUnreadColumns();
  EXPECT_THAT(Warnings(), ElementsAre("LootDemo, row 2: nothing reads the column \"Lvl\""));
}

TEST_F(TableReaderTest, SheetRowsKeepTheirOrderAndAWrongFormHasNone) {
  EXPECT_EQ(ReadTable("SheetDemo", LootColumns, TableForm::Sheet).at(1).name, "B");
  // A list that is read as a sheet, and a table that doesn't exist, both give no rows.
  EXPECT_THAT(RowsOf("LootDemo", TableForm::Sheet), IsEmpty());
  EXPECT_THAT(RowsOf("Missing"), IsEmpty());
}

TEST_F(TableReaderTest, SegmentChangesOnlyNumbersOfRowsThatTakePart) {
  const auto count = [](const char* column, const std::vector<std::string>& kinds) {
    return VariableConfig::GetCachedVariableInt("Varied", column, 7, kinds);
  };
  // The addition comes before the factor: (7 + 0.5) * 2 = 15. The other order would give 14.5. The
  // row takes part because of the kind `Con`.
  EXPECT_EQ(count("Count", {"A", "Con"}), 15);
  EXPECT_EQ(count("Count", {"A"}), 7) << "The player's segment must not change a row that doesn't take part.";
  EXPECT_EQ(count("Other", {"Con"}), 7);
  EXPECT_EQ(count("Zero", {"Con"}), 0) << "A missing factor must count as 0.";
  // The same change without whole numbers: (7.25 + 0.5) * 2 = 15.5.
  EXPECT_FLOAT_EQ(VariableConfig::GetCachedVariableFloat("Varied", "Count", 7.25f, {"Con"}), 15.5f);
}

}  // namespace
}  // namespace tansy
