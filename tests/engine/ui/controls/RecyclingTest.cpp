/*
 * Checks that a list and a carousel show many rows with few cells. A source reports the number and
 * sizes of the rows and fills cells taken from the view, and the tests compare which cells are
 * shown, and where, after reloads, jumps and drags. Sources and cells can be told to throw or to
 * ask for a reload in the middle of the view's work, which must leave the view in a consistent
 * state. Rows are 100 and 50 units high in turn, so an even row i starts at 75 * i.
 */
#include <functional>
#include <gmock/gmock.h>

#include "engine/input/Input.h"
#include "engine/ui/InterfaceTest.h"
#include "engine/ui/controls/Carousel.h"
#include "engine/ui/controls/RecyclingList.h"

namespace tansy {

using ::testing::Contains;
using ::testing::ElementsAre;
using ::testing::IsEmpty;

namespace {

// A cell that remembers which row it was filled with and the last position it was told. The -1
// values mark a cell that has been given neither.
struct Cell : RecyclingCell {
  int value = -1;
  float position = -1;
  bool isBroken = false;
  std::function<void()> whilePlaced;
  void UpdatePosition(float share) override {
    // Throwing before the assignment leaves the old position in place, which a test later relies
    // on.
    if (isBroken) throw UsageError("no position");
    // The hook is cleared before it is called, so it runs once even if it causes the cell to be
    // placed again.
    if (whilePlaced) std::exchange(whilePlaced, nullptr)();
    position = share;
  }
};

struct Numbers : Component, RecyclingSource {
  int count = 10'000;
  int preload = 0;
  Ref<Cell> model;
  int filled = 0;
  int broken = -1;
  std::function<void(RecyclingView&)> whileFilling;
  int GetNumberOfCells(RecyclingView&) override { return count; }
  float GetCellViewSize(RecyclingView&, int index) override { return index % 2 ? 50.0f : 100.0f; }
  int GetPreloadEnd(RecyclingView&) override { return preload; }
  Ref<RecyclingCell> GetCellView(RecyclingView& view, int index, int) override {
    // Throws before a cell is taken, so a broken row doesn't use one up.
    if (index == broken) throw UsageError("cell " + std::to_string(index));
    ++filled;
    // Runs while the view is waiting for its cell, so a hook that calls Reload() re-enters the
    // view at this point.
    if (whileFilling) whileFilling(view);
    const Ref<RecyclingCell> cell = view.TakeCell(*model);
    static_cast<Cell&>(*cell).value = index;
    return cell;
  }
};

}  // namespace

class RecyclingTest : public InterfaceTest {
 protected:
  RecyclingTest() {
    const Ref<SceneObject> canvas = AddCanvas("Canvas");
    box = AddBox("view", canvas, Blue, {0, 0}, {400, 400})->Object();
    numbers = canvas->Add<Numbers>();
    numbers->model = AddBox("model", canvas, Red)->Object().Add<Cell>();
  }
  void MakeList() {
    const Ref<ScrollView> view = box->Add<ScrollView>();
    const Ref<SceneObject> content = Scene::Create("content", box->GetNode());
    // The content hangs from the upper edge of the view and is as wide as the view, so it grows
    // downwards as rows are added.
    content->GetRect()->SetAnchors({0, 1}, {1, 1});
    content->GetRect()->SetPivot({0.5f, 1});
    view->SetContent(content->GetRect());
    list = box->Add<RecyclingList>();
    list->SetSource(numbers);
    list->ScrollingStopped.Add(this, [this] { Note("scrolled"); });
    list->AnimationStopped.Add(this, [this] { Note("jumped"); });
    holder = content->GetNode();
  }
  /// Returns the shown cells from the top, as "value@distance from the view's top".
  std::vector<std::string> Shown() const {
    std::vector<std::pair<long, int>> shown;
    for (const Ref<Cell>& cell : holder->Object().AllInChildren<Cell>()) {
      const Vec3 top = cell->GetRect()->WorldCorners()[1];
      // The view is 400 high and its origin is in its middle, so its upper edge is at 200. A cell
      // whose top is at y = 50 is 150 below it.
      shown.emplace_back(std::lround(200 - box->GetNode().ToLocal(top).y), cell->value);
    }
    // Sorting by distance first makes the result independent of the order of the child nodes,
    // which changes as cells are reused.
    std::sort(shown.begin(), shown.end());
    std::vector<std::string> texts;
    for (const auto& [distance, value] : shown)
      texts.push_back(std::to_string(value) + "@" + std::to_string(distance));
    return texts;
  }

  Ref<SceneObject> box;
  Ref<Numbers> numbers;
  Ref<RecyclingList> list;
  Ref<Node> holder;
};

TEST_F(RecyclingTest, FewCellsAreReusedForThousandsOfRows) {
  MakeList();
  list->Reload();
  EXPECT_THAT(Shown(), ElementsAre("0@0", "1@100", "2@150", "3@250", "4@300", "5@400"));
  EXPECT_FALSE(numbers->model->Object().ActiveSelf());

  for (int i = 0; i < 30; ++i) {
    // Each step is 100 rows, far more than the view shows, so all the cells have to be replaced.
    // The last step is 29 * 7500 = 217500, and 217500 / 75 is row 2900.
    box->Get<ScrollView>()->SetScrolled(Axis::Vertical, 7500.0f * static_cast<float>(i));
    Frame();
  }
  EXPECT_EQ(holder->ChildCount(), 6u)
      << "The list has created new cells instead of reusing those that left the view.";
  EXPECT_EQ(list->FirstVisible(), 2900);

  list->JumpTo(5000);
  EXPECT_EQ(Shown().front(), "5000@0");
  // Row 5001 is 50 high, so it is centered when its top is at (400 - 50) / 2 = 175.
  list->JumpTo(5001, {{}, 0.5f, 0.5f});
  EXPECT_THAT(Shown(), Contains("5001@175")) << "The middle of the row isn't in the middle of the view.";
  list->JumpTo(9999);
  EXPECT_EQ(Shown().back(), "9999@350") << "The list scrolled beyond its last row.";

  // The preload end is kept within the rows that exist: the four rows take 300 units and leave the
  // rest of the view empty.
  numbers->preload = 3;
  numbers->count = 4;
  list->Reload();
  EXPECT_THAT(Shown(), ElementsAre("0@0", "1@100", "2@150", "3@250"));
  numbers->count = 0;
  list->Reload();
  Frame();
  EXPECT_THAT(Shown(), IsEmpty());
  EXPECT_EQ(list->FirstVisible(), -1);
  // A jump in an empty list must do nothing, without an error.
  list->JumpTo(0);

  numbers->count = 3;
  numbers->broken = 1;
  ExpectError("cell 1");
  list->Reload();
  Frame();
  // Row 1 still takes up its 50 units although it has no cell, so row 2 stays at 150.
  EXPECT_THAT(Shown(), ElementsAre("0@0", "2@150"))
      << "A cell that can't be filled has affected other cells, too.";
  // The list still refers to the source that is gone. A reload must then act as if there were no
  // rows.
  numbers->DestroyComponent();
  Frame();
  list->Reload();
  EXPECT_THAT(Shown(), IsEmpty());
}

TEST_F(RecyclingTest, JumpPausesWhileAFingerIsDown) {
  MakeList();
  list->JumpTo(5000, {{.seconds = 0.5f}});
  Run(0.2f);
  Input::Press(0, PixelOf({0, 0}));
  Frame();
  const std::vector<std::string> shown = Shown();
  // Without the finger, the jump would have ended in this time, as 0.2 + 0.5 seconds is more than
  // its 0.5.
  Run(0.5f);
  EXPECT_EQ(Shown(), shown) << "The list moved on under the finger, so a tap would hit another cell.";
  Input::Release(0, PixelOf({0, 0}));
  Run(0.5f);
  EXPECT_EQ(Shown().front(), "5000@0");
}

TEST_F(RecyclingTest, LoopScrollsEndlesslyInBothDirections) {
  numbers->count = 4;  // 300 units
  MakeList();
  list->SetLoops(true);
  list->Reload();
  Frame();
  // The rows are 300 high and the view is 400, so rows 0 and 1 are shown twice at the same time.
  EXPECT_THAT(Shown(), ElementsAre("0@0", "1@100", "2@150", "3@250", "0@300", "1@400"));
  // Row 3 starts 250 below the top, but its copy from the previous round is only 50 above it.
  list->JumpTo(3, {{.seconds = 0.2f}});
  Run(0.1f);
  EXPECT_EQ(list->FirstVisible(), 3) << "The list didn't take the shortest way, which is upwards.";
  EXPECT_TRUE(list->IsJumping());
  Run(0.2f);
  EXPECT_THAT(Shown(), ElementsAre("3@0", "0@50", "1@150", "2@200", "3@300", "0@350"));
  EXPECT_THAT(happened, ElementsAre("jumped"));

  // The finger travels 20 * 380 = 7600 units, about 25 times the height of all rows.
  for (int i = 0; i < 20; ++i) Drag(PixelOf({0, -190}), PixelOf({0, 190}));
  Run(5);
  // Four rows cover at most 300 units, so at least five are needed for 400. In the same way, 1600
  // units need 21 rows: 11 * 100 + 10 * 50.
  EXPECT_GE(Shown().size(), 5u);
  EXPECT_EQ(happened.back(), "scrolled");

  box->GetRect()->SetSizeDelta({400, 1600});
  Frame();
  EXPECT_GE(Shown().size(), 21u) << "A larger view isn't filled with cells.";
}

TEST_F(RecyclingTest, ReloadWhileFillingACellRunsRightAfter) {
  MakeList();
  numbers->whileFilling = [this](RecyclingView& view) {
    // The reload must wait until the cell is filled, then replace the jump's result. The hook
    // stays set, so it also runs for cells filled by that reload.
    numbers->count = 2;
    view.Reload();
  };
  list->JumpTo(5000);
  EXPECT_THAT(Shown(), ElementsAre("0@0", "1@100"));

  numbers->whileFilling = nullptr;
  numbers->count = 5;
  const Ref<Carousel> carousel = box->Add<Carousel>();
  carousel->SetLoops(true);
  carousel->SetSource(numbers);
  numbers->whileFilling = [this](RecyclingView& view) {
    numbers->count = 0;
    view.Reload();
  };
  // The scroll needs new cells on its way, and filling the first one empties the source. The
  // carousel must then give up its target and report that nothing is selected.
  carousel->ScrollTo(3, {.seconds = 0.2f});
  Run(0.3f);
  EXPECT_EQ(carousel->FirstLive(), -1);
  EXPECT_EQ(carousel->SelectedIndex(), -1);
}

TEST_F(RecyclingTest, CarouselCellsAreToldTheirPosition) {
  numbers->count = 5;
  const Ref<Carousel> carousel = box->Add<Carousel>();
  carousel->Selected.Add(this, [this](int index) { Note(std::to_string(index)); });
  carousel->SetSource(numbers);
  const auto shown = [&] {
    std::vector<std::string> texts;
    for (const Ref<Cell>& cell : box->AllInChildren<Cell>())
      texts.push_back(std::to_string(cell->value) + "@" + std::to_string(std::lround(cell->position * 100)));
    // These are sorted as texts, so the order follows the cell's number and not its place.
    std::sort(texts.begin(), texts.end());
    return texts;
  };
  // A position of 0.5 is the middle of the view, and the neighbors are at 0 and 1. Cell 0 has no
  // left neighbor until the carousel loops.
  EXPECT_THAT(shown(), ElementsAre("0@50", "1@100"));
  carousel->ScrollTo(3, {.seconds = 0.35f});
  Run(0.5f);
  EXPECT_THAT(shown(), ElementsAre("2@0", "3@50", "4@100"));
  Drag(PixelOf({100, 0}), PixelOf({40, 0}));
  Run(0.5f);
  EXPECT_THAT(shown(), ElementsAre("3@0", "4@50"));
  Drag(PixelOf({100, 0}), PixelOf({0, 0}));
  Run(0.5f);
  EXPECT_THAT(shown(), ElementsAre("3@0", "4@50")) << "The list scrolled beyond its last cell.";
  carousel->SetLoops(true);
  Drag(PixelOf({100, 0}), PixelOf({40, 0}));
  Run(0.5f);
  EXPECT_THAT(shown(), ElementsAre("0@50", "1@100", "4@0"));
  // Cells passed on the way to 3 aren't reported, nor is 4 a second time after the drag beyond the
  // end.
  EXPECT_THAT(happened, ElementsAre("0", "3", "4", "0"));

  for (const Ref<Cell>& cell : box->AllInChildren<Cell>()) cell->isBroken = cell->value == 1;
  ExpectError("no position");
  carousel->ScrollTo(1);
  // Cell 1 is in the middle now but still holds the 100 from before, because it threw before
  // storing the new position.
  EXPECT_THAT(shown(), ElementsAre("0@0", "1@100", "2@100"))
      << "A cell with an error has stopped the others from getting their positions.";

  for (const Ref<Cell>& cell : box->AllInChildren<Cell>()) {
    cell->isBroken = false;
    cell->whilePlaced = [&] {
      numbers->count = 2;
      carousel->Reload();
    };
  }
  carousel->ScrollTo(1);
  Frame();
  // With two cells in a loop, cell 1 is both the left and the right neighbor of cell 0.
  EXPECT_THAT(shown(), ElementsAre("0@50", "1@0", "1@100"))
      << "A reload that was requested while a cell was placed has given a wrong result.";
}

}  // namespace tansy
