/*
 * Checks the order in which a timeline triggers, skips, stops and reverses its items. `Add`
 * creates each item as a child of the timeline's object and connects it to `happened`; the test
 * then calls `Play` and lets time pass. Items note their own callbacks, and the timeline notes
 * "over" when it has finished. Several tests call the timeline from within an item's callback,
 * while it is still working through its items.
 */
#include <functional>
#include <gmock/gmock.h>

#include "engine/sequencer/Timeline.h"
#include "support/EngineTest.h"

namespace tansy {
namespace {

using ::testing::ElementsAre;

class NotingTimeline : public Timeline {
 public:
  std::function<void()> finished;

 protected:
  // Calls `finished` without a check, so it has to be set before the timeline is played.
  void OnFinished() override { finished(); }
};

/// A timeline item that notes its callbacks.
class Cue : public TimelineGlobalEvent {
 public:
  std::function<void(const std::string&)> note;
  // Both are optional. `trigger` runs after the name is noted, so whatever it causes appears
  // behind the name.
  std::function<void()> trigger, prepare;
  bool isLasting = false;

  void Initialize() override {
    if (prepare) prepare();
  }
  void Trigger() override {
    note(Name());
    if (trigger) trigger();
  }
  void Reverse() override { note(Name() + " back"); }
  // Only counted, so that the expected lists stay free of stops.
  void Stop() override { ++stops; }
  int stops = 0;

 protected:
  bool IsLasting() const override { return isLasting; }
};

// An item with a duration. When reversed, it first goes back to its end, if it had reached that,
// and then to before its beginning.
class Span : public TimelineGlobalAction {
 public:
  std::function<void(const std::string&)> note;
  void Trigger() override { note(Name() + " begins"); }
  void End() override { note(Name() + " ends"); }
  void ReverseEnd() override { note(Name() + " back to its end"); }
  void ReverseTrigger() override { note(Name() + " back"); }
  void Stop() override {}
};

class TimelineTest : public EngineTest {
 protected:
  TimelineTest() {
    scene_ = Scene::Create("Scene")->Add<NotingTimeline>();
    scene_->finished = [this] { Note("over"); };
  }
  template <class Item>
  Ref<Item> Add(const std::string& name, float time) {
    const Ref<Item> item = Scene::Create(name, scene_->GetNode())->Add<Item>();
    item->time = time;
    item->note = [this](const std::string& what) { Note(what); };
    return item;
  }

  Ref<NotingTimeline> scene_;
};

TEST_F(TimelineTest, ItemsRunInOrderOfTimeEvenInOneLongFrame) {
  Add<Cue>("late", 0.5f);
  Add<Span>("music", 0.1f)->duration = 0.4f;
  const Ref<Cue> first = Add<Cue>("first", 0.1f);
  Add<Cue>("second", 0.1f);
  scene_->Play();
  EXPECT_THAT(happened, ElementsAre()) << "An item already ran during the call of `Play`.";
  // One long frame, as after the phone has paused the game.
  Engine::Step(2);
  // Items with the same time run in the order in which they were added. The music ends at 0.1 +
  // 0.4 = 0.5, the time of "late", and its end comes first.
  EXPECT_THAT(happened, ElementsAre("music begins", "first", "second", "music ends", "late", "over"));
  EXPECT_EQ(first->stops, 1);
  scene_->Stop();
  EXPECT_EQ(happened.size(), 6u);
}

TEST_F(TimelineTest, PauseFromAnItemHoldsBackTheNext) {
  // "answer" has the same time and is due in the same frame, yet it must wait for `Resume`.
  Add<Cue>("question", 0.2f)->trigger = [this] { scene_->Pause(); };
  Add<Cue>("answer", 0.2f);
  scene_->Play();
  Run(1);
  EXPECT_THAT(happened, ElementsAre("question"));
  scene_->Resume();
  Run(1);
  EXPECT_THAT(happened, ElementsAre("question", "answer", "over"));
}

TEST_F(TimelineTest, SkippingStillAppliesLastingEvents) {
  Add<Cue>("chat", 1);
  Add<Cue>("house", 2)->isLasting = true;
  Add<Cue>("gift", 3)->skippable = false;
  Add<Cue>("more chat", 4);
  Add<Cue>("tree", 5)->isLasting = true;
  scene_->Play();
  Run(0.5f);
  scene_->Skip();
  // The skip drops "chat", applies "house" at once and halts before "gift", which can't be skipped
  // and runs in the next frames.
  EXPECT_THAT(happened, ElementsAre("house"));
  Run(0.2f);
  EXPECT_THAT(happened, ElementsAre("house", "gift"));
  scene_->Skip();
  EXPECT_THAT(happened, ElementsAre("house", "gift", "tree", "over"));
}

TEST_F(TimelineTest, ReplayAndStopWorkFromWithinAnItem) {
  Add<Cue>("again", 0.1f)->trigger = [this] {
    // The condition lets only the first pass replay; otherwise the timeline would start again
    // forever.
    if (happened.size() == 1) scene_->Replay();
  };
  Add<Cue>("end", 0.3f)->trigger = [this] { scene_->Stop(); };
  scene_->loops = true;
  scene_->Play();
  Run(2);
  // The replay reverses the first pass. `Stop` then reverses the second and ends the timeline
  // although it loops.
  EXPECT_THAT(happened, ElementsAre("again", "again back", "again", "end", "end back", "again back", "over"));
}

TEST_F(TimelineTest, StoppingDuringPreparationSkipsTheOtherItems) {
  Add<Cue>("guard", 0.1f)->prepare = [this] { scene_->Stop(); };
  Add<Cue>("guest", 0.2f)->prepare = [this] { happened.push_back("guest dresses"); };
  scene_->Play();
  Run(1);
  // Items are prepared during `Play`. The stop in the first preparation keeps "guest" from being
  // prepared, but the end is still reported.
  EXPECT_THAT(happened, ElementsAre("over"));
}

TEST_F(TimelineTest, StoppingReversesPastItemsNewestFirst) {
  Add<Cue>("gate", 0.1f)->isLasting = true;
  Add<Cue>("chat", 0.2f);
  Add<Cue>("bow", 0.3f)->skippable = false;
  Add<Span>("rain", 0.35f)->duration = 0.3f;
  Add<Cue>("question", 0.7f)->trigger = [this] { scene_->Pause(); };
  Add<Span>("music", 0.5f)->duration = 5;
  Add<Cue>("answer", 0.8f);
  scene_->Play();
  scene_->Skip();
  Run(1);
  happened.clear();
  scene_->Stop();
  // The rain began at 0.35 and ended at 0.65, after the music began at 0.5, so its end is taken
  // back before the music. The music was still playing and has no end to take back. "chat" was
  // skipped and "answer" not reached, so neither is reversed.
  EXPECT_THAT(happened, ElementsAre("question back", "rain back to its end", "music back", "rain back",
                                    "bow back", "gate back", "over"));
}

TEST_F(TimelineTest, SkippingFromAnItemJumpsToTheNextUnskippableOne) {
  // An item that can't be skipped, long after the current time.
  Add<Cue>("kiss", 5)->skippable = false;
  // The skip at 0.1 has to move the time to 5, or "kiss" couldn't run within the half second that
  // follows.
  Add<Cue>("jump", 0.1f)->trigger = [this] { scene_->Skip(); };
  scene_->Play();
  Run(0.5f);
  EXPECT_THAT(happened, ElementsAre("jump", "kiss", "over"))
      << "After the skip, the unskippable item started late or not at all.";
}

}  // namespace
}  // namespace tansy
