/*
 * Checks what the animals, the hidden eggs and the old tree of the town do when the player waits,
 * taps or drags. Touches are aimed at the place where an object is on the screen, so the view is
 * moved to the target first and gets a frame before the place is used. Eggs waits and lists the
 * eggs that are active, Find collects one of them by a tap, and the egg tests compare the counts
 * before and after. Some of these tests also shift the clock with Restart, because the eggs belong
 * to a day.
 */
#include <cmath>
#include <gmock/gmock.h>

#include "engine/core/Screen.h"
#include "engine/effects/Animator.h"
#include "engine/effects/SkeletalAnim.h"
#include "engine/input/Input.h"
#include "game/events/wishing_trees/WishingTreeDefinition.h"
#include "game/map/TownTest.h"
#include "game/map/animals/MapAnimalArea.h"
#include "game/map/animals/MapAnimalPoints.h"
#include "game/map/animals/MapFlyers.h"
#include "game/map/areas/AreaConfig.h"
#include "game/map/eggs/MapEggManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/wallet/Currencies.h"

namespace tansy {
namespace {

using ::testing::ElementsAre;
using ::testing::SizeIs;

class TownAnimalsTest : public TownTest {
 protected:
  void Look(std::string_view path) {
    View().ViewTarget(&Object(path)->GetNode(), -1);
    Frame();
  }
  /// Waits a moment, and returns the eggs that can be found now.
  std::vector<Ref<SceneObject>> Eggs() {
    Run(1.1f);
    std::vector<Ref<SceneObject>> there;
    for (const Ref<SceneObject>& egg : (*MapEggManager::instance)->EggPoints)
      if (egg->ActiveInScene()) there.push_back(egg);
    return there;
  }
  void Find(const Ref<SceneObject>& egg) {
    View().ViewTarget(&egg->GetNode(), -1);
    Frame();
    Tap(egg->GetNode().FindChild("Painted/Egg")->Object());
  }
};

TEST_F(TownAnimalsTest, EachGardenTaskBringsAnAnimal) {
  const Ref<SceneObject> garden = Object("Map_Area1Prefab");
  size_t before = garden->AllInChildren<MapAnimalArea>().size();
  for (const std::string& task : AreaConfig::Current().GetItem("Map_Area1")->finishTasks) {
    Finish(task);
    const size_t now = garden->AllInChildren<MapAnimalArea>().size();
    EXPECT_GT(now, before) << task;
    before = now;
  }
}

TEST_F(TownAnimalsTest, DogComesToTheTappedThing) {
  Finish("Garden_Gate");
  Run(1);
  const auto dog = Object("Garden_Dog")->Get<Animator>();
  const auto tap = [this](const char* thing) {
    Look(thing);
    Tap(thing);
  };
  const auto does = [this, dog](const char* state) {
    // Checks each of up to 300 frames, and the next state as well as the current one, so a state
    // counts as soon as the blend to it begins. It stops right there, so the calls have to follow
    // the order of the dog's actions.
    for (int i = 0; i < 300; ++i, Frame())
      if (dog->CurrentState().IsName(state) || dog->NextState().IsName(state)) return true;
    return false;
  };
  tap("Garden_Burrow/Earth");
  EXPECT_TRUE(does("Walk"));
  EXPECT_TRUE(does("Startle"));
  EXPECT_LT(glm::distance(dog->GetNode().Position(), Object("Hole")->GetNode().Position()), 0.3f);
  // If several things are tapped in a row, the dog ends up at the last one.
  tap("Garden_Ball/Ball");
  Run(0.2f);
  tap("Garden_Burrow/Earth");
  Run(0.2f);
  tap("Garden_Ball/Ball");
  EXPECT_TRUE(does("Toss"));
}

TEST_F(TownAnimalsTest, ButterfliesFlyHeadFirstAndBeesLean) {
  Finish("Garden_Hive");
  Run(0.5f);
  const std::vector<Ref<MapBee>> bees = Object("Map_Area1Prefab")->AllInChildren<MapBee>();
  ASSERT_FALSE(bees.empty());
  for (int minute = 0; minute < 2; ++minute, Run(60))
    for (const Ref<MapBee>& bee : bees) {
      // Brings the angle into the range from -180 to 180. Without this, a lean of -10 degrees that
      // is stored as 350 would fail the comparison.
      const float tilt = std::remainder(bee->GetNode().LocalEuler().z, 360.0f);
      EXPECT_NEAR(std::abs(tilt), MapBee::Tilt, 0.1f);
      EXPECT_EQ(bee->GetNode().LocalScale().x, tilt > 0 ? -1 : 1) << "The bee is mirrored to the wrong side.";
    }

  const auto butterfly = Object("Map_Area1Prefab/Animals")->AllInChildren<MapButterfly>().front();
  butterfly->Fly();
  Run(0.3f);
  const Vec3 before = butterfly->GetNode().Position();
  Frame();
  const Vec3 way = butterfly->GetNode().Position() - before;
  const Vec3 head = butterfly->GetNode().Rotation() * Vec3(0, 1, 0);
  EXPECT_GT(glm::dot(glm::normalize(Vec2(way)), Vec2(head)), 0.95f);
}

TEST_F(TownAnimalsTest, ButterfliesLandOnFlowers) {
  for (const Ref<MapButterfly>& butterfly : Scene::FindAll<MapButterfly>()) {
    const Node& node = butterfly->GetNode();
    butterfly->Fly();
    // Waits until the place is the same in two samples 0.1 seconds apart, which means that the
    // butterfly has landed.
    for (Vec3 before(0); before != node.Position(); Run(0.1f)) before = node.Position();
    EXPECT_TRUE(std::ranges::any_of(Scene::FindAll<MapButterflyPoint>(), [&](const auto& flower) {
      return glm::distance(flower->GetNode().Position(), node.Position()) < 0.25f;
    }));
  }
}

TEST_F(TownAnimalsTest, SevenEggsAreHiddenEachDay) {
  EXPECT_THAT(Eggs(), SizeIs(0));
  Finish("Garden_Hens");
  const int before = Currencies::Energy();
  std::vector<int> energy;
  for (const Ref<SceneObject>& egg : Eggs()) {
    Find(egg);
    energy.push_back(Currencies::Energy() - before);
  }
  // These are sums. The first six eggs bring 1 energy each, and the last one brings 5 more, from 6
  // to 11.
  EXPECT_THAT(energy, ElementsAre(1, 2, 3, 4, 5, 6, 11));
  EXPECT_THAT(Eggs(), SizeIs(0));
  Restart(24 * 3600);
  EXPECT_THAT(Eggs(), SizeIs(7));
  Restart();
  EXPECT_THAT(Eggs(), SizeIs(7));
}

TEST_F(TownAnimalsTest, EachDayHasOneEggHuntDespiteClockChanges) {
  constexpr double day = 24 * 3600;
  Finish("Garden_Hens");
  const auto findAll = [this] {
    const std::vector<Ref<SceneObject>> eggs = Eggs();
    for (const Ref<SceneObject>& egg : eggs) Find(egg);
    return eggs.size();
  };
  EXPECT_EQ(findAll(), 7u);
  // The clock now stands at day 40, if the first hunt was on day 0.
  Restart(40 * day);
  EXPECT_EQ(findAll(), 7u);
  // Goes from day 40 back to day 1, which had no hunt yet. Remembering only the latest day would
  // refuse it.
  Restart(-39 * day);
  EXPECT_EQ(findAll(), 7u) << "After the clock was corrected, the next day must have its eggs.";
  // Back to day 0 and then to day 40. Both had their hunt, so each day must be remembered on its
  // own.
  Restart(-day);
  EXPECT_EQ(findAll(), 0u);
  Restart(40 * day);
  EXPECT_EQ(findAll(), 0u);
}

TEST_F(TownAnimalsTest, EggIsFoundWhereAFingerRestsAtItsRelease) {
  Finish("Garden_Hens");
  const std::vector<Ref<SceneObject>> eggs = Eggs();
  const Ref<SceneObject> egg = eggs.front();
  const auto middle = [egg] { return MiddleOf(egg->GetNode().FindChild("Painted/Egg")->Object()); };
  View().ViewTarget(&egg->GetNode(), -1);
  Frame();
  const Vec2 start = middle();
  Input::Press(0, start);
  Frame();
  Input::Move(0, start + Vec2(20, 0));
  Frame();
  Input::Release(0, start + Vec2(40, 0));
  EXPECT_THAT(Eggs(), SizeIs(eggs.size())) << "The finger was still moving when it was lifted.";

  const Vec2 button = MiddleOf(*Object("BTN_Task"));
  Node& camera = View().GetCamera()->GetNode();
  // OrthographicSize is half the visible height, so this is the size of a pixel in the town. With
  // a size of 5 and 1000 pixels, it is 0.01.
  const float unit = View().GetCamera()->OrthographicSize() * 2 / static_cast<float>(tansy::Screen::Height());
  // Things on the screen move against the camera. Shifting it by the way from the button to the
  // egg puts the egg behind the button.
  camera.SetLocalPosition(camera.LocalPosition() + Vec3((middle() - button) * unit, 0));
  Run(1);
  ASSERT_LT(glm::distance(middle(), button), 10);
  Tap("BTN_Task");
  EXPECT_THAT(Eggs(), SizeIs(eggs.size())) << "A tap on the button has collected the egg behind it.";

  UISystem::Instance().HideUI(Consts::UIPanel_AllTask);
  Run(1);
  View().ViewTarget(&egg->GetNode(), -1);
  Frame();
  Drag(middle(), middle() + Vec2(60, 0));
  EXPECT_THAT(Eggs(), SizeIs(eggs.size() - 1)) << "A drag that ends with a resting finger is a tap, too.";
}

TEST_F(TownAnimalsTest, OldTreeOpensItsPanelOnlyWithWishes) {
  const std::string tree = "MapArea2_20091_NewWishingNote";
  const auto isOpen = [] {
    Ref<UIPanelBase> panel;
    return UISystem::Instance().TryGetUI("UIPanel_WishingTree", panel);
  };
  const auto wishes = Thing(tree).CurrSkin()->GetInChildren<SkeletalAnim>(Search::All);
  Thing(tree).OnClick();
  // Read before any time passes, so the tree must answer the tap at once, even without wishes.
  EXPECT_EQ(wishes->CurrentAnimation(), "flutter");
  Run(1);
  EXPECT_FALSE(isOpen());
  WishingTreeDefinition::wishTreeItemList->push_back({});
  Thing(tree).OnClick();
  Run(1);
  EXPECT_TRUE(isOpen());
}

}  // namespace
}  // namespace tansy
