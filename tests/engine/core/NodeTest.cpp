/*
 * Checks the geometry of nodes and rects and how objects are found in the tree. Most tests place a
 * child in a parent, change one of them and read the result back in world or local coordinates, so
 * the values of each test build on its earlier steps.
 */
#include <glm/geometric.hpp>

#include "support/EngineTest.h"

namespace tansy {
namespace {

class NodeTest : public EngineTest {};

void ExpectNear(Vec3 actual, Vec3 expected) {
  EXPECT_LT(glm::length(actual - expected), 1e-3f)
      << "(" << actual.x << ", " << actual.y << ", " << actual.z << ") instead of (" << expected.x << ", "
      << expected.y << ", " << expected.z << ")";
}

TEST_F(NodeTest, PositionsFollowTheParent) {
  const Ref<SceneObject> parent = Scene::Create("parent");
  const Ref<SceneObject> child = Scene::Create("child", parent->GetNode());
  parent->GetNode().SetPosition({10, 0, 0});
  parent->GetNode().SetLocalEuler({0, 0, 90});
  parent->GetNode().SetLocalScale(2);
  child->GetNode().SetLocalPosition({1, 0, 0});
  // The parent doubles (1, 0, 0) to (2, 0, 0), turns it by 90° to (0, 2, 0) and moves it by 10
  // along x.
  ExpectNear(child->GetNode().Position(), {10, 2, 0});
  ExpectNear(child->GetNode().ToLocal({10, 4, 0}), {1, 0, 0});
  ExpectNear(child->GetNode().Euler(), {0, 0, 90});

  child->GetNode().SetParent(nullptr, Keep::World);
  ExpectNear(child->GetNode().Position(), {10, 2, 0});
  ExpectNear(child->GetNode().LocalScale(), {2, 2, 2});
  // `Keep::Local` keeps the numbers, so the former world position (10, 2, 0) is now read relative
  // to the parent and the child moves.
  child->GetNode().SetParent(parent->GetNode(), Keep::Local);
  ExpectNear(child->GetNode().LocalPosition(), {10, 2, 0});
  // A node can't be placed below its own child, which would close a circle.
  EXPECT_THROW(parent->GetNode().SetParent(child->GetNode()), std::exception);
}

// Angles such as 270 or 350 must come back as they were set, not as -90 or -10.
TEST_F(NodeTest, AnglesAreReadFrom0To360) {
  const Ref<SceneObject> object = Scene::Create("object");
  for (const Vec3 degrees : {Vec3(0, 0, 270), Vec3(30, 60, 90), Vec3(350, 10, 20), Vec3(0, 180, 0)}) {
    object->GetNode().SetLocalEuler(degrees);
    ExpectNear(object->GetNode().LocalEuler(), degrees);
  }
  object->GetNode().LookAlong({1, 0, 0});
  ExpectNear(object->GetNode().Forward(), {1, 0, 0});
  object->GetNode().SetUp({0, 0, 1});
  ExpectNear(object->GetNode().Up(), {0, 0, 1});
}

TEST_F(NodeTest, RectsFollowTheirAnchors) {
  const Ref<SceneObject> parent = Scene::Create("parent");
  parent->MakeRect().SetSize({1000, 500});
  const Ref<SceneObject> child = Scene::Create("child", parent->GetNode());
  ASSERT_TRUE(child->GetRect());
  Rect& rect = *child->GetRect();

  rect.SetAnchors({1, 1}, {1, 1});
  rect.SetPivot({1, 1});
  rect.SetSize({100, 50});
  rect.SetAnchoredPos({-10, -20});
  // The parent's top right corner is at (500, 250), and the offset leads to (490, 230). The pivot
  // is the rect's own top right corner, so its bottom left one is 100 and 50 less.
  ExpectNear(rect.Position(), {490, 230, 0});
  ExpectNear(rect.WorldCorners()[0], {390, 180, 0});
  rect.SetLocalPosition({0, 0, 0});
  EXPECT_EQ(rect.AnchoredPos(), Vec2(-500, -250));

  // The margins are left, bottom, right and top: 1000 - 10 - 30 = 960 and 500 - 20 - 40 = 440.
  // They stay the same when the parent grows, so the rect grows with it.
  rect.Stretch(10, 20, 30, 40);
  EXPECT_EQ(rect.Size(), Vec2(960, 440));
  EXPECT_EQ(rect.OffsetMin(), Vec2(10, 20));
  EXPECT_EQ(rect.OffsetMax(), Vec2(-30, -40));
  parent->GetRect()->SetSize(Axis::Horizontal, 2000);
  EXPECT_EQ(rect.Size(), Vec2(1960, 440));
  // Moving the left edge by 100 leaves the right one in place, so the width shrinks by 100.
  rect.SetOffsetMin({110, 20});
  EXPECT_EQ(rect.Size(), Vec2(1860, 440));
  EXPECT_EQ(rect.OffsetMax(), Vec2(-30, -40));
}

TEST_F(NodeTest, FindSkipsInactiveObjectsUnlikeFindChild) {
  const Ref<SceneObject> root = Scene::Create("root");
  const Ref<SceneObject> a = Scene::Create("a", root->GetNode());
  const Ref<SceneObject> b = Scene::Create("b", a->GetNode());
  b->SetActive(false);
  EXPECT_TRUE(Scene::Find("/root/a"));
  EXPECT_FALSE(Scene::Find("root/a/b"));
  EXPECT_EQ(root->GetNode().FindChild("a/b")->Object().Path(), "root/a/b");
  const Ref<SceneObject> c = Scene::Create("c", root->GetNode());
  c->GetNode().SetFirst();
  EXPECT_EQ(a->GetNode().Index(), 1u);
  // An index beyond the end is limited to the last place, which is 1 with two children.
  a->GetNode().SetIndex(99);
  EXPECT_EQ(a->GetNode().Index(), 1u);
}

}  // namespace
}  // namespace tansy
