/*
 * Runs a random stress test of the scene: for each of 120 seeds, actors change the scene from
 * within their own callbacks, routines and tweens. They share the global `Now`: a callback first
 * verifies its place in the order with `Check`, then makes a random change with `Act`, which may
 * trigger further callbacks. After each frame, `CheckScene` compares the scene with what the
 * actors noted about themselves. A failure names its seed, with which the random choices can be
 * repeated.
 */
#include "base/Random.h"
#include "engine/tween/Tween.h"
#include "support/EngineTest.h"

namespace tansy {
namespace {

/// An operation that routines wait for. `Stage::Act` finishes it at a random time.
struct Work final : Operation {
  using Operation::Finish;
};

// Returns a copy of a random element, or an empty value if the list is empty. A copy stays valid
// when a nested callback appends to the list.
template <class T>
T AnyOf(const std::vector<T>& list) {
  return list.empty() ? T() : list[static_cast<size_t>(Random::Index(list.size()))];
}

struct Actor;

/// The state that all `Actor` components of the test share.
struct Stage {
  // Entries whose object was destroyed become empty. The test erases them only after a frame.
  std::vector<Ref<SceneObject>> objects;
  std::vector<RoutineHandle> routines;
  // Finished operations stay in this list, so `Finish` may be called several times on the same
  // one.
  std::vector<std::shared_ptr<Work>> works;
  /// Number of actors that were constructed and not destroyed yet.
  int actors = 0;
  /// Nesting depth of the running callbacks.
  int depth = 0;
  // Once this is set, `Act` does nothing, so the scene can be emptied without new objects
  // appearing.
  bool isOver = false;
  std::string wrong;

  // Keeps only the first broken promise, since later ones may just follow from it.
  void Check(bool holds, const char* promise) {
    if (!holds && wrong.empty()) wrong = promise;
  }
  Ref<Actor> AnyActor() const;
  void Act();
  void CheckScene();
};

/// A global variable, because the last actors are destroyed only after the test has ended.
Stage Now;

/// Changes the scene at random in each of its callbacks, and checks that its callbacks are called in the
/// documented order.
struct Actor : Component {
  bool isCreated = false, isOn = false, hasBegun = false, isDisposed = false;
  Ref<SceneObject> friend_;
  MEMBERS(Actor, friend_)

  Actor() { ++Now.actors; }
  ~Actor() override {
    --Now.actors;
    // This also holds for an actor that never got `OnCreate`: both flags are then false.
    Now.Check(isDisposed == isCreated, "who was created is disposed before it is freed");
  }
  void OnCreate() override {
    // `std::exchange` sets the flag and returns its old value, so a second call is noticed. The
    // flag is set before `Act`, which may lead back to this actor.
    Now.Check(!std::exchange(isCreated, true) && !isDisposed, "created once");
    Now.Act();
  }
  void OnActivate() override {
    Now.Check(!std::exchange(isOn, true) && isCreated && !isDisposed, "on after it was created or off");
    Now.Act();
  }
  void OnDeactivate() override {
    Now.Check(std::exchange(isOn, false) && !isDisposed, "off after it was on");
    Now.Act();
  }
  void OnBegin() override {
    Now.Check(!std::exchange(hasBegun, true) && isOn, "begins once, and while it is on");
    Now.Act();
  }
  void OnFrame() override {
    Now.Check(isOn && hasBegun, "frames while it is on");
    Now.Check(Object().ActiveInScene() && !Object().IsDestroyed(), "frames in the scene");
    Now.Act();
  }
  void OnDispose() override {
    Now.Check(!std::exchange(isDisposed, true) && isCreated && !isOn, "disposed once, and off before");
    Now.Act();
  }

  // Waits in random ways and acts after each wait. Waiting for another actor's routine ends after
  // a few levels, because it gets half of the turns left: of 4 turns, 3 are left in the first
  // round, so the inner routine gets 1.
  Routine Live(int turns) {
    // The destructor acts when the routine ends, and also when it is destroyed while it waits.
    struct Local {
      ~Local() { Now.Act(); }
    } const local;
    while (turns-- > 0) {
      const Ref<Actor> other = Now.AnyActor();
      switch (Random::Index(7)) {
        case 0:
          co_await NextFrame();
          break;
        case 1:
          co_await EndOfFrame();
          break;
        case 2:
          co_await Seconds(0.03f);
          break;
        case 3:
          co_await Until([this] { return Asked(); });
          break;
        case 4:
          co_await Now.works.emplace_back(std::make_shared<Work>());
          break;
        case 5:
          co_await AnyOf(Now.routines);
          break;
        default:
          if (other) co_await other->Live(turns / 2);
      }
      Now.Act();
    }
  }
  bool Asked() {
    // Act first: this may dispose the actor itself, and then the wait has to end at once.
    Now.Act();
    return isDisposed || Random::Index(3) == 0;
  }
};

Ref<Actor> Stage::AnyActor() const {
  const Ref<SceneObject> object = AnyOf(objects);
  return object ? object->Get<Actor>() : Ref<Actor>();
}

void Stage::Act() {
  // `Act` calls itself through the callbacks it triggers. The depth limit ends this: at most four
  // calls that change something are nested.
  if (isOver || depth > 3 || Random::Index(3) > 0) return;
  ++depth;
  const Ref<SceneObject> object = AnyOf(objects), other = AnyOf(objects);
  const Ref<Actor> actor = object ? object->Get<Actor>() : Ref<Actor>();
  const Ref<Node> parent = other ? Ref<Node>(other->GetNode()) : Ref<Node>();
  switch (const int what = Random::Index(18); what) {
    case 0:
    case 1:
    case 2:
      if (objects.size() > 300) break;
      objects.push_back(Scene::Create("actor", parent));
      // Adds one to three actors. `objects.back()` is looked up anew each time, because a callback
      // may have appended another object or destroyed this one.
      for (int i = Random::Index(3); i >= 0 && objects.back(); --i) objects.back()->Add<Actor>();
      break;
    case 3:
      if (object && objects.size() < 300) objects.push_back(object->Clone(parent));
      break;
    case 4:
    case 5:
    case 6:
      // An object must not move below itself or its own branch, as that would close a circle.
      if (object && (!parent || (parent != object->GetNode() && !parent->IsChildOf(object->GetNode()))))
        object->GetNode().SetParent(parent);
      break;
    case 7:
      if (object) object->Destroy();
      break;
    case 8:
      if (object) object->DestroyNow();
      break;
    case 9:
      if (object) object->GetNode().DestroyChildren();
      break;
    case 10:
    case 11:
      if (object) object->SetActive(what == 10);
      break;
    case 12:
      if (actor) actor->SetEnabled(!actor->Enabled());
      break;
    case 13:
      if (actor) actor->DestroyComponent();
      break;
    case 14:
      if (const Ref<Actor> added = object ? object->Add<Actor>() : Ref<Actor>()) added->friend_ = other;
      break;
    case 15:
      // Let one actor start a routine that is a member function of another actor.
      if (const Ref<Actor> alive = AnyActor(); actor && alive)
        routines.push_back(actor->Start(alive->Live(4)));
      break;
    case 16:
      if (RoutineHandle routine = AnyOf(routines); actor && Random::Index(2)) actor->Stop(routine);
      if (const std::shared_ptr<Work> work = AnyOf(works)) work->Finish();
      break;
    default:
      // Only 17 is left for this case. The tween calls `Act` again in later frames, outside of the
      // actors' callbacks.
      if (actor)
        Tween::Value(0, 1, 0.05f, actor.Get(), [this](float) { Act(); }).OnComplete(this, [this] { Act(); });
  }
  --depth;
}

void Stage::CheckScene() {
  size_t on = 0;
  for (const Ref<SceneObject>& root : Scene::Roots())
    VisitBranch(*root, Search::All, [&](const SceneObject& object) {
      const Ref<SceneObject> parent = object.Parent();
      // Looking at the direct parent is enough, since the parent is checked in the same way.
      Check(object.ActiveInScene() == (object.ActiveSelf() && (!parent || parent->ActiveInScene())),
            "an object is active when it and its parents are");
      for (const Ref<Actor>& actor : object.GetAll<Actor>()) {
        Check(actor->isOn == (actor->Enabled() && object.ActiveInScene()),
              "a component is on when it should be");
        Check(actor->isOn == actor->IsActive(), "a component knows whether it is on");
        on += actor->isOn;
      }
      return true;
    });
  Check(Scene::FindAll<Actor>().size() == on, "searches find who is on");
}

class SceneRunTest : public EngineTest {};

// Callbacks change the scene at random, including the objects of other actors. Each component must still get
// its callbacks in order, and no destroyed object may be used.
TEST_F(SceneRunTest, CallbackOrderHoldsUnderRandomSceneChanges) {
  for (uint64_t seed = 1; seed <= 120; ++seed) {
    Random::Seed(seed);
    Now = Stage();
    for (int frame = 0; frame < 30; ++frame) {
      for (int i = 0; i < 6; ++i) Now.Act();
      Frame();
      Now.CheckScene();
      std::erase_if(Now.objects, [](const Ref<SceneObject>& object) { return !object; });
      ASSERT_EQ(Now.wrong, "") << "seed " << seed << ", frame " << frame;
    }
    // From here on, callbacks only check. Otherwise they could add objects while the roots are
    // destroyed, and the number of actors might not reach 0.
    Now.isOver = true;
    for (const Ref<SceneObject>& root : Scene::Roots()) root->DestroyNow();
    Frame();
    Frame();
    EXPECT_EQ(Now.wrong, "") << "seed " << seed;
    // An actor that something still holds after these two frames counts as leaked.
    EXPECT_EQ(Now.actors, 0) << "Some actors were never destroyed with seed " << seed;
  }
}

}  // namespace
}  // namespace tansy
