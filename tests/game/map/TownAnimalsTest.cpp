#include <cmath>
#include <gmock/gmock.h>
#include <set>

#include "engine/effects/Animator.h"
#include "game/map/TownTest.h"
#include "game/map/animals/MapAnimalArea.h"
#include "game/map/animals/MapFlyers.h"
#include "game/map/areas/AreaConfig.h"

namespace tansy {
namespace {

using ::testing::ElementsAre;

class TownAnimalsTest : public TownTest {
 protected:
  void Look(std::string_view path) {
    View().ViewTarget(&Object(path)->GetNode(), -1);
    Frame();
  }
};

TEST_F(TownAnimalsTest, EveryTaskOfTheGardenBringsSomebody) {
  const Ref<SceneObject> garden = Object("Map_Area1Prefab");
  size_t before = garden->AllInChildren<MapAnimalArea>().size();
  for (const std::string& task : AreaConfig::Current().GetItem("Map_Area1")->finishTasks) {
    Finish(task);
    const size_t now = garden->AllInChildren<MapAnimalArea>().size();
    EXPECT_GT(now, before) << task;
    before = now;
  }
}

TEST_F(TownAnimalsTest, TheDogComesToWhatIsTapped) {
  Finish("Garden_Gate");
  Run(1);
  const auto dog = Object("Garden_Dog")->Get<Animator>();
  const auto tap = [this](const char* thing) {
    Look(thing);
    Tap(thing);
  };
  const auto does = [this, dog](const char* state) {
    for (int i = 0; i < 300; ++i, Frame())
      if (dog->CurrentState().IsName(state) || dog->NextState().IsName(state)) return true;
    return false;
  };
  tap("Garden_Burrow/Earth");
  EXPECT_TRUE(does("Walk"));
  EXPECT_TRUE(does("Startle"));
  EXPECT_LT(glm::distance(dog->GetNode().Position(), Object("Hole")->GetNode().Position()), 0.3f);
  // Whoever changes his mind on the way finds him at the ball.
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
  std::set<int> tilts;
  for (const Ref<MapBee>& bee : Object("Map_Area1Prefab")->AllInChildren<MapBee>())
    tilts.insert(std::abs(static_cast<int>(std::lround(bee->GetNode().LocalEuler().z))));
  EXPECT_THAT(tilts, ElementsAre(static_cast<int>(MapBee::Tilt)));

  const auto butterfly = Object("Map_Area1Prefab/Animals")->AllInChildren<MapButterfly>().front();
  butterfly->Fly();
  Run(0.3f);
  const Vec3 before = butterfly->GetNode().Position();
  Frame();
  const Vec3 way = butterfly->GetNode().Position() - before;
  const Vec3 head = butterfly->GetNode().Rotation() * Vec3(0, 1, 0);
  EXPECT_GT(glm::dot(glm::normalize(Vec2(way)), Vec2(head)), 0.95f);
}

}  // namespace
}  // namespace tansy
