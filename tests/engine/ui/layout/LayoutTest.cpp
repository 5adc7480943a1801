/*
 * Checks where layout components place the children of a box, how large they make them, and when
 * they act. The tests add a layout to `box`, change children or settings, and read the result
 * after `Frame()` or `RebuildNow()`, since the layout has to run first. `Places` turns that result
 * into text, so that one expectation covers the position and size of a whole row. Some tests also
 * make sure that a layout leaves its children alone while it is disabled or nothing relevant has
 * changed.
 */
#include <gmock/gmock.h>

#include "engine/core/Screen.h"
#include "engine/ui/InterfaceTest.h"
#include "engine/ui/Text.h"
#include "engine/ui/layout/LayoutGroup.h"

namespace tansy {

using ::testing::ElementsAre;

class LayoutTest : public InterfaceTest {
 protected:
  Ref<SceneObject> AddChild(Ref<SceneObject> parent, Vec2 size = {100, 50}) {
    const Ref<SceneObject> child = Scene::Create("child", parent->GetNode());
    child->GetRect()->SetSizeDelta(size);
    return child;
  }
  /// Returns each active child as "left,top widthxheight", measured from the parent's upper left corner.
  static std::vector<std::string> Places(const SceneObject& parent) {
    std::vector<std::string> places;
    const Area around = parent.GetRect()->LocalArea();
    for (const Node* child : parent.GetNode().ChildList()) {
      if (!child->Object().ActiveSelf()) continue;
      const Area area = child->Object().GetRect()->LocalArea();
      // The local position is that of the child's pivot, so the offset of its area is added and
      // the parent's corner subtracted. If the parent's area has its left at -200 and its top at
      // 150, a 100x50 child centered on (-150, 125) gives (-150 - 50 + 200, 125 + 25 - 150) = (0,
      // 0).
      const Vec2 at = Vec2(child->LocalPosition()) + Vec2(area.x, area.Top()) - Vec2(around.x, around.Top());
      places.push_back(std::to_string(std::lround(at.x)) + "," + std::to_string(std::lround(-at.y)) + " " +
                       std::to_string(std::lround(area.width)) + "x" +
                       std::to_string(std::lround(area.height)));
    }
    return places;
  }
  static void Resize(const SceneObject& object, Vec2 size) { object.GetRect()->SetSize(size); }

  // `box` is created inside `canvas`, and members are initialized in the order of their
  // declaration, so `canvas` must stay first.
  Ref<SceneObject> canvas = AddCanvas("Canvas");
  Ref<SceneObject> box = AddBox("box", canvas, Red, {0, 0}, {400, 300})->Object();
};

TEST_F(LayoutTest, GridFillsRowsFromTheUpperLeft) {
  const Ref<GridLayout> grid = box->Add<GridLayout>();
  grid->SetCellSize({100, 80});
  grid->SetSpacing({10, 20});
  // 5 at the sides, 0 at the bottom, 7 at the top. Of the remaining width of 390, three cells take
  // 320; a fourth would need 430. The second row starts at 7 + 80 + 20 = 107.
  grid->SetPadding({5, 0, 5, 7});
  std::vector<Ref<SceneObject>> cells;
  for (int i = 0; i < 5; ++i) cells.push_back(AddChild(box));
  Frame();
  EXPECT_THAT(Places(*box),
              ElementsAre("5,7 100x80", "115,7 100x80", "225,7 100x80", "5,107 100x80", "115,107 100x80"));

  cells[1]->SetActive(false);
  cells[3]->Destroy();
  // The inactive and the destroyed cell give up their places. Half of the free 390 - 320 = 70 plus
  // the padding is 40, and an alignment of 0 in y means the bottom: 300 - 80 = 220.
  grid->SetAlignment({0.5f, 0});
  Frame();
  EXPECT_THAT(Places(*box), ElementsAre("40,220 100x80", "150,220 100x80", "260,220 100x80"));

  grid->SetEnabled(false);
  // Puts the center of the cell at 50,40 from the corner, and so its own corner at 0,0. An enabled
  // grid would undo this.
  cells[0]->GetRect()->SetAnchoredPos({50, -40});
  cells[2]->SetActive(false);
  Frame();
  EXPECT_THAT(Places(*box), ElementsAre("0,0 100x80", "260,220 100x80"))
      << "A disabled layout has moved its children.";
}

TEST_F(LayoutTest, HorizontalLayoutSharesItsWidth) {
  const Ref<HorizontalLayout> line = box->Add<HorizontalLayout>();
  line->SetSpacing(10);
  const Ref<SceneObject> first = AddChild(box), second = AddChild(box, {60, 100});
  Frame();
  EXPECT_THAT(Places(*box), ElementsAre("0,0 100x50", "110,0 60x100"));
  line->SetAlignment({1, 0.5f});
  Frame();
  EXPECT_THAT(Places(*box), ElementsAre("230,125 100x50", "340,100 60x100"));

  const Ref<LayoutElement> wide = first->Add<LayoutElement>(), narrow = second->Add<LayoutElement>();
  line->SetSizesChildren(true, true);
  struct Case {
    Vec2 smallest, preferred, flexible;  // x for the first child, y for the second
    const char *first, *second;
  };
  // 390 are left beside the gap. In the second case, the 240 beyond the preferred sizes are split
  // 1:3 into 60 and 180. In the third, the smallest sizes need 300 and the preferred ones 590, so
  // each child grows by 90/290 of its range: 100 + 62 and 200 + 28. In the last, a line of 610 is
  // aligned to the right and starts at 400 - 610 = -210.
  const Case cases[] = {
      {{0, 0}, {100, 50}, {0, 0}, "240,0 100x300", "350,0 50x300"},
      {{0, 0}, {100, 50}, {1, 3}, "0,0 160x300", "170,0 230x300"},
      {{100, 200}, {300, 290}, {1, 1}, "0,0 162x300", "172,0 228x300"},
      {{300, 300}, {300, 300}, {0, 0}, "-210,0 300x300", "100,0 300x300"},
  };
  for (const Case& one : cases) {
    for (const auto& [element, i] : {std::pair(wide, 0), std::pair(narrow, 1)}) {
      element->SetSmallest(Axis::Horizontal, one.smallest[i]);
      element->SetPreferred(Axis::Horizontal, one.preferred[i]);
      element->SetFlexible(Axis::Horizontal, one.flexible[i]);
    }
    Frame();
    EXPECT_THAT(Places(*box), ElementsAre(one.first, one.second));
  }
  // An ignored child keeps its last place and size and takes up neither room nor a gap, so the
  // other one starts at 0.
  wide->SetIgnored(true);
  line->SetAlignment({0, 0.5f});
  Frame();
  EXPECT_THAT(Places(*box), ElementsAre("-210,0 300x300", "0,0 300x300"));
}

TEST_F(LayoutTest, FlowBreaksIntoLinesAndGrowsWithThem) {
  const Ref<FlowLayout> flow = box->Add<FlowLayout>();
  flow->SetSpacing({10, 20});
  flow->SetPadding({50, 5, 50, 5});
  flow->SetAlignment({0.5f, 1});
  box->Add<SizeFitter>()->SetFit(Fit::None, Fit::Preferred);
  Frame();
  EXPECT_EQ(box->GetRect()->Size(), Vec2(400, 0)) << "The height of an empty layout isn't 0.";

  AddChild(box, {100, 50});
  // A child without a size takes no gap: the first line is 100 + 10 + 150 = 260 wide. Centered in
  // the 300 between the paddings, it starts at 50 + 20 = 70.
  AddChild(box, {0, 0});
  const Ref<SceneObject> second = AddChild(box, {150, 100}), words = AddChild(box);
  words->Add<LayoutElement>()->SetFlexible(Axis::Horizontal, 1);
  words->Add<Text>()->SetText("A sentence that takes more than one line");
  AddChild(box, {100, 50});
  Frame();
  const float height = words->Get<Text>()->PreferredHeight();
  const std::string text = std::to_string(std::lround(height));
  const auto below = [height](int top) { return std::to_string(std::lround(height) + top); };
  EXPECT_GT(words->Get<Text>()->LineCount(), 1);
  EXPECT_THAT(Places(*box), ElementsAre("70,30 100x50", "170,55 0x0", "180,5 150x100", "50,125 300x" + text,
                                        "150," + below(145) + " 100x50"));
  EXPECT_FLOAT_EQ(box->GetRect()->Size().y, 5 + 100 + 20 + height + 20 + 50 + 5);

  // `PlaceByHand` disables the layout, so that code can place the children itself.
  Layout::PlaceByHand(*box, {300, 200});
  // A layout that still ran would move this child back when the next one is added. The box stays
  // 400 wide, as its fitter has `Fit::None` for the width.
  second->GetRect()->SetAnchoredPos({0, 0});
  AddChild(box, {0, 0});
  Frame();
  EXPECT_EQ(second->GetRect()->AnchoredPos(), Vec2(0, 0));
  EXPECT_EQ(box->GetRect()->Size(), Vec2(400, 200));
}

TEST_F(LayoutTest, RebuildNowSettlesNestedLayoutsEvenWhileHidden) {
  // A list of speech bubbles. Each is as high as its text and its margins.
  box->SetActive(false);
  const Ref<VerticalLayout> list = box->Add<VerticalLayout>();
  list->SetSpacing(10);
  const Ref<SizeFitter> fitter = box->Add<SizeFitter>();
  fitter->SetFit(Fit::None, Fit::Preferred);
  std::vector<Ref<Text>> texts;
  for (const char* words :
       {"Hi", "A longer line that has to be broken into several ones, because it does not fit"}) {
    // The height of 1 is only a start: the bubble's fitter replaces it with that of the text plus
    // 2 * 15. The width leaves 300 - 2 * 20 = 260 for the text.
    const Ref<SceneObject> bubble = AddChild(box, {300, 1});
    const Ref<VerticalLayout> margins = bubble->Add<VerticalLayout>();
    margins->SetPadding({20, 15, 20, 15});
    margins->SetSizesChildren(true, true);
    bubble->Add<SizeFitter>()->SetFit(Fit::None, Fit::Preferred);
    texts.push_back(AddChild(bubble)->Add<Text>());
    texts.back()->SetText(words);
  }
  // No frame has run yet, so this single call has to settle the bubbles as well as the list, whose
  // height depends on theirs.
  fitter->RebuildNow();
  const float first = texts[0]->PreferredHeight(), second = texts[1]->PreferredHeight();
  EXPECT_GT(second, first * 2);
  EXPECT_EQ(texts[1]->GetRect()->Size(), Vec2(260, second));
  EXPECT_FLOAT_EQ(box->GetRect()->Size().y, first + second + 60 + 10);
  EXPECT_FLOAT_EQ(box->GetNode().Child(1)->GetRect()->AnchoredPos().y,
                  -(first + 30 + 10 + (second + 30) / 2));

  box->SetActive(true);
  Frame();
  texts[1]->SetText("Short");
  Frame();
  EXPECT_FLOAT_EQ(box->GetRect()->Size().y, 2 * first + 60 + 10)
      << "The layout didn't adapt to a changed text.";
}

TEST_F(LayoutTest, ChildrenAreMovedOnlyAfterAChange) {
  box->Add<HorizontalLayout>();
  const Ref<SceneObject> first = AddChild(box), second = AddChild(box);
  Frame();
  // With its center 40 above the edge of the box, a child 50 high has its top at 40 + 25 = 65
  // above it.
  first->GetRect()->SetAnchoredPos({50, 40});
  Resize(*box, {500, 300});
  Frame();
  EXPECT_THAT(Places(*box), ElementsAre("0,-65 100x50", "100,0 100x50"))
      << "A change of size that moves no child has reset the position of a child.";
  // Both switches fall into one frame and end in the same state as before, so comparing states
  // between frames wouldn't reveal them.
  second->SetActive(false);
  second->SetActive(true);
  Frame();
  EXPECT_THAT(Places(*box), ElementsAre("0,0 100x50", "100,0 100x50"))
      << "The layout must place its children again after a child was deactivated and activated.";
  const uint32_t round = Node::NextLayoutRound();
  Frame();
  Frame();
  EXPECT_LT(Node::LastLayoutChange(), round) << "The layout still changes although nothing has moved.";
}

TEST_F(LayoutTest, CustomLayoutsAreSizedWidthFirst) {
  struct Square : Layout {
    std::vector<std::string>* calls = nullptr;
    void SetLayoutHorizontal() override { calls->push_back("width"); }
    void SetLayoutVertical() override {
      calls->push_back("height");
      // Relies on the width being final. The first pass changes the height from 50 to 100, which
      // causes a second pass; that one changes nothing and ends the calculation.
      Resize(*GetRect(), Axis::Vertical, GetRect()->Size().x);
      if (fails) throw UsageError("no room");
    }
    bool fails = false;
  };
  const Ref<Square> square = AddChild(box)->Add<Square>();
  square->calls = &happened;
  Frame();
  EXPECT_EQ(square->GetRect()->Size(), Vec2(100, 100));
  EXPECT_THAT(happened, ElementsAre("width", "height", "width", "height"))
      << "The layout must be calculated until no size changes any more.";
  square->fails = true;
  // The exception must not leave `RebuildNow`, but be reported as an error.
  ExpectError("no room");
  square->RebuildNow();
}

TEST_F(LayoutTest, InvalidSizesDontBreakTheLayout) {
  const Ref<GridLayout> grid = box->Add<GridLayout>();
  box->Add<SizeFitter>()->SetFit(Fit::Preferred, Fit::Preferred);
  Frame();
  EXPECT_EQ(box->GetRect()->Size(), Vec2(0, 0)) << "An empty grid has a size.";
  AddChild(box);
  for (const Vec2 size : {Vec2(0, 0), Vec2(NAN, 10), Vec2(-50, 10), Vec2(INFINITY, 10)}) {
    grid->SetCellSize(size);
    // A cell and its gap now add up to 0, or to NaN where the width is NAN or INFINITY, so the
    // number of columns can't come from a plain division by that sum.
    grid->SetSpacing(-size);
    Frame();
    Resize(*box, size);
    Frame();
    EXPECT_EQ(box->GetRect()->Size().y, std::clamp(size.y, 0.0f, 10.0f));
  }
  grid->SetEnabled(false);
  const Ref<HorizontalLayout> line = box->Add<HorizontalLayout>();
  line->SetSizesChildren(true, true);
  line->SetSpacing(NAN);
  AddChild(box, {NAN, NAN});
  Frame();
}

}  // namespace tansy
