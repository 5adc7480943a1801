#include <gmock/gmock.h>

#include "base/Random.h"
#include "device/NativeStore.h"
#include "game/board/player/PlayerData.h"
#include "game/board/rewards/RewardBoxManager.h"
#include "game/profile/cloud/CloudSystem.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/wallet/Currencies.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/user/UserModel.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "support/Contradictions.h"
#include "support/GameTest.h"

namespace tansy {

using Osprey::SaveData::SaveUtils;

/// Plays at random and kills the game, as a phone does when it is short of memory.
class KilledTest : public GameTest {
 protected:
  /// Returns what the player owns, as one string. Leaves out energy, because it recharges in the meantime.
  static std::string Everything() {
    std::string all = std::to_string(Currencies::Coins()) + " coins, " + std::to_string(Currencies::Gems()) +
                      " gems, " + std::to_string(GameManager::Instance()->playerData->Experience) +
                      " experience, finished:";
    for (const auto& [id, task] : TaskConfig::Current().items)
      if (GameManager::Instance()->User->IsFinished(id)) all += " " + id;
    all += ", in the box:";
    for (const auto& [board, items] : RewardBoxManager::Instance().rewardItemDic)
      for (const std::string& item : items) all += " " + item;
    return all;
  }

  static void DoSomething() {
    const Ref<GameManager> game = GameManager::Instance();
    const auto give = [&game](const char* name, int count) {
      game->GiveRewardList({{name, count, ""}}, "test", Vec3(0), Random::Int(0, 1) == 1, "MergeMapConfig",
                           Random::Int(0, 5) == 0, false);
    };
    switch (Random::Int(0, 6)) {
      case 0:
        return give("coins", Random::Int(1, 30));
      case 1:
        return give("Diamonds", Random::Int(1, 3));
      case 2:
        return give("A_a2", Random::Int(1, 2));
      case 3:
        Currencies::Spend(CurrencyID::Gems, Random::Int(1, 9), "test");
        return;
      case 4:
        Currencies::Spend(CurrencyID::Energy, Random::Int(1, 20), "test");
        return;
      case 5:
        return UISystem::Instance().ExitUI();
      default:
        for (const std::string& id : game->User->GetTasks(TaskStatus::Active))
          game->User->CompleteTask(*TaskConfig::Current().GetItem(id), Vec3(0), true);
        // Raise the player's level if they have enough experience. Otherwise, the next start would do it, and
        // the saved game would differ from the state before the kill.
        game->CheckExpLevel();
    }
  }
};

TEST_F(KilledTest, KilledGameRestoresTheLastWholeFrame) {
  for (int life = 0; life < 12; ++life) {
    std::string written;
    for (int frames = Random::Int(1, 20); frames > 0; --frames) {
      for (int acts = Random::Int(0, 3); acts > 0; --acts) DoSomething();
      Frame();
      written = Everything();
    }
    for (int acts = Random::Int(0, 3); acts > 0; --acts) DoSomething();
    Kill();
    EXPECT_EQ(Everything(), written) << "The saved game differs from the last whole frame before kill number "
                                     << life;
    EXPECT_THAT(FindContradictions(), ::testing::IsEmpty())
        << "The saved game contradicts itself after kill number " << life;
  }
}

TEST_F(KilledTest, WhatIsSavedInAPauseSurvivesAKill) {
  const char* const key = CloudSystem::LocalSaveKey;
  SaveUtils::DeleteKey(key);
  Frame();
  Engine::Pause();
  EngineTest::Kill();
  EXPECT_TRUE(NativeStore(PersistentFolder() + "/device/store.db").Has(key))
      << "The phone may kill a paused game at any moment.";
}

}  // namespace tansy
