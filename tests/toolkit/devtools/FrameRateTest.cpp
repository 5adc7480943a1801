#include "support/EngineTest.h"
#include "toolkit/devtools/FPSCounter.h"
#include "toolkit/devtools/FpsTool.h"

namespace tansy {
namespace {

class FrameRateTest : public EngineTest {
 protected:
  template <class T>
  static Ref<T> Make() {
    const Ref<SceneObject> object = Scene::Create("meter");
    object->Add<Text>();
    return object->Add<T>();
  }
};

TEST_F(FrameRateTest, CounterShowsTheRecentFrameRates) {
  const Ref<FPSCounter> counter = Make<FPSCounter>();
  Engine::Step(0.5f);
  Engine::Step(0.25f);
  EXPECT_EQ(counter->Get<Text>()->GetText(), "Avg: 3.00    Max: 4.00   Min: 2.00");
  for (int i = 0; i < 60; ++i) Engine::Step(0.125f);
  Engine::Step(0);
  EXPECT_EQ(counter->Get<Text>()->GetText(), "Avg: 8.00    Max: 8.00   Min: 8.00");
}

TEST_F(FrameRateTest, OnlyTheFirstCounterStays) {
  const Ref<FPSCounter> first = Make<FPSCounter>(), second = Make<FPSCounter>();
  Frame();
  EXPECT_FALSE(second);
  EXPECT_EQ(FPSCounter::Instance(), first);
}

TEST_F(FrameRateTest, ToolShowsTwoDigits) {
  const Ref<FpsTool> tool = Make<FpsTool>();
  tool->disPlayLabel = tool->Get<Text>();
  tool->frameRange = 2;
  Engine::Step(0.0625f);
  EXPECT_EQ(tool->disPlayLabel->GetText(), "08") << "A frame that isn't measured yet must count as 0.";
  EXPECT_EQ(tool->LowestFPS, 0);
  Engine::Step(0.0001f);
  EXPECT_EQ(tool->disPlayLabel->GetText(), "99");
  EXPECT_EQ(tool->LowestFPS, 16);
}

}  // namespace
}  // namespace tansy
