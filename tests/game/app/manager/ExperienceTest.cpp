#include "game/board/player/MergeLevelDefinition.h"
#include "game/board/player/PlayerData.h"
#include "game/shell/names/Consts.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "support/GameTest.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;

class ExperienceTest : public GameTest {};

TEST_F(ExperienceTest, UnreadableExperienceAndLevelAreDerivedFromEachOther) {
  MergeLevelDefinition::LevelDefinitionDict->Clear();
  MergeLevelDefinition::LevelDefinitionDict->Set(1, {1, 10, 10, {{"coins", 5, ""}}});
  MergeLevelDefinition::LevelDefinitionDict->Set(2, {2, 20, 30, {{"coins", 7, ""}}});
  struct Case {
    const char *experience, *level;
    std::pair<int32_t, int32_t> read;
    std::vector<std::string> unread;
  };
  for (const Case& one : {Case{"much", "3", {30, 3}, {"much"}}, Case{"35", "high", {35, 3}, {"high"}},
                          Case{"lots", "top", {0, 1}, {"lots", "top"}}, Case{"-1", "1", {0, 1}, {}},
                          Case{"35", "0", {35, 3}, {"there is no level 0"}}, Case{"5", "3", {30, 3}, {}},
                          Case{"12", "4", {12, 2}, {"there is no level 4"}}, Case{"90", "9", {90, 9}, {}}}) {
    SaveUtils::SetString(Consts::SaveKey_PlayerData_Exp, one.experience);
    SaveUtils::SetString(Consts::SaveKey_PlayerData_CurrentExpLevel, one.level);
    for (const std::string& text : one.unread) ExpectError(text);
    PlayerData player(0, 1);
    player.LoadExperience();
    EXPECT_EQ(std::pair(player.Experience, player.CurrentExpLevel), one.read) << one.experience << one.level;
  }
}

}  // namespace tansy
