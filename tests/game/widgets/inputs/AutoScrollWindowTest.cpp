/*
 * Drags, taps and waits on a scrolling window of cells and checks which cell stops in the middle.
 * Make builds the window with its cells, DragBy plays a whole finger movement, and Middle reads
 * the result from the positions, independent of the index that the window reports. Changes of that
 * index are collected in `happened`. The last tests cover a picture scaled to its frame and a drag
 * passed on to an outer scroll view.
 */
#include "base/Numbers.h"
#include "engine/input/Input.h"
#include "engine/ui/InterfaceTest.h"
#include "engine/ui/controls/ScrollView.h"
#include "game/widgets/inputs/AutoRectScale.h"
#include "game/widgets/inputs/AutoScrollWindow.h"
#include "game/widgets/inputs/DoubleScrollView.h"
#include "game/widgets/inputs/ToggleView.h"

namespace tansy {
namespace {

using Lines = std::vector<std::string>;

class AutoScrollWindowTest : public InterfaceTest {
 protected:
  /// Makes a window that is 900 wide and high, with cells at a distance of 400.
  Ref<AutoScrollWindow> Make(int cells, AutoScrollWindow::Axis axis = AutoScrollWindow::Axis::Horizontal) {
    // The object stays inactive until the cells and settings are in place, so the window starts
    // with the complete setup.
    const Ref<SceneObject> object = AddBox("Window", canvas, Red, {0, 0}, {900, 900})->Object();
    object->SetActive(false);
    for (int i = 0; i < cells; ++i) AddBox("Cell " + std::to_string(i), object, Green);
    const Ref<AutoScrollWindow> made = object->Add<AutoScrollWindow>();
    made->CellSize = {380, 380};
    made->Spacing = {20, 20};
    made->MoveAxis = axis;
    made->OnIndexChange = {made.Get(), [this](int32_t index) { Note(std::to_string(index)); }};
    object->SetActive(true);
    return made;
  }
  /// Drags by `units`. Moves the finger a little first, so that the touch counts as a drag.
  void DragBy(Vec2 units) {
    // `units` must not be zero, since normalizing divides by its length. The first 100 pixels are
    // a run-up; the drag itself is measured from `begin`.
    const Vec2 from = PixelOf({0, 0}), begin = from + glm::normalize(units) * 100.0f;
    Input::Press(0, from);
    Frame();
    Input::Move(0, begin);
    Frame();
    Input::Move(0, begin + units * Screen::PixelsPerUnit());
    Frame();
    Input::Release(0, begin + units * Screen::PixelsPerUnit());
    // Leaves the window half a second to settle on a cell.
    Run(0.5f);
  }
  /// Returns the cell in the middle of the window.
  std::string Middle(const AutoScrollWindow& window) const {
    // The window's centre is the origin of its cells, so the middle cell is the one near zero.
    // "none" means that the window stopped between two cells.
    for (const Ref<Node>& cell : window.GetNode().Children())
      if (glm::length(cell->LocalPosition()) < 0.1f) return cell->Name();
    return "none";
  }

  Ref<SceneObject> canvas = AddCanvas("Canvas");
};

TEST_F(AutoScrollWindowTest, DragMovesByOneCellForEachFifthOfTheirDistance) {
  for (const auto axis : {AutoScrollWindow::Axis::Horizontal, AutoScrollWindow::Axis::Vertical}) {
    const Ref<AutoScrollWindow> window = Make(7, axis);
    Frame();
    // A fifth of the distance of 400 is 80 units. Thus 60 moves nothing, 100 moves one cell and
    // 160 two. The signs give the direction, and the last drag goes back from cell 0 around the
    // end to cell 6.
    for (const auto& [length, cell] :
         {std::pair(-60, 0), {-100, 1}, {-160, 3}, {100, 2}, {200, 0}, {100, 6}}) {
      const auto way = static_cast<float>(length);
      DragBy(axis == AutoScrollWindow::Axis::Horizontal ? Vec2(way, 0) : Vec2(0, way));
      EXPECT_EQ(Middle(*window), "Cell " + std::to_string(cell)) << length;
      EXPECT_EQ(window->CurrentIndex(), cell);
    }
    Run(3);
    EXPECT_EQ(window->CurrentIndex(), 6)
        << "The window must no longer scroll by itself after the player has dragged it.";
    // The next window is built at the same place on the same canvas and would otherwise share it
    // with this one.
    window->Object().DestroyNow();
  }
}

TEST_F(AutoScrollWindowTest, WindowAdvancesEquallyFastAtEveryFrameRate) {
  for (const int rate : {60, 15}) {
    const Ref<AutoScrollWindow> window = Make(4);
    // About 4.5 seconds at either rate: 270 frames at 60, and 67 at 15 because the division drops
    // the half.
    for (int i = 0; i < rate * 9 / 2; ++i) Engine::Step(1.0f / static_cast<float>(rate));
    // exchange empties the list as it reads it, so the next check sees just the new moves.
    EXPECT_EQ(std::exchange(happened, {}), (Lines{"1", "2", "3"}));
    EXPECT_EQ(Middle(*window), "Cell 3");
    // After the last cell the window goes on to cell 0.
    Run(1.2f);
    EXPECT_EQ(std::exchange(happened, {}), Lines{"0"});
    window->Object().DestroyNow();
  }
}

TEST_F(AutoScrollWindowTest, WindowWhoseCellsFitDoesntScroll) {
  // Two cells need 2 * 400 = 800 of the 900 units, so neither waiting nor a drag that would
  // otherwise cover three cells may move them.
  const Ref<AutoScrollWindow> window = Make(2);
  Run(1.5f);
  DragBy({-300, 0});
  EXPECT_EQ(Middle(*window), "Cell 0");
  EXPECT_EQ(happened, Lines{});
  // The third cell raises the need to 1200. It is placed at 2 * 400 = 800, and from now on the
  // window scrolls by itself.
  window->AddChild(AddBox("Late", canvas, Blue)->GetRect());
  EXPECT_EQ(window->GetChild(window->GetNode(), 2)->LocalPosition(), Vec3(800, 0, 0));
  Run(1.5f);
  EXPECT_EQ(Middle(*window), "Cell 1");
}

TEST_F(AutoScrollWindowTest, DotsShowTheCurrentPageAndTapsOnThemTurnPages) {
  const Ref<AutoScrollWindow> window = Make(4);
  const Ref<ToggleView> dots = canvas->Add<ToggleView>();
  dots->toggleGroup = canvas->Add<ToggleGroup>();
  // The dots lie at y = -700, well below the window, which ends at -450, so that taps on them
  // don't hit a cell.
  for (int i = 0; i < 5; ++i)
    dots->toggleList.push_back(
        AddBox("Dot", canvas, Blue, {200.0f * static_cast<float>(i) - 400, -700}, {100, 100})
            ->Object()
            .Add<Toggle>());
  dots->toggleList[0]->SetOn(true);
  // More pages than dots is reported in the log; with fewer pages, as below, the spare dot is
  // hidden.
  dots->RefreshToggles(window, 6);
  EXPECT_EQ(log, Lines{"Canvas has 5 dots for 6 pages"});
  dots->RefreshToggles(window, 4);
  EXPECT_FALSE(dots->toggleList[4]->Object().ActiveSelf());
  Run(0.5f);
  DragBy({-100, 0});
  EXPECT_EQ(dots->toggleGroup->FirstOn(), dots->toggleList[1]);
  Tap("3");
  Run(0.5f);
  EXPECT_EQ(Middle(*window), "Cell 3");
  EXPECT_EQ(dots->toggleGroup->FirstOn(), dots->toggleList[3]);
  // If the movement to page 1 is interrupted, the window stays on page 3, and the dot of page 3 is selected
  // again.
  dots->toggleList[1]->SetOn(true);
  window->ClearCurrentStep();
  Run(0.5f);
  EXPECT_EQ(Middle(*window), "Cell 3");
  EXPECT_EQ(dots->toggleGroup->FirstOn(), dots->toggleList[3]);
  // A short drag interrupts the movement between two cells. The window must still stop exactly at a cell.
  Tap("1");
  DragBy({10, 0});
  EXPECT_NE(Middle(*window), "none");
}

TEST_F(AutoScrollWindowTest, PictureIsScaledToCoverItsFrame) {
  // Covering needs the larger ratio: 300 / 200 = 1.5 and 300 / 100 = 3, so 3 is used for both
  // sides and the width sticks out.
  const Ref<Image> picture = AddBox("Picture", canvas, Red, {0, 0}, {200, 100});
  picture->Object().Add<AutoRectScale>()->adaptRectTrans =
      AddBox("Frame", canvas, Red, {0, 0}, {300, 300})->GetRect();
  Frame();
  EXPECT_EQ(picture->GetNode().LocalScale(), Vec3(3, 3, 3));
}

TEST_F(AutoScrollWindowTest, DragsInsideAlsoScrollTheOuterView) {
  const Ref<Image> around = AddBox("Around", canvas, Red, {0, 0}, {900, 900});
  const Ref<Rect> content = AddBox("Content", around->Object(), Green, {0, 0}, {900, 3000})->GetRect();
  const Ref<ScrollView> view = around->Object().Add<ScrollView>();
  view->SetContent(content);
  // This box covers the content completely and so lies under the finger. The outer view can scroll
  // just if the drag is passed on to it.
  AddBox("Inside", content->Object(), Blue, {0, 0}, {900, 3000})->Object().Add<DoubleScrollView>();
  Frame();
  const float before = view->Scrolled(tansy::Axis::Vertical);
  DragBy({0, 200});
  // The limit stays below the 200 units dragged, so the test doesn't depend on the exact distance.
  EXPECT_GT(view->Scrolled(tansy::Axis::Vertical), before + 150);
}

}  // namespace
}  // namespace tansy
