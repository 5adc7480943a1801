/*
 * Builds a small bar of button rows from templates and checks how it moves when entries are shown
 * and hidden. Showing an entry brings in its row, and the container gives the rows their places
 * from top to bottom. The status of the map decides whether the bar is visible, so the tests
 * change it through the controller they create. Movements take time: checks after a short Run look
 * at a row on its way, those after a longer one at its final place.
 */
#include "base/Numbers.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ContentTest.h"
#include "engine/input/Input.h"
#include "engine/ui/Image.h"
#include "game/map/buttons/MapButtonEntry.h"
#include "game/map/buttons/MapButtonEntryContainer.h"
#include "game/map/buttons/MapButtonGroupArrow.h"

namespace tansy {
namespace {

using Lines = std::vector<std::string>;
using RowState = MapButtonEntryGroup::State;

/// Uses a bar with five rows of three buttons. The third button is only created when it is shown. Hidden rows
/// are at x = -200, visible ones at x = 0.
class MapButtonEntryContainerTest : public ContentTest {
 protected:
  MapButtonEntryContainerTest()
      : ContentTest({{"templates/SideButton.json", R"({"size": 100, "Image": {}, "Button": {}})"},
                     {"templates/Row.json", R"({
                        "at": "top left", "size": 100, "MapButtonEntryGroup": {}, "children": {
                          "Content": {"at": "left", "size": 100, "MapButtonEntryGroupContent": {}, "children": {
                            "Entries": {"at": "left", "size": 0, "children": {
                              "First": {"MapButtonEntry": {}, "children": {"Button": {"template": "SideButton"}}},
                              "Second": {"MapButtonEntry": {}, "children": {"Button": {"template": "SideButton"}}},
                              "Third": {"MapButtonEntry": {"buttonPrafebName": "SideButton"}}}}}},
                          "Arrow": {"at": "bottom", "pos": [0, -800], "size": 50, "Image": {}, "Button": {}, "MapButtonGroupArrow": {}}}})"},
                     {"templates/Bar.json", R"({"Canvas": {}, "children": {
                        "Bar": {"MapButtonEntryContainer": {"posXOutScreen": 0, "poxXInScreen": -200}, "children": {
                          "A": {"template": "Row"}, "B": {"template": "Row"}, "C": {"template": "Row"},
                          "D": {"template": "Row"}, "Debug1": {"template": "Row"}}}}})"}}) {
    // The bar disappears in other statuses, so the map has to be in its normal one before the bar
    // is created.
    map->SetStatus(BraeEnvStatus::Normal);
    Assets::Instantiate("Bar");
    bar = Object("Bar/Bar")->Get<MapButtonEntryContainer>();
  }

  Ref<MapButtonEntry> Entry(const std::string& path) { return Object(path)->Get<MapButtonEntry>(); }
  Ref<MapButtonEntryGroup> Row(const std::string& name) {
    return Object("Bar/" + name)->Get<MapButtonEntryGroup>();
  }
  // One visible entry is enough to bring in the whole row.
  void ShowRows(const Lines& names) {
    for (const std::string& name : names) Entry(name + "/Content/Entries/First")->Show();
  }
  Vec2 PlaceOf(const std::string& path) { return Object(path)->GetRect()->AnchoredPos(); }
  /// Returns the positions of the rows, such as "0,-100".
  Lines Places(const Lines& names) {
    Lines places;
    for (const std::string& name : names) {
      const Vec2 place = PlaceOf("Bar/" + name);
      // Rounding removes the small remainders of an animation, so the places can be compared as
      // text.
      places.push_back(NumberText(std::round(place.x)) + "," + NumberText(std::round(place.y)));
    }
    return places;
  }

  // Members are initialized before the constructor's body runs, so the controller is already there
  // when the body sets its status and creates the bar.
  Ref<BraeEnvController> map = Scene::Create("Map")->Add<BraeEnvController>();
  Ref<MapButtonEntryContainer> bar;
};

TEST_F(MapButtonEntryContainerTest, RowsSlideInOneByOneAndCloseGaps) {
  ShowRows({"A", "B", "C"});
  // The heights are assigned at once, 100 apart like the size of a row, while the rows are still
  // waiting outside at x = -200.
  EXPECT_EQ(Places({"A", "B", "C"}), (Lines{"-200,0", "-200,-100", "-200,-200"}));
  Run(0.1f);
  EXPECT_GT(PlaceOf("Bar/B").x, -200);
  EXPECT_GT(PlaceOf("Bar/A").x, PlaceOf("Bar/B").x);
  // The rows start one after the other: after 0.1 seconds A is ahead of B, and C hasn't moved yet.
  EXPECT_EQ(PlaceOf("Bar/C").x, -200);
  Run(0.7f);
  EXPECT_EQ(Places({"A", "B", "C"}), (Lines{"0,0", "0,-100", "0,-200"}));

  Entry("B/Content/Entries/First")->Hide();
  Run(0.35f);
  // The gap doesn't close immediately. C is still in its old place after 0.35 seconds and has
  // moved up by one row after 0.75.
  EXPECT_EQ(PlaceOf("Bar/C").y, -200);
  Run(0.4f);
  EXPECT_EQ(Places({"A", "B", "C"}), (Lines{"0,0", "-200,-100", "0,-100"}));
  // When all movements are over, the components have to be switched off, so a resting bar needs no
  // updates.
  EXPECT_FALSE(bar->Enabled() || Row("A")->Enabled() || Row("B")->Enabled());
}

TEST_F(MapButtonEntryContainerTest, BarHidesWhileTheMapIsBusyAndItsRowsKeepTheirPlaces) {
  ShowRows({"A", "B"});
  Run(1);
  // Row B is hidden for good. It must stay hidden if the bar disappears for a moment and comes back.
  Entry("B/Content/Entries/First")->Hide();
  map->SetStatus(BraeEnvStatus::Cutscene);
  // The pause is too short for the bar to leave completely, so its return meets a row that is
  // still on its way out.
  Run(0.1f);
  map->SetStatus(BraeEnvStatus::Normal);
  Run(1);
  EXPECT_EQ(Places({"A", "B"}), (Lines{"0,0", "-200,-100"}));

  map->SetStatus(BraeEnvStatus::Cutscene);
  ShowRows({"C"});
  Run(1);
  // C was shown while the bar was away. It waits outside and hasn't got a height of its own yet.
  EXPECT_EQ(Places({"A", "C"}), (Lines{"-200,0", "-200,0"}));
  // A forced entry appears even during a cutscene. Its row takes the third place, because A and C
  // keep theirs above it although they are out of sight.
  Entry("D/Content/Entries/First")->ForceShow();
  Run(1);
  EXPECT_EQ(Places({"A", "C", "D"}), (Lines{"-200,0", "-200,-100", "0,-200"}));
  map->SetStatus(BraeEnvStatus::Normal);
  Run(1);
  EXPECT_EQ(Places({"A", "C", "D"}), (Lines{"0,0", "0,-100", "0,-200"}));
}

TEST_F(MapButtonEntryContainerTest, RowShownAgainWhileItLeavesSlidesBackFromItsPlace) {
  ShowRows({"A"});
  Run(1);
  // The first pass brings the row back in the normal way, the second by forcing another entry of
  // the same row.
  for (const bool force : {false, true}) {
    Entry("A/Content/Entries/First")->Hide();
    Run(0.2f);
    const float turningPoint = PlaceOf("Bar/A").x;
    EXPECT_LT(turningPoint, 0);
    force ? Entry("A/Content/Entries/Second")->ForceShow() : ShowRows({"A"});
    Run(0.1f);
    // The row has to turn around where it is. If it jumped back outside first, it would now be to
    // the left of the turning point.
    EXPECT_GT(PlaceOf("Bar/A").x, turningPoint);
    EXPECT_EQ(Row("A")->state(), RowState::SlideIn);
    Run(1);
    // A row that comes back before it has left must not be counted twice.
    EXPECT_EQ(bar->GetActiveCount(), 1);
  }
}

TEST_F(MapButtonEntryContainerTest, ArrowUnfoldsARowAndTheNextTapFoldsIt) {
  const Ref<MapButtonGroupArrow> arrow = Object("A/Arrow")->Get<MapButtonGroupArrow>();
  ShowRows({"A"});
  // A single button leaves nothing to unfold, so the arrow only appears with the second one.
  EXPECT_FALSE(arrow->isVisible());
  Entry("A/Content/Entries/Third")->Show();
  Run(1);
  EXPECT_TRUE(arrow->isVisible());
  const auto look = [&] {
    Run(1);
    // Unfolded, two visible buttons of 130 each make the row 260 wide, and Third stands at 130,
    // before the hidden Second. Folded, the others wait at 300 and 600, beyond the width of 130.
    Note(NumberText(Object("A/Content")->GetRect()->Size().x) + " wide, the others at " +
         NumberText(PlaceOf("A/Content/Entries/Third").x) + " and " +
         NumberText(PlaceOf("A/Content/Entries/Second").x) + (arrow->toLeft() ? " <" : " >"));
  };
  look();
  Tap("A/Arrow");
  look();
  Tap("A/Arrow");
  look();
  Tap("A/Arrow");
  Run(1);
  // This tap goes to a button instead of the arrow, and it has to fold the row as well. The fourth
  // text is therefore the same as the first.
  Tap("A/Content/Entries/Third/Content");
  look();
  EXPECT_EQ(happened,
            (Lines{"130 wide, the others at 300 and 600 >", "260 wide, the others at 130 and 260 <",
                   "130 wide, the others at 300 and 600 >", "130 wide, the others at 300 and 600 >"}));
}

// Five rows at a scale of 0.8 need as much height as four at full size. With four rows, or on a
// tall screen, the bar keeps a scale of 1.
TEST_F(MapButtonEntryContainerTest, WideScreensShrinkTheBarForMoreThanFourRows) {
  const auto scale = [&] { return std::round(bar->GetNode().LocalScale().x * 100) / 100; };
  bar->FitTo(1600, 900);
  ShowRows({"A", "B", "C", "D", "Debug1"});
  Run(0.1f);
  // The bar shrinks gradually, so after 0.1 seconds it is still larger than its final size.
  EXPECT_GT(scale(), 0.8f);
  Run(0.2f);
  EXPECT_FLOAT_EQ(scale(), 0.8f);
  Run(1);
  Entry("A/Content/Entries/First")->Hide();
  Run(1);
  EXPECT_FLOAT_EQ(scale(), 1);
  bar->FitTo(900, 1600);
  ShowRows({"A"});
  Run(1);
  EXPECT_FLOAT_EQ(scale(), 1);
}

TEST_F(MapButtonEntryContainerTest, DeveloperKeysMoveOnlyDebugRows) {
  ShowRows({"A", "Debug1"});
  Run(1);
  // The forbidden pass comes first, because the allowed one sends the debug row away.
  for (const bool allowed : {false, true}) {
    Input::AllowDeveloperKeys(allowed);
    Input::ReportKey("H", true);
    Run(0.1f);
    // The key is released in each pass, so the next pass reports a new press.
    Input::ReportKey("H", false);
    Run(1);
    EXPECT_EQ(Row("A")->state(), RowState::Stay);
    EXPECT_EQ(Row("Debug1")->state(), allowed ? RowState::Hide : RowState::Stay);
  }
}

}  // namespace
}  // namespace tansy
