/*
 * Lays out a bar of buttons from a template and checks where its columns break.
 */
#include "engine/assets/Assets.h"
#include "engine/assets/ContentTest.h"
#include "engine/core/Node.h"

namespace tansy {
namespace {

class EdgeColumnsTest : public ContentTest {
 protected:
  // Two buttons need 100 + 50 + 100 = 250 of the height of 360, but three would need 400. The
  // inactive button must not take up a place.
  EdgeColumnsTest()
      : ContentTest({{"templates/Bar.json", R"({"Canvas": {}, "children": {"Buttons": {
          "size": [100, 360], "EdgeColumns": {"alignment": [1, 1], "spacing": [10, 50]},
          "children": {"1": {"size": 100}, "Off": {"size": 100, "active": false}, "2": {"size": 100}, "3": {"size": 100}}}}})"}}) {
  }
};

TEST_F(EdgeColumnsTest, ButtonsThatDontFitStartANewColumn) {
  Assets::Instantiate("Bar");
  Frame();
  const auto place = [this](const char* name) { return Vec2(Object(name)->GetNode().LocalPosition()); };
  // One step down is 100 + 50, and one column to the left is 100 + 10.
  EXPECT_EQ(place("Buttons/2"), place("Buttons/1") + Vec2(0, -150));
  EXPECT_EQ(place("Buttons/3"), place("Buttons/1") + Vec2(-110, 0));
}

}  // namespace
}  // namespace tansy
