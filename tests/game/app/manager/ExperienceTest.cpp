#include "game/board/player/PlayerData.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "support/GameTest.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;

class ExperienceTest : public GameTest {
 protected:
  static PlayerData& Player() { return *GameManager::Instance()->playerData; }
};

TEST_F(ExperienceTest, WhatCannotBeReadIsNeverWrittenOver) {
  SaveUtils::SetString(Consts::SaveKey_PlayerData_Exp, "much");
  SaveUtils::SetInt(Consts::SaveKey_PlayerData_CurrentExpLevel, 4);
  ExpectError("The player's experience can't be read");
  GameManager::Instance()->LoadPlayerData();
  Player().AddExperience(5);
  GameManager::Instance()->SavePlayerData_Exp();
  EXPECT_EQ(SaveUtils::GetString(Consts::SaveKey_PlayerData_Exp), "much");
  EXPECT_EQ(SaveUtils::GetInt(Consts::SaveKey_PlayerData_CurrentExpLevel), 4);

  SaveUtils::SetInt(Consts::SaveKey_PlayerData_Exp, 30);
  Player().AddExperience(5);
  EXPECT_EQ(SaveUtils::GetInt(Consts::SaveKey_PlayerData_Exp), 35) << "read again before the change";
  EXPECT_EQ(Player().CurrentExpLevel, 4);
}

}  // namespace tansy
