#include "engine/input/TriggerZone.h"
#include "engine/walk/WalkAgent.h"
#include "engine/walk/WalkMesh.h"
#include "support/EngineTest.h"

namespace tansy {
namespace {

class WalkTest : public EngineTest {
 protected:
  /// Two lanes that meet at the upper right.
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

TEST_F(WalkTest, WaysKeepToTheGround) {
  const Ref<WalkAgent> walker = Walker({0, 0, 0});
  walker->SetSpeed(2);
  walker->SetDestination({4, 4, 0});
  EXPECT_NEAR(walker->RemainingDistance(), 8, 0.8f);
  while (walker->RemainingDistance() > walker->StoppingDistance()) {
    const Vec3 place = walker->GetNode().Position();
    ASSERT_TRUE(place.x < 0.8f || place.y > 3.2f) << place.x << ", " << place.y;
    Frame();
  }
  EXPECT_NEAR(walker->GetNode().Position().x, 4, 0.1f);
  walker->SetEnabled(false);
  EXPECT_EQ(walker->RemainingDistance(), 0);
}

TEST_F(WalkTest, TheNearestGroundIsFoundFromOutside) {
  EXPECT_TRUE(Walker({0.3f, 2, 0})->OnMesh());
  EXPECT_FALSE(Walker({3, 0, 0})->OnMesh());
  EXPECT_FALSE(WalkMesh::Nearest({3, 0, 0}, 2).has_value());
  const std::optional<Vec3> ground = WalkMesh::Nearest({2, 1, 9}, 2);
  ASSERT_TRUE(ground);
  EXPECT_NEAR(ground->x, 0.4f, 0.2f);
}

TEST_F(WalkTest, AZoneHearsOnceWhoComesIn) {
  struct Watcher : Component {
    void OnTriggerEnter(Component& other) override { names.push_back(other.Name()); }
    std::vector<std::string> names;
  };
  const Ref<SceneObject> zone = Scene::Create("Zone"), guest = Scene::Create("Guest");
  zone->Add<BoxCollider>();
  zone->Add<TriggerZone>();
  const Ref<Watcher> watcher = zone->Add<Watcher>();
  guest->Add<BoxCollider>();
  guest->GetNode().SetPosition({3, 0, 5});
  Run(0.1f);
  EXPECT_TRUE(watcher->names.empty());
  guest->GetNode().SetPosition({0.5f, 0.5f, 5});
  Run(0.2f);
  EXPECT_EQ(watcher->names, std::vector<std::string>{"Guest"});
  guest->GetNode().SetPosition({3, 0, 5});
  Run(0.1f);
  guest->GetNode().SetPosition({0, 0, 5});
  Run(0.1f);
  EXPECT_EQ(watcher->names.size(), 2u);
}

}  // namespace
}  // namespace tansy
