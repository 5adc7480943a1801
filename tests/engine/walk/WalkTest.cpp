/*
 * Checks how agents find their way on a ground made of lanes, and how a trigger zone reports who
 * enters it. The constructor lays out two lanes that form a corner; the tests put walkers on or
 * beside them, set destinations, and watch positions and remaining distances from frame to frame.
 * Movement and reports need time to pass, so the checks on them follow `Frame()` or `Run()`.
 */
#include <algorithm>

#include "engine/input/TriggerZone.h"
#include "engine/walk/WalkAgent.h"
#include "engine/walk/WalkMesh.h"
#include "support/EngineTest.h"

namespace tansy {
namespace {

class WalkTest : public EngineTest {
 protected:
  /// Creates two lanes on which characters can walk. They meet in the upper left corner, (0, 4).
  WalkTest() {
    const Ref<SceneObject> ground = Scene::Create("Ground");
    ground->Add<WalkMesh>()->SetLanes({{{0, 0}, {0, 4}, 1}, {{0, 4}, {4, 4}, 1}});
  }
  static Ref<WalkAgent> Walker(Vec3 place) {
    const Ref<SceneObject> walker = Scene::Create("Walker");
    walker->GetNode().SetPosition(place);
    return walker->Add<WalkAgent>();
  }
};

TEST_F(WalkTest, WalkerKeepsToTheGround) {
  const Ref<WalkAgent> walker = Walker({0, 0, 0});
  walker->SetSpeed(2);
  walker->SetDestination({4, 4, 0});
  // The direct distance is only about 5.7. Along the middle of the lanes it would be 4 + 4 = 8,
  // and cutting the corner saves a little.
  EXPECT_NEAR(walker->RemainingDistance(), 7.6f, 0.2f) << "The distance isn't measured along the lanes.";
  while (walker->RemainingDistance() > walker->StoppingDistance()) {
    const Vec3 place = walker->GetNode().Position();
    ASSERT_TRUE(place.x < 0.8f || place.y > 3.2f) << place.x << ", " << place.y;
    Frame();
  }
  EXPECT_NEAR(walker->GetNode().Position().x, 4, 0.1f);
  walker->SetEnabled(false);
  EXPECT_EQ(walker->RemainingDistance(), 0);
}

TEST_F(WalkTest, NearestGroundIsFoundFromOutside) {
  EXPECT_TRUE(Walker({0.3f, 2, 0})->OnMesh());
  EXPECT_FALSE(Walker({3, 0, 0})->OnMesh());
  EXPECT_FALSE(WalkMesh::Nearest({3, 0, 0}, 2).has_value());
  // The z of 9 doesn't count towards the limit of 2. The closest ground is the edge of the upright
  // lane, about 1.6 to the left.
  const std::optional<Vec3> ground = WalkMesh::Nearest({2, 1, 9}, 2);
  ASSERT_TRUE(ground);
  EXPECT_NEAR(ground->x, 0.4f, 0.2f);
}

TEST_F(WalkTest, LanesOfSeveralMeshesConnect) {
  const Ref<SceneObject> upper = Scene::Create("Upper");
  upper->GetNode().SetPosition({4, 4, 0});
  upper->Add<WalkMesh>()->SetLanes({{{0, 0}, {0, 4}, 1}});
  // The upper lane begins where the second one ends, at (4, 4). The way leaves out its start and
  // holds the two corners and the destination.
  const std::vector<Vec3> way = WalkMesh::FindWay({0, 0, 0}, {4, 8, 0});
  EXPECT_EQ(way.size(), 3u) << "The way must lead around both corners.";
  upper->SetActive(false);
  EXPECT_EQ(WalkMesh::FindWay({0, 0, 0}, {4, 8, 0}).size(), 1u);
}

TEST_F(WalkTest, PeopleWalkAroundEachOther) {
  struct Meeting {
    const char* name;
    Vec3 from, to;
  };
  for (const Meeting& other :
       {Meeting{"comes towards", {0, 4, 0}, {0, 0, 0}}, Meeting{"stands", {0, 2, 0}, {0, 2, 0}},
        Meeting{"crosses", {2, 4, 0}, {-0.4f, 2, 0}}}) {
    SCOPED_TRACE(other.name);
    const Ref<WalkAgent> one = Walker({0, 0, 0}), two = Walker(other.from);
    one->SetDestination({0, 4, 0});
    two->SetDestination(other.to);
    float least = 9;
    for (int i = 0; i < 60 * 8; ++i) {
      Frame();
      least = std::min(least, glm::distance(one->GetNode().Position(), two->GetNode().Position()));
      // Stepping aside must not push a person off the lane, not even for a moment, so this is
      // checked in each frame.
      ASSERT_TRUE(one->OnMesh() && WalkMesh::Nearest(one->GetNode().Position(), 0.1f))
          << "The person left the ground.";
    }
    EXPECT_GT(least, 0.25f);
    EXPECT_LT(one->RemainingDistance(), 0.1f) << "The person didn't reach the destination.";
    EXPECT_LT(two->RemainingDistance(), 0.1f);
    // Without this, the people of one meeting would stand in the way of the next.
    one->Object().Destroy();
    two->Object().Destroy();
    Frame();
  }
}

TEST_F(WalkTest, TriggerZoneReportsEachEntryOnce) {
  struct Watcher : Component {
    void OnTriggerEnter(Component& other) override { names.push_back(other.Name()); }
    std::vector<std::string> names;
  };
  const Ref<SceneObject> zone = Scene::Create("Zone"), guest = Scene::Create("Guest");
  zone->Add<BoxCollider>();
  zone->Add<TriggerZone>();
  const Ref<Watcher> watcher = zone->Add<Watcher>();
  guest->Add<BoxCollider>();
  // The guest keeps its z of 5 throughout and still enters the zone later, so depth must not
  // matter.
  guest->GetNode().SetPosition({3, 0, 5});
  Run(0.1f);
  EXPECT_TRUE(watcher->names.empty());
  guest->GetNode().SetPosition({0.5f, 0.5f, 5});
  // Lasts longer than the entry itself, to show that staying inside isn't reported again.
  Run(0.2f);
  EXPECT_EQ(watcher->names, std::vector<std::string>{"Guest"});
  guest->GetNode().SetPosition({3, 0, 5});
  Run(0.1f);
  guest->GetNode().SetPosition({0, 0, 5});
  Run(0.1f);
  EXPECT_EQ(watcher->names.size(), 2u);
  zone->SetActive(false);
  zone->SetActive(true);
  Run(0.1f);
  EXPECT_EQ(watcher->names.size(), 3u) << "A zone that is switched on must report who already stands in it.";
}

}  // namespace
}  // namespace tansy
