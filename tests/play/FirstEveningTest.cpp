#include <cstdlib>
#include <gmock/gmock.h>

#include "engine/play/ScriptPlayer.h"
#include "play/FingerPlayer.h"
#include "support/Contradictions.h"
#include "support/EngineTest.h"

namespace tansy {

/// Plays from the very first start by touches alone, through every lesson and offer on the way. No script
/// could, since chance says what customers want. Several evenings take a minute:
///
///     LEVEL=20 build/dev/tansy-tests --gtest_filter='FirstEvening*'
class FirstEveningTest : public EngineTest {};

TEST_F(FirstEveningTest, NothingStopsANewPlayer) {
  const auto open = [] { Scene::Load("Start"); };
  open();
  ScriptPlayer hand(PersistentFolder() + "/pictures", open);
  EXPECT_EQ(hand.Until("UIPanel_LevelSelect"), "");
  const char* const level = std::getenv("LEVEL");
  EXPECT_EQ(FingerPlayer(hand).PlayToLevel(level ? std::atoi(level) : 6), "");
  EXPECT_THAT(FindContradictions(), ::testing::IsEmpty());
  EXPECT_THAT(log, ::testing::IsEmpty());
}

}  // namespace tansy
