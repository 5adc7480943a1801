/*
 * Checks that `BehaviourManager` runs queued behaviours one at a time and that `Clear` interrupts
 * the current one and drops those that wait. The test behaviour `Walk` notes its start and its
 * interruption in the fixture, so the tests compare the order of these notes.
 */
#include "game/shell/tools/BehaviourManager.h"
#include "support/EngineTest.h"

namespace tansy {
namespace {

class BehaviourManagerTest : public EngineTest {
 protected:
  /// A behaviour that ends after a number of frames.
  struct Walk : IBehaviour {
    Walk(BehaviourManagerTest& itsTest, std::string itsName, int itsFrames)
        : test(itsTest), name(std::move(itsName)), frames(itsFrames) {}
    void Execute() override { test.Note(name); }
    void Interrupt() override {
      test.Note("not " + name);
      // Makes the next `IsDone` true, so an interrupted walk counts as finished.
      frames = 0;
    }
    // Each call uses up one frame, so the result depends on how often the manager asks. With 2
    // frames, the answers are false, false, true.
    bool IsDone() override { return frames-- <= 0; }

    BehaviourManagerTest& test;
    std::string name;
    int frames;
  };
  void Add(const std::string& name, int frames) { queue_->Add(std::make_shared<Walk>(*this, name, frames)); }

  Ref<BehaviourManager> queue_ = Scene::Create("figure")->Add<BehaviourManager>();
};

TEST_F(BehaviourManagerTest, BehavioursRunOneAfterAnother) {
  // Clearing an empty queue must do nothing, and later behaviours still run.
  queue_->Clear();
  Add("door", 2);
  Add("garden", 100);
  for (int frame = 1; frame <= 5; ++frame) {
    Note(std::to_string(frame));
    Frame();
  }
  // The door starts in frame 1 and is asked in frames 2, 3 and 4. The third answer is true, and
  // the garden starts within that same frame.
  EXPECT_EQ(happened, (std::vector<std::string>{"1", "door", "2", "3", "4", "garden", "5"}));
}

TEST_F(BehaviourManagerTest, ClearInterruptsTheRunningBehaviour) {
  Add("door", 100);
  Add("garden", 100);
  Frame();
  queue_->Clear();
  Add("pond", 0);
  Run(0.1f);
  // The garden was still waiting, so it is neither started nor interrupted. The pond, added after
  // `Clear`, runs as usual.
  EXPECT_EQ(happened, (std::vector<std::string>{"door", "not door", "pond"}));
  EXPECT_TRUE(queue_->IsEmpty());
}

}  // namespace
}  // namespace tansy
