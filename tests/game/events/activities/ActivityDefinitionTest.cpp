/*
 * Checks how rows of the activity table are sorted into collections. Theme tasks and chessboards
 * are looked up in lists of their own, while other kinds keep a single definition each. The rows
 * vary one cell at a time, which shows how a missing, empty or unreadable cell is treated.
 */
#include <gmock/gmock.h>

#include "game/events/activities/ActivityDefinition.h"
#include "game/shell/tables/TablesTest.h"

namespace tansy {
namespace {

using ::testing::Eq;
using Kind = ActivityDefinition::ActType;

class ActivityDefinitionTest : public TablesTest {
 protected:
  ActivityDefinitionTest()
      : TablesTest(R"("ActivityCount": [
          {"ActivityType": "ThemeTask", "ID": "1", "Type": "Spring;exchange", "unlock": ""},
          {"ActivityType": "ThemeTask", "ID": "2", "Type": "Spring;exchange;x", "ActiveOpenTimeMin": "2024-01-01 00:00:00",
           "ActiveOpenTimeMax": "some day"},
          {"ActivityType": "Chessboard", "ID": "3", "Type": "Card;exchange", "unlock": "Garden_Gate"},
          {"ActivityType": "DailySign", "ID": "4"}, {"ActivityType": "DailySign", "ID": "5"},
          {"ActivityType": "dailysign", "ID": "6"}, {"ID": "7"}])") {}
};

TEST_F(ActivityDefinitionTest, MissingAndEmptyCellsDifferAndTheFirstRowCounts) {
  ActivityDefinition::Init();
  const auto& themes = ActivityDefinition::ActivityDefinitionsDictList->At(Kind::ThemeTask);
  ASSERT_EQ(themes.size(), 2);
  // An empty cell gives an empty text, while a missing one gives no value at all, so code that
  // reads `Unlock` has to tell the two apart.
  EXPECT_THAT(themes[0]->Unlock, Eq(""));
  EXPECT_FALSE(themes[1]->Unlock);
  EXPECT_EQ(themes[0]->ThemeTaskType, ThemeTaskConfig::ActType::exchange);
  // The third part in "Spring;exchange;x" makes the type invalid, and the general type is used
  // instead.
  EXPECT_EQ(themes[1]->ThemeTaskType, ThemeTaskConfig::ActType::general);
  EXPECT_FALSE(themes[0]->HasWindow());
  EXPECT_FALSE(themes[1]->IsWindowOpen()) << "An activity without an end must not be open.";
  const auto& card = *ActivityDefinition::ChessActivityDefinitionsDictList->At(Kind::Chessboard).front();
  EXPECT_EQ(card.Type, "Card");
  // For a chessboard, "Card;exchange" yields only the name; the second part doesn't set the type
  // of a theme task.
  EXPECT_EQ(card.ThemeTaskType, ThemeTaskConfig::ActType::general);
  // Of the three sign-in rows, the first wins: ID 5 is a repetition, and "dailysign" differs in
  // case. The row without a type adds nothing.
  EXPECT_EQ(ActivityDefinition::ActivityDefinitionsDict->Count(), 1);
  EXPECT_EQ(ActivityDefinition::ActivityDefinitionsDict->At(Kind::DailySign)->ActId, 4);
}

}  // namespace
}  // namespace tansy
