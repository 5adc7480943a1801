/*
 * Runs 60 frames of a scene with three interface templates at rest and expects no memory
 * allocations. A component that counts its own frames shows that these frames were really run.
 */
#include "engine/assets/Assets.h"
#include "engine/ui/Canvas.h"
#include "support/Allocations.h"
#include "support/EngineTest.h"

namespace tansy {
namespace {

struct Watcher final : Component {
  void OnFrame() override { ++frames; }
  int frames = 0;
};

class RestTest : public EngineTest {};

TEST_F(RestTest, FrameAtRestAllocatesNothing) {
  const Ref<SceneObject> canvas = Scene::Create("Canvas");
  canvas->Add<Canvas>();
  const Ref<Watcher> watcher = canvas->Add<Watcher>();
  for (const char* key : {"LoadingPicture", "PlainPanel", "PlainScrollView"})
    ASSERT_TRUE(Assets::Instantiate(key, canvas->GetNode())) << key;
  // One frame runs first, so that work done once at the start isn't counted.
  Run(1);
  const int before = watcher->frames;
  const std::optional<int> taken = CountAllocations([] {
    for (int i = 0; i < 60; ++i) Engine::Step(1.0f / 60);
  });
  if (!taken) GTEST_SKIP() << "This program does not count.";
  EXPECT_EQ(watcher->frames - before, 60);
  EXPECT_EQ(taken, 0);
}

}  // namespace
}  // namespace tansy
