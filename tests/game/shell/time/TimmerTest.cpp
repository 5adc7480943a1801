/*
 * Checks that a second `Timmer` doesn't stay beside the first, and that the remaining one counts
 * the time in the foreground and follows the device's clock across a pause.
 */
#include "engine/core/Clock.h"
#include "game/shell/time/Timmer.h"
#include "support/EngineTest.h"
#include "toolkit/utils/TimeUtil.h"

namespace tansy {
namespace {

class TimmerTest : public EngineTest {};

TEST_F(TimmerTest, OnlyTheFirstTimerStaysAndCountsForegroundTime) {
  const Ref<Timmer> first = Scene::Create("First")->Add<Timmer>();
  Scene::Create("Second")->Add<Timmer>();
  Run(2);
  EXPECT_EQ(Timmer::instance(), first);
  EXPECT_EQ(Scene::FindAll<Timmer>().size(), 1u);
  EXPECT_NEAR(Timmer::gameForegroundTime(), 2, 0.05f);
  Engine::Pause();
  // An hour passes during the pause. It must show in `localTimeStamp` but not in the foreground
  // time, which goes from 2 to 3 seconds.
  Clock::ShiftDevice(TimeSpan::FromHours(1));
  Engine::Resume();
  Run(1);
  EXPECT_NEAR(Timmer::localTimeStamp(), TimeUtil::GetUTCTimestamp(), 0.1)
      << "After a pause, the time must be read from the device's clock again.";
  EXPECT_NEAR(Timmer::gameForegroundTime(), 3, 0.05f);
}

}  // namespace
}  // namespace tansy
