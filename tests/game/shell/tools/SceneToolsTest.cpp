/*
 * Checks helpers that search, clear and collect from scene trees, compute points on curves, and
 * store preferences by type. The tree tests build small trees of named nodes, and the names tell
 * which node was found or visited. Where the order of visits matters, each step is written down
 * with Note and the whole list is compared at the end. The preference test saves values, goes
 * through Restart and only then reads them.
 */
#include "engine/files/Prefs.h"
#include "engine/ui/Image.h"
#include "game/shell/tools/DoAnimTools.h"
#include "game/shell/tools/PreferenceRecordUtils.h"
#include "game/shell/tools/SceneObjectExtension.h"
#include "game/shell/tools/TransformExtension.h"
#include "support/EngineTest.h"

namespace tansy {
namespace {

class SceneToolsTest : public EngineTest {
 protected:
  Ref<Node> Make(const std::string& name, Ref<Node> parent = nullptr) {
    return Scene::Create(name, parent)->GetNode();
  }
};

TEST_F(SceneToolsTest, ChildrenAreFoundDepthFirst) {
  const Ref<Node> root = Make("root");
  // The inner B is created first, below A, and the outer B is a direct child of the root. A deep
  // search goes down into A before it looks at the next child, so it meets the inner one first.
  const Ref<Node> inner = Make("B", Make("A", root)), outer = Make("B", root);
  EXPECT_EQ(TransformExtension::GetChildByName(root, "B", true), inner);
  EXPECT_EQ(TransformExtension::GetChildByName(root, "B", false), outer);
  // Names are compared with their case, and a null root gives null.
  EXPECT_EQ(TransformExtension::GetChildByName(root, "b", true), nullptr);
  EXPECT_EQ(TransformExtension::GetChildByName(nullptr, "B", true), nullptr);
  EXPECT_EQ(TransformExtension::GetChildrenByName(root, "B", true), (std::vector<Ref<Node>>{inner, outer}));
}

TEST_F(SceneToolsTest, OnlyChildrenThatTheFilterAcceptsAreDestroyed) {
  const Ref<Node> root = Make("root");
  for (const char* name : {"a1", "b", "a2", "c"}) Make(name, root);
  // The filter is asked from the last child to the first, so removing a child doesn't shift those
  // still to be visited.
  TransformExtension::DestoryAllChildren(root, 0, [this](Ref<Node> child) {
    Note(child->Name());
    return child->Name().starts_with("a");
  });
  for (const Ref<Node>& child : root->Children()) Note("left " + child->Name());
  EXPECT_EQ(happened, (std::vector<std::string>{"c", "a2", "b", "a1", "left b", "left c"}));
}

TEST_F(SceneToolsTest, CollectingComponentsStopsWhereTheFilterSaysSo) {
  const Ref<Node> root = Make("root"), closed = Make("closed", root);
  for (const Ref<Node>& node : {root, closed, Make("inside", closed), Make("plain", root)})
    if (node->Name() != "plain") node->Object().Add<Image>();
  // Child 1 of the root is "plain", since "inside" was put below "closed". It has no image itself,
  // but the search must still reach the one below it.
  Make("below", root->Child(1))->Object().Add<Image>();
  std::vector<Ref<Image>> found;
  // The root's own image isn't collected. "closed" is collected although the filter refuses it,
  // but nothing below it is.
  SceneObjectExtension::GetComponentsInChildrenByRecursion<Image>(
      root->Object(), found, false, nullptr,
      [](Ref<Image> image) { return !image || image->Name() != "closed"; });
  for (const Ref<Image>& image : found) Note(image->Name());
  EXPECT_EQ(happened, (std::vector<std::string>{"closed", "below"}));
}

TEST_F(SceneToolsTest, ParabolaContinuesBeyondItsEnd) {
  EXPECT_TRUE(Near(DoAnimTools::Parabola(Vec2(0, 0), Vec2(10, 0), 2, 0.5f), Vec2(5, 2)));
  // Beyond the end, x stays at 10 while the height follows the curve down: 4 * 2 * 1.2 * (1 - 1.2)
  // = -1.92.
  EXPECT_TRUE(Near(DoAnimTools::Parabola(Vec2(0, 0), Vec2(10, 0), 2, 1.2f), Vec2(10, -1.92f)));
  EXPECT_TRUE(Near(DoAnimTools::Bezier({0, 0}, {4, 8}, {8, 0}, 0.5f), Vec2(4, 4)));
}

TEST_F(SceneToolsTest, PreferencesOfEachTypeAreSavedSeparately) {
  using Numbers = PreferenceRecordUtils<int>;
  using Words = PreferenceRecordUtils<std::string>;
  Numbers::Set("volume", 3);
  Numbers::Set("volume", 5);
  Numbers::Set("speed", 2);
  Words::Set("volume", "läut");
  Restart();
  EXPECT_EQ(Numbers::Get("volume"), 5);
  EXPECT_EQ(Numbers::Get("speed"), 2);
  EXPECT_EQ(Words::Get("volume"), "läut");
  Numbers::Clear(true);
  EXPECT_EQ(Numbers::Get("volume", 7), 7);
  EXPECT_EQ(Words::Get("volume"), "läut");
  // All numbers share one text under the name of their type. If it can't be read, Get returns the
  // given default and the next Set starts afresh.
  Prefs::SetText(FullTypeName<int>(), "[broken");
  EXPECT_EQ(Numbers::Get("volume", 7), 7);
  Numbers::Set("volume", 1);
  EXPECT_EQ(Numbers::Get("volume"), 1);
}

}  // namespace
}  // namespace tansy
