/*
 * Checks the order in which components get their callbacks and what happens when a callback
 * changes the scene that is being processed. `Witness` components write each callback to
 * `happened` through `Events` and then run a hook that the test may have set. The tests build a
 * small tree, discard the events so far with `Take`, advance the engine with `Frame`, and compare
 * the new events. Other tests cover references, cloning, searching, restarting and the clock.
 */
#include <optional>

#include "base/Errors.h"
#include "engine/core/Clock.h"
#include "support/EngineTest.h"

namespace tansy {
namespace {

using testing::Test;
using Lines = std::vector<std::string>;

// Points to the list of the running test, and is null outside of it, so that callbacks arriving
// then are not recorded.
Lines* Events = nullptr;

/// A component that records each of its callbacks, with the name of its object.
struct Witness : Component {
  std::function<void()> inCreate, inActivate, inDeactivate, inBegin, inFrame, inDispose;
  void OnCreate() override { Tell("create", inCreate); }
  void OnActivate() override { Tell("activate", inActivate); }
  void OnDeactivate() override { Tell("deactivate", inDeactivate); }
  void OnBegin() override { Tell("begin", inBegin); }
  void OnFrame() override { Tell("frame", inFrame); }
  void OnLateFrame() override { Tell("late", nullptr); }
  void OnDispose() override { Tell("dispose", inDispose); }

 private:
  // The event is recorded before the hook runs, so whatever the hook causes comes after it in the
  // list.
  void Tell(const char* what, const std::function<void()>& then) {
    if (Events) Events->push_back(Name() + " " + what);
    if (then) then();
  }
};

// A record that isn't a component. Since it can hold another `Bag`, records can form a cycle,
// which cloning has to survive.
struct Bag {
  int coins = 0;
  Ref<SceneObject> owner;
  std::shared_ptr<Bag> inner;
  MEMBERS(Bag, coins, owner, inner)
};

// Holds references in each form that cloning has to redirect: directly, in a vector, in an
// optional and inside shared records.
struct Plain : Component {
  Ref<Witness> witness;
  Ref<SceneObject> object;
  int number = 0;
  std::vector<Ref<Node>> nodes;
  std::optional<Ref<Node>> maybe;
  std::vector<std::shared_ptr<Bag>> bags;
  MEMBERS(Plain, witness, object, number, nodes, maybe, bags)
};

class LifecycleTest : public EngineTest {
 protected:
  LifecycleTest() { Events = &happened; }
  // This runs before the base class destroys `happened`, so no later callback can write to a list
  // that is gone.
  ~LifecycleTest() override { Events = nullptr; }

  // If the parent is active, `OnCreate` and `OnActivate` have already run when this returns,
  // before a test can set any hook.
  Ref<Witness> Make(const std::string& name, Ref<Node> parent = nullptr) {
    return Scene::Create(name, parent)->Add<Witness>();
  }
  // Empties the list as well, so each check sees only the events since the previous call.
  Lines Take() { return std::exchange(happened, {}); }
};

// `OnBegin` waits for the first frame and comes only once: enabling the component again brings
// `OnActivate` but neither `OnCreate` nor `OnBegin`. A disabled component gets no frames, and
// neither does one that was destroyed before the frame.
TEST_F(LifecycleTest, CallbacksComeInOrder) {
  const Ref<Witness> a = Make("a");
  EXPECT_EQ(Take(), (Lines{"a create", "a activate"}));
  Frame();
  EXPECT_EQ(Take(), (Lines{"a begin", "a frame", "a late"}));
  a->SetEnabled(false);
  Frame();
  a->SetEnabled(true);
  Frame();
  EXPECT_EQ(Take(), (Lines{"a deactivate", "a activate", "a frame", "a late"}));
  a->Object().Destroy();
  Frame();
  EXPECT_EQ(Take(), (Lines{"a deactivate", "a dispose"}));
  EXPECT_FALSE(a);
  EXPECT_THROW(a->Name(), MissingObjectError);
}

// The whole branch gets `OnCreate` before any part of it gets `OnActivate`, so an `OnActivate` can
// rely on its children being created. "never" is switched off itself, so activating the root
// doesn't reach it.
TEST_F(LifecycleTest, BranchIsCreatedParentsFirstWhenActivated) {
  const Ref<SceneObject> root = Scene::Create("root");
  root->SetActive(false);
  const Ref<Witness> a = Make("a", root->GetNode());
  const Ref<Witness> b = Make("b", a->GetNode());
  const Ref<Witness> never = Make("never", root->GetNode());
  never->Object().SetActive(false);
  Frame();
  EXPECT_EQ(Take(), Lines());
  root->SetActive(true);
  EXPECT_EQ(Take(), (Lines{"a create", "b create", "a activate", "b activate"}));
  EXPECT_TRUE(b->Object().ActiveInScene());
  // `OnCreate` and `OnDispose` are not called for objects that were never active.
  root->DestroyNow();
  EXPECT_EQ(Take(), (Lines{"a deactivate", "b deactivate", "a dispose", "b dispose"}));
}

// Activation has to look at the state again after `OnCreate`. Since `OnActivate` never came, no
// `OnDeactivate` follows either.
TEST_F(LifecycleTest, ObjectDeactivatedInOnCreateIsNeverActivated) {
  const Ref<SceneObject> root = Scene::Create("root");
  root->SetActive(false);
  const Ref<Witness> a = Make("a", root->GetNode());
  a->inCreate = [a] { a->Object().SetActive(false); };
  root->SetActive(true);
  Frame();
  EXPECT_EQ(Take(), (Lines{"a create"}));
}

// The hook switches "a" on again before the deactivation reaches "b". So "b" sees neither
// callback, and both get their frames as usual.
TEST_F(LifecycleTest, ObjectCanReactivateItselfInOnDeactivate) {
  const Ref<Witness> a = Make("a");
  Make("b", a->GetNode());
  Frame();
  a->inDeactivate = [a] { a->Object().SetActive(true); };
  Take();
  a->Object().SetActive(false);
  Frame();
  EXPECT_EQ(Take(), (Lines{"a deactivate", "a activate", "a frame", "b frame", "a late", "b late"}));
}

// Switching "a" off and on doesn't move it behind the others. "d" is created during the pass, so
// it has to wait for the next one to get `OnFrame`, but it still gets `OnBegin` and `OnLateFrame`
// in this frame. "c" is switched off before its turn and is left out.
TEST_F(LifecycleTest, FramePassRunsInCreationOrderForObjectsActiveAtItsStart) {
  const Ref<Witness> a = Make("a"), b = Make("b"), c = Make("c");
  Frame();
  a->Object().SetActive(false);
  Frame();
  a->Object().SetActive(true);
  Take();
  b->inFrame = [this, c] {
    // Without this check, each further frame would create another "d".
    if (Scene::Find("d")) return;
    Make("d");
    c->Object().SetActive(false);
  };
  Frame();
  EXPECT_EQ(Take(), (Lines{"a frame", "b frame", "d create", "d activate", "c deactivate", "d begin",
                           "a late", "b late", "d late"}));
  Frame();
  EXPECT_EQ(Take(), (Lines{"a frame", "b frame", "d frame", "a late", "b late", "d late"}));
}

// The message names the component type, the callback and the object. "b late" as the last event
// shows that the rest of the frame still ran.
TEST_F(LifecycleTest, ErrorInACallbackDoesntStopTheOthers) {
  const Ref<Witness> a = Make("a");
  Make("b");
  a->inFrame = [] { throw UsageError("broken on purpose"); };
  ExpectError("[Witness.OnFrame] a: broken on purpose");
  Frame();
  EXPECT_EQ(Take().back(), "b late");
}

TEST_F(LifecycleTest, FailingStoreDoesntKeepOthersFromWriting) {
  Engine::WriteDown().Add([] { throw UsageError("the first store"); });
  Engine::WriteDown().Add(this, [this] { Note("written"); });
  ExpectError("the first store");
  Frame();
  EXPECT_EQ(happened, std::vector<std::string>{"written"});
  // The second listener refers to this test, so it must not stay registered after the test has
  // ended.
  Engine::WriteDown().Clear();
}

// The child comes after its parent in the frame pass, so it is destroyed before its turn. It must
// not get a frame even if the actual destruction waits until the end of the frame, and it must be
// disposed of exactly once.
TEST_F(LifecycleTest, ObjectCanDestroyItselfInOnFrame) {
  for (const bool now : {false, true}) {
    const Ref<Witness> a = Make("a");
    const Ref<Witness> child = Make("child", a->GetNode());
    a->inFrame = [a, now] {
      if (now)
        a->Object().DestroyNow();
      else
        a->Object().Destroy();
    };
    Take();
    Frame();
    EXPECT_FALSE(a);
    EXPECT_FALSE(child);
    EXPECT_EQ(Scene::Roots().size(), 0u);
    const Lines events = Take();
    EXPECT_EQ(std::count(events.begin(), events.end(), "child frame"), 0);
    EXPECT_EQ(std::count(events.begin(), events.end(), "child dispose"), 1);
  }
}

// While "panel" is being destroyed, its callback moves "cell" to another parent. "cell" and
// everything below it must then live on as active objects, whichever callback moves it and whether
// the destruction is immediate or delayed.
TEST_F(LifecycleTest, ChildMovedOutDuringDestructionSurvives) {
  const Ref<SceneObject> pool = Scene::Create("pool");
  for (const auto when : {&Witness::inDeactivate, &Witness::inDispose}) {
    for (const bool now : {false, true}) {
      const Ref<Witness> panel = Make("panel");
      const Ref<Witness> cell = Make("cell", panel->GetNode());
      const Ref<Witness> below = Make("below", cell->GetNode());
      Frame();
      (*panel).*when = [&] { cell->GetNode().SetParent(pool->GetNode()); };
      if (now)
        panel->Object().DestroyNow();
      else
        panel->Object().Destroy();
      Frame();
      EXPECT_FALSE(panel);
      ASSERT_TRUE(cell && below);
      EXPECT_TRUE(cell->IsActive() && below->IsActive());
      // What "cell" went through while it was moved is not checked, only that it works from now
      // on.
      Take();
      Frame();
      EXPECT_EQ(Take(), (Lines{"cell frame", "below frame", "cell late", "below late"}));
      // The rescued objects must not keep any mark of the first destruction: they still end
      // properly, with each callback once.
      cell->Object().Destroy();
      Frame();
      EXPECT_EQ(Take(), (Lines{"cell deactivate", "below deactivate", "cell dispose", "below dispose"}));
    }
  }
}

// Runs 7 changes from 2 callbacks, set on either the parent or the child, which makes 28 rounds.
// However the branch is changed, both objects must get `OnDeactivate` and `OnDispose` exactly
// once.
TEST_F(LifecycleTest, CallbacksOfADestroyedBranchMayChangeIt) {
  // The functions below capture these two by reference, so they act on the objects of the current
  // round.
  Ref<Witness> panel, cell;
  const std::pair<const char*, std::function<void()>> cases[] = {
      {"itself at once", [&] { panel->Object().DestroyNow(); }},
      {"its child at once", [&] { cell->Object().DestroyNow(); }},
      {"its child later", [&] { cell->Object().Destroy(); }},
      {"itself into another", [&] { panel->GetNode().SetParent(Scene::Create("other")->GetNode()); }},
      {"another into itself", [&] { Make("guest")->GetNode().SetParent(panel->GetNode()); }},
      {"a new child", [&] { Make("new", panel->GetNode()); }},
      {"off and on again",
       [&] {
         panel->Object().SetActive(false);
         panel->Object().SetActive(true);
       }},
  };
  for (const auto& [name, what] : cases) {
    for (const auto when : {&Witness::inDeactivate, &Witness::inDispose}) {
      for (const bool byChild : {false, true}) {
        panel = Make("panel");
        cell = Make("cell", panel->GetNode());
        (byChild ? *cell : *panel).*when = what;
        Take();
        panel->Object().Destroy();
        Frame();
        const Lines events = Take();
        for (const char* const event :
             {"panel deactivate", "panel dispose", "cell deactivate", "cell dispose"})
          EXPECT_EQ(std::count(events.begin(), events.end(), event), 1) << name << ": " << event;
        EXPECT_FALSE(panel || cell) << name;
        // This would also find a "guest" or "new" object that joined the dying branch and was left
        // behind.
        EXPECT_FALSE(Scene::FindFirst<Witness>()) << name;
      }
    }
  }
}

// `part` is a second component on "parent". Its `OnDispose` runs while the frame is clearing up,
// and asks for more destruction. That has to be done in the same frame instead of being left for
// the next.
TEST_F(LifecycleTest, ObjectsDestroyedInOnDisposeEndInTheSameFrame) {
  const Ref<Witness> parent = Make("parent"), child = Make("child", parent->GetNode());
  const Ref<Witness> part = parent->Object().Add<Witness>();
  part->inDispose = [&] {
    child->Object().Destroy();
    parent->Object().DestroyNow();
  };
  part->DestroyComponent();
  Frame();
  EXPECT_FALSE(parent || child);
}

// "to" is already marked when "guest" moves into it, so "guest" has to take over the mark. It gets
// no more frames and ends together with "to", parents first.
TEST_F(LifecycleTest, ChildMovedToAnotherDestroyedBranchGetsNoFrames) {
  const Ref<Witness> from = Make("from"), to = Make("to"), guest = Make("guest", from->GetNode());
  Frame();
  to->Object().Destroy();
  from->inDeactivate = [&] { guest->GetNode().SetParent(to->GetNode()); };
  from->Object().DestroyNow();
  Take();
  Frame();
  EXPECT_EQ(Take(), (Lines{"to deactivate", "guest deactivate", "to dispose", "guest dispose"}));
}

// A node can't be removed from its object, and a destroyed object can't become a parent. The last
// check shows that the failed calls changed nothing: "lost" doesn't exist and "b" is still a root.
TEST_F(LifecycleTest, ImpossibleSceneChangesThrow) {
  const Ref<SceneObject> a = Scene::Create("a"), b = Scene::Create("b");
  const Ref<Node> gone = a->GetNode();
  EXPECT_THROW(a->GetNode().DestroyComponent(), UsageError);
  a->DestroyNow();
  EXPECT_THROW(Scene::Create("lost", gone), MissingObjectError);
  EXPECT_THROW(b->GetNode().SetParent(gone), MissingObjectError);
  EXPECT_THROW(b->SetParent(a), MissingObjectError);
  EXPECT_EQ(Scene::Roots(), std::vector<Ref<SceneObject>>{b});
}

TEST_F(LifecycleTest, ErrorNamesTheUnsetFieldAndItsObject) {
  const Ref<SceneObject> canvas = Scene::Create("canvas");
  const Ref<Plain> plain = Scene::Create("panel", canvas->GetNode())->Add<Plain>();
  // Takes the reference without copying it, so that the field itself is dereferenced and the
  // message can name it.
  const auto messageOf = [](const auto& reference) -> std::string {
    try {
      (void)*reference;
    } catch (const MissingObjectError& error) {
      return error.Message();
    }
    return "";
  };
  EXPECT_TRUE(
      messageOf(plain->witness).ends_with(": witness of " + plain->Type().fullName + " on canvas/panel"))
      << messageOf(plain->witness);
  // A reference that is no field of a component has no name or owner to report, so its message
  // ends in general words.
  EXPECT_TRUE(messageOf(Ref<Witness>()).ends_with("or something destroyed.")) << messageOf(Ref<Witness>());
}

// `Destroy` works in two steps. Searches, child counts and `Get` leave the object out at once,
// while references to it stay valid and it still knows its parent. Only the end of the frame makes
// the references false. The same holds for a single component.
TEST_F(LifecycleTest, DestroyedObjectsAreReadableButNotFoundUntilTheFrameEnds) {
  const Ref<Witness> a = Make("a");
  const Ref<Witness> child = Make("child", a->GetNode());
  child->Object().Destroy();
  EXPECT_EQ(a->GetNode().ChildCount(), 0u);
  EXPECT_FALSE(Scene::Find("child"));
  EXPECT_EQ(Scene::FindAll<Witness>().size(), 1u);
  EXPECT_TRUE(child);
  EXPECT_TRUE(child->Object().IsDestroyed());
  EXPECT_EQ(child->GetNode().Parent(), Ref<Node>(a->GetNode()));

  Make("another", a->GetNode());
  a->GetNode().DestroyChildren();
  EXPECT_EQ(Scene::FindAll<Witness>(), std::vector<Ref<Witness>>{a});

  const Ref<Plain> plain = a->Object().Add<Plain>();
  plain->DestroyComponent();
  EXPECT_FALSE(a->Get<Plain>());
  EXPECT_TRUE(plain);
  Frame();
  EXPECT_FALSE(plain);
  EXPECT_FALSE(child);
  EXPECT_TRUE(a);
}

// Only its parent kept "sleeper" inactive, so moving it to the top would normally create and
// activate it. Being destroyed has to prevent that.
TEST_F(LifecycleTest, DestroyedInactiveObjectIsNeverCreated) {
  const Ref<SceneObject> off = Scene::Create("off");
  off->SetActive(false);
  const Ref<Witness> sleeper = Make("sleeper", off->GetNode());
  sleeper->Object().Destroy();
  sleeper->GetNode().SetParent(nullptr);
  Frame();
  EXPECT_EQ(happened, Lines{});
}

// After 0.4 s the object can still be found; after 0.6 s the delay of 0.5 s is over.
TEST_F(LifecycleTest, DelayedDestroyKeepsTheObjectUsableUntilThen) {
  const Ref<Witness> a = Make("a");
  a->Object().Destroy(0.5f);
  Run(0.4f);
  ASSERT_TRUE(a);
  EXPECT_TRUE(Scene::Find("a"));
  Run(0.2f);
  EXPECT_FALSE(a);
}

// References to parts of the cloned branch lead to the matching parts of the copy, while those to
// objects outside it, such as `outside`, stay as they are.
TEST_F(LifecycleTest, CloneRefersToItsOwnParts) {
  const Ref<SceneObject> outside = Scene::Create("outside");
  const Ref<SceneObject> root = Scene::Create("root");
  const Ref<Witness> child = Make("child", root->GetNode());
  const Ref<Plain> plain = root->Add<Plain>();
  plain->witness = child;
  plain->object = outside;
  plain->number = 7;
  plain->nodes = {child->GetNode()};
  plain->maybe = child->GetNode();
  const auto bag = std::make_shared<Bag>(Bag{3, *root, nullptr});
  // The inner record points back to the outer one. A copy that didn't remember which records it
  // had already copied would never end.
  bag->inner = std::make_shared<Bag>(Bag{1, *outside, bag});
  plain->bags = {bag, bag, nullptr};

  const Ref<Plain> copy = root->Clone()->Get<Plain>();
  EXPECT_EQ(copy->Name(), "root(Clone)");
  EXPECT_EQ(copy->number, 7);
  EXPECT_EQ(copy->object, outside);
  EXPECT_EQ(copy->witness->GetNode().Parent(), Ref<Node>(copy->GetNode()));
  EXPECT_EQ(copy->nodes.front(), Ref<Node>(copy->witness->GetNode()));
  EXPECT_EQ(copy->maybe, Ref<Node>(copy->witness->GetNode()));

  // Several fields share one record. It is copied only once, and the fields of the copy share the new record.
  const std::shared_ptr<Bag> copied = copy->bags[0];
  EXPECT_NE(copied, bag);
  EXPECT_EQ(copy->bags, (std::vector<std::shared_ptr<Bag>>{copied, copied, nullptr}));
  EXPECT_EQ(copied->coins, 3);
  EXPECT_EQ(copied->owner, Ref<SceneObject>(copy->Object()));
  EXPECT_NE(copied->inner, bag->inner);
  EXPECT_EQ(copied->inner->owner, outside);
  EXPECT_EQ(copied->inner->inner, copied);
  // Each pair of records keeps itself alive through its cycle, so both cycles are cut here to free
  // the memory.
  bag->inner->inner = copied->inner->inner = nullptr;
}

// The copy becomes part of the branch that is being copied. It must contain only the two objects
// from before, not itself again.
TEST_F(LifecycleTest, CloneCanBePlacedInsideItsOriginal) {
  const Ref<Witness> a = Make("a");
  const Ref<Witness> b = Make("b", a->GetNode());
  const Ref<SceneObject> copy = a->Object().Clone(b->GetNode());
  EXPECT_EQ(copy->Path(), "a/b/a(Clone)");
  EXPECT_EQ(copy->AllInChildren<Witness>(Search::All).size(), 2u);
}

// "late" is created while the run is being cleared up. `Restart` has to go on until such objects
// are gone too, or they would turn up in the next run.
TEST_F(LifecycleTest, ObjectsMadeAtTheEndOfARunEndWithIt) {
  const Ref<Witness> a = Make("a");
  a->inDispose = [this] { Make("late"); };
  Take();
  Restart();
  EXPECT_EQ(Take(), (Lines{"a deactivate", "a dispose", "late create", "late activate", "late deactivate",
                           "late dispose"}));
  EXPECT_FALSE(Scene::FindFirst<Witness>());
}

TEST_F(LifecycleTest, RestartDestroysTheSceneAndResetsTheClock) {
  const Ref<Witness> a = Make("a");
  Frame();
  Take();
  Restart();
  EXPECT_EQ(Take(), (Lines{"a deactivate", "a dispose"}));
  EXPECT_FALSE(a);
  EXPECT_EQ(Clock::Frame(), 0);
  EXPECT_TRUE(Scene::Roots().empty());
}

// `Quit` only leaves a request. "b" still gets its frame, and nothing is deactivated or disposed
// of within this frame.
TEST_F(LifecycleTest, QuitDuringAFrameLetsTheFrameFinish) {
  const Ref<Witness> a = Make("a");
  a->inFrame = [] { Engine::Quit(); };
  Make("b");
  Take();
  Frame();
  EXPECT_EQ(Take(), (Lines{"a begin", "b begin", "a frame", "b frame", "a late", "b late"}));
  EXPECT_TRUE(Engine::QuitRequested());
}

// `third` is added after `first` has gone. It must not take over the earlier place in the order,
// so `second` comes before it.
TEST_F(LifecycleTest, SearchesReturnComponentsInOrderOfCreation) {
  const Ref<SceneObject> object = Scene::Create("a");
  const Ref<Witness> first = object->Add<Witness>(), second = object->Add<Witness>();
  first->DestroyComponent();
  Frame();
  const Ref<Witness> third = object->Add<Witness>();
  const Ref<Witness> last = Make("b");
  EXPECT_EQ(Scene::FindAll<Witness>(), (std::vector<Ref<Witness>>{second, third, last}));
}

// A single step of 3.5 s runs every fixed step that fits into it: 3.5 / 0.02 = 175. A step of no
// length adds none.
TEST_F(LifecycleTest, LongFramesAreNotClamped) {
  struct Counter : Component {
    int steps = 0;
    void OnFixedStep() override { ++steps; }
  };
  const Ref<Counter> counter = Scene::Create("counter")->Add<Counter>();
  Engine::Step(3.5f);
  EXPECT_EQ(counter->steps, 175);
  EXPECT_FLOAT_EQ(Clock::Dt(), 3.5f);
  Engine::Step(0);
  EXPECT_EQ(counter->steps, 175);
}

}  // namespace
}  // namespace tansy
