/*
 * Checks how actions behave when they are combined, repeated, reversed, sped up or aimed at
 * another object, and when instant actions take effect. Order and timing are compared as recorded
 * text, movement and visibility on the scene objects themselves. An action's first frame counts as
 * time 0 however long the frame is, so a run needs one frame more than its duration suggests.
 */
#include "engine/ui/Renderer.h"
#include "toolkit/actions/ActionsTest.h"
#include "toolkit/actions/IntervalActions.h"

namespace tansy::Tamsinkit::Actions {

using Extension = CustomActionExtension;

// With frames of 0.25 s, an action of 0.5 s is updated with 0, 0.5 and 1. In a sequence, the frame
// that ends one part also begins the next, hence "a1 a! b0". Time left over is not lost: the
// endless repetition of 1 s, with frames of 0.4 s, reaches 1.2 s in its fourth frame and records
// "a1 a0 a0.2". `PymRepeat` stops a repetition that ends exactly on a frame in the following
// frame, hence "a1 | a1 a! a0.5".
TEST_F(ActionsTest, CompositeActionsRunTheirPartsInOrder) {
  const auto a = [this](float seconds) { return Told("a", seconds); };
  const auto b = [this](float seconds) { return Told("b", seconds); };
  const auto c = [this] { return Call("C"); };
  const struct {
    const char* what;
    std::shared_ptr<CustomAction> action;
    // The expected record. Its number of bars also determines how many frames are run.
    std::string frames;
    float seconds = 0.25f;
    // Whether the action is still running after the last frame. Compared with the number of
    // running actions, so true means exactly one.
    bool runsOn = false;
  } cases[] = {
      {"one after another", Make<PymSequence>(a(0.5f), b(0.5f)), "a0 | a0.5 | a1 a! b0 | b0.5 | b1 b! |"},
      {"a call at the end", Make<PymSequence>(a(0.5f), c()), "a0 | a0.5 | a1 a! C |"},
      {"a call at the beginning", Make<PymSequence>(c(), a(0.5f)), "C | a0.5 | a1 a! |"},
      {"two calls", Make<PymSequence>(c(), Call("D")), "C | D |"},
      {"one alone", Make<PymSequence>(std::vector{a(0.25f)}), "a0 | a1 a! |"},
      {"all within one frame", Make<PymSequence>(std::vector{a(0.25f), b(0.25f), Told("c", 0.25f)}),
       "a0 | a1 a! b1 b! c1 c! |", 1},
      {"at once", Make<PymSpawn>(a(1), b(0.5f)), "a0 b0 | a0.25 b0.5 | a0.5 b1 b! | a0.75 | a1 a! |"},
      {"any number at once", Make<PymParallel>(std::vector{b(0.25f), a(0.5f), c()}),
       "b0 a0 C | b1 b! a0.5 | a1 a! |"},
      {"repeated", Make<PymRepeat>(a(0.5f), 3), "a0 | a0.5 | a1 | a1 a! a0.5 | a1 | a1 a! a0.5 | a1 a! a! |"},
      {"a call repeated", Make<PymRepeat>(c(), 3), "C | C C |"},
      {"a call repeated once", Make<PymRepeat>(c(), 1), "C |"},
      {"a call not even once", Make<PymRepeat>(c(), 0), "|"},
      {"not even once", Make<PymRepeat>(a(0.5f), 0), "|"},
      {"repeated for ever", Make<PymRepeatForever>(a(1)), "a0 | a0.4 | a0.8 | a1 a0 a0.2 |", 0.4f, true},
      {"at last for ever", Make<PymSequence>(b(0.25f), Make<PymRepeatForever>(a(0.5f))),
       "b0 | b1 b! | a0 | a0.5 |", 0.25f, true},
      {"twice as fast", Make<PymSpeed>(a(1), 2.0f), "a0 | a0.5 | a1 a! |"},
      {"backwards", Make<PymReverseTime>(a(0.5f)), "a1 | a0.5 | a0 a! |"},
      {"reversed", Make<PymSequence>(a(0.25f), b(0.25f))->Reverse(), "b1 | b0 b! a1 | a0 a! |"},
      {"nothing", Make<TamsinExtraAction>(), "| |", 1, true},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(one.what);
    // A new target for each case, so that `Running` counts no actions of earlier cases.
    const Ref<SceneObject> target = Scene::Create("target");
    Extension::RunAction(target, one.action);
    const auto count = std::count(one.frames.begin(), one.frames.end(), '|');
    EXPECT_EQ(Frames(static_cast<int>(count), one.seconds), one.frames);
    EXPECT_EQ(Running(target), one.runsOn);
    // Endless actions would otherwise go on writing into the records of the next cases.
    Extension::StopAllActions(target);
  }
}

TEST_F(ActionsTest, SpeedCanChangeDuringARun) {
  const State run = Extension::RunAction(object, Make<PymSpeed>(Told("a", 1), 1.0f));
  EXPECT_EQ(Frames(2), "a0 | a0.25 |");
  // The new speed applies from here on and leaves the time already run as it is: 0.25 + 2 * 0.25
  // gives 0.75, and the next frame would reach 1.25, which is capped at 1.
  std::static_pointer_cast<PymSpeedState>(run)->Speed = 2;
  EXPECT_EQ(Frames(2), "a0.75 | a1 a! |");
}

TEST_F(ActionsTest, EachRepetitionCoversTheWholeDistance) {
  // With these numbers of repetitions, fractions such as 1/49 don't add up to exactly 1. The target must
  // still move the whole distance.
  for (const uint32_t times : {3u, 7u, 41u, 49u, 83u}) {
    const Ref<SceneObject> target = Scene::Create("target");
    Extension::Repeat(target, times, Make<PymMoveBy>(0.1f, Vec3(1, 0, 0)));
    // The extra 0.1 s are six frames. They make up for the first frame, which counts as 0, and for
    // rounding.
    Run(0.1f * static_cast<float>(times) + 0.1f);
    EXPECT_NEAR(target->GetNode().LocalPosition().x, times, 0.01f);
    EXPECT_EQ(Running(target), 0);
  }
}

TEST_F(ActionsTest, RepetitionNeverMovesBackwards) {
  // Every fourth frame falls on the end of a repetition, or just before it because of rounding. The target
  // must not jump back then.
  for (const uint32_t times : {6u, 7u, 10u, 12u}) {
    const Ref<SceneObject> target = Scene::Create("target");
    Extension::Repeat(target, times, Make<PymMoveBy>(2.0f, Vec3(1, 0, 0)));
    // This frame counts as time 0. After it, each frame of 0.5 s is a quarter of a repetition, so
    // the target must be at 0.25 after the first step and at 1 after the fourth.
    Engine::Step(0.5f);
    for (uint32_t step = 1; step <= times * 4; ++step) {
      Engine::Step(0.5f);
      EXPECT_NEAR(target->GetNode().LocalPosition().x, static_cast<float>(step) / 4, 0.001f) << times;
    }
  }
}

TEST_F(ActionsTest, TargetedActionChangesItsOwnTarget) {
  const Ref<SceneObject> other = Scene::Create("other");
  const Ref<SpriteRenderer> sprite = other->Add<SpriteRenderer>();
  Extension::RunAction(
      object, Make<PymTargetedAction>(
                  other, Make<PymSequence>(Make<PymFadeOut>(0.5f),
                                           Make<TamsinCallFuncN>(this, [this](Ref<SceneObject> target) {
                                             Tell(target->Name());
                                           }))));
  // The action belongs to the object it was started on, although it changes `other`. Stopping or
  // counting the actions of `other` doesn't include it.
  EXPECT_EQ(Running(object), 1);
  EXPECT_EQ(Running(other), 0);
  // The fade takes 0.5 s and ends in the third frame. The function after it is given `other`, not
  // `object`.
  EXPECT_EQ(Frames(3), "| | other |");
  EXPECT_EQ(sprite->Alpha(), 0);
}

TEST_F(ActionsTest, InstantActionsActWhenReached) {
  const Ref<SpriteRenderer> sprite = object->Add<SpriteRenderer>();
  sprite->SetEnabled(false);
  // Some instant actions take effect when they are started, before the next frame.
  Extension::RunAction(object, Make<PymShow>());
  EXPECT_TRUE(sprite->Enabled());
  Extension::RunAction(object, Make<PymToggleVisibility>());
  EXPECT_FALSE(sprite->Enabled());
  // The sprite is disabled at this point, so it can only become enabled if the reversed `PymHide`
  // really acts.
  Extension::RunAction(object, Make<PymRepeat>(Make<PymHide>(), 1)->Reverse());
  EXPECT_TRUE(sprite->Enabled()) << "The reverse of a single repetition must have an effect, too.";
  // `PymSpawn` runs two actions at the same time. The shorter one must take effect in the first frame.
  Extension::RunAction(object, Make<PymSpawn>(Make<PymDelayTime>(1.0f), Make<PymHide>()));
  // Inside `PymSpawn`, hiding waits for the first frame, so nothing has changed yet.
  EXPECT_EQ(sprite->GetMaterial()->GetColor().a, 1);
  Frames(1);
  EXPECT_EQ(sprite->GetMaterial()->GetColor().a, 0);
  Extension::RunAction(object, Make<PymShow>());
  EXPECT_EQ(sprite->GetMaterial()->GetColor().a, 0);
  // Hiding one sprite must not change the default material, or other sprites that use it would
  // vanish as well.
  EXPECT_EQ(Material::SpriteDefault()->GetColor().a, 1);

  const Ref<SceneObject> parent = Scene::Create("parent");
  // The parent is moved away from the origin so that local and world positions differ. `PymPlace`
  // sets the local position, which gives 100 + 1 = 101 in the world, unless its last argument is
  // true.
  parent->GetNode().SetLocalPosition({100, 0, 0});
  object->SetParent(parent);
  Extension::RunAction(object, Make<PymPlace>(1, 2, 3));
  EXPECT_EQ(object->GetNode().Position(), Vec3(101, 2, 3));
  Extension::RunAction(object, Make<PymPlace>(Vec3(1, 2, 3), true));
  EXPECT_EQ(object->GetNode().Position(), Vec3(1, 2, 3));

  Extension::RunAction(object, Make<TamsinCallFuncND>(
                                   this,
                                   [this](Ref<SceneObject> target, const std::any& data) {
                                     Tell(target->Name() + std::any_cast<std::string>(data));
                                   },
                                   " with data"));
  Extension::RunAction(
      object,
      Make<TamsinCallFuncO>(
          this, [this](const std::any& number) { Tell(std::to_string(std::any_cast<int>(number))); }, 5));
  Extension::RunActions(object, {Make<PymDelayTime>(0.5f), Make<PymDestroy>(1.0f)});
  // `Frames` empties the record first, so this text shows that both functions are called during
  // the first frame and not when they are started.
  EXPECT_EQ(Frames(4), "object with data 5 | | | |");
  // Four frames amount to 0.75 s, because the first counts as 0. That is less than the 1 s of
  // `PymDestroy`. After eight frames it is 1.75 s, more than both durations together, and the
  // reference must have become false.
  EXPECT_TRUE(object);
  Frames(4);
  EXPECT_FALSE(object);
  Extension::RunAction(parent, Make<PymRemoveSelf>());
  Frames(1);
  EXPECT_FALSE(parent);
}

}  // namespace tansy::Tamsinkit::Actions
