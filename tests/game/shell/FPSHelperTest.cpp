/*
 * Steps the engine with chosen frame times and compares the frame statistics that the helper
 * announces at the end of each recording. The handler writes each announcement into `happened`,
 * and also starts a further recording from inside one.
 */
#include "base/Numbers.h"
#include "game/shell/FPSHelper.h"
#include "sdk/foundation/core/EventManager.h"
#include "support/EngineTest.h"

namespace tansy {
namespace {

using Osprey::EventManager::EventManager;

class FPSHelperTest : public EngineTest {};

TEST_F(FPSHelperTest, RecordingCountsSlowFramesAndAnnouncesItsEnd) {
  const Ref<FPSHelper> helper = Scene::Create("meter")->Add<FPSHelper>();
  EventManager::RegisterEvent<std::string>(
      FPSHelper::EVENT_RECORD_FINISH,
      EventManager::Handler<std::string>(this, [this, helper](const std::string& name) {
        Note(name + " " + NumberText(helper->EventAverageFPS()) + " " +
             std::to_string(helper->EventWarnFPSCount()) + " " +
             std::to_string(helper->EventErrorFPSCount()));
        // This starts a recording while the end of the previous one is still being announced, so
        // the helper must have finished its own bookkeeping by then.
        if (name == "board") helper->StartEventRecord("shop");
      }));
  helper->EndEventRecord();
  helper->StartEventRecord("map");
  for (const float seconds : {0.01f, 0.09f, 1.9f}) Engine::Step(seconds);
  // Starting a new recording ends "map" and announces it.
  helper->StartEventRecord("board");
  EXPECT_TRUE(helper->IsEventRecord());
  EXPECT_EQ(helper->EventFrameCount(), 0u);
  helper->EndEventRecord();
  Engine::Step(0.5f);
  helper->EndEventRecord();
  // "map" has 3 frames in 2 s, so 1.5 per second. The frames of 0.09 s and 1.9 s count as
  // warnings, and the latter also as an error.
  EXPECT_EQ(happened, (std::vector<std::string>{"map 1.5 2 1", "board 0 0 0", "shop 2 1 0"}));
  EXPECT_FALSE(helper->IsEventRecord());
  EXPECT_EQ(helper->EventAverageFPS(), 0);
}

}  // namespace
}  // namespace tansy
