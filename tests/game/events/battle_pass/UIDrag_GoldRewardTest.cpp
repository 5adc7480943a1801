/*
 * Checks a scrolling list that shows many records with a handful of row objects. The fixture
 * builds a view 400 high and gives the list two callbacks, one that makes a row and one that fills
 * it. The tests read back the text and position of the rows, which shows what was scrolled,
 * refilled or created anew.
 */
#include <gmock/gmock.h>

#include "engine/ui/InterfaceTest.h"
#include "game/events/battle_pass/UIDrag_GoldReward.h"

namespace tansy {

using ::testing::ElementsAre;

namespace {

struct Row : RecyclingCell {
  std::string text;
};

}  // namespace

class UIDrag_GoldRewardTest : public InterfaceTest {
 protected:
  UIDrag_GoldRewardTest() {
    view = AddBox("view", AddCanvas("Canvas"), Blue, {0, 0}, {400, 400})->Object();
    const Ref<SceneObject> content = Scene::Create("content", view->GetNode());
    content->GetRect()->SetAnchors({0, 1}, {1, 1});
    content->GetRect()->SetPivot({0.5f, 1});
    view->Add<ScrollView>()->SetContent(content->GetRect());
    view->Add<RecyclingList>();
    list = content->Add<UIDrag_GoldReward>();
  }
  void Show(int32_t count) {
    std::vector<BatterPassItemData> records;
    // Row 1 is taller than the others, so a position computed from one common height would be
    // wrong from row 2 on: it starts at 200 + 300 = 500.
    for (int32_t i = 0; i < count; ++i) records.push_back({.realIndex = i, .itemHeight = i == 1 ? 300 : 200});
    list->Init(
        view, std::move(records), "Stage",
        [this](const std::string& name, const Ref<Node>& parent) {
          ++made;
          return Ref<RecyclingCell>(Scene::Create(name, parent)->Add<Row>());
        },
        [this](const Ref<RecyclingCell>& row, int32_t index) {
          // The word is read when a row is filled, so a row that wasn't refilled still shows the
          // old word.
          static_cast<Row&>(*row).text = word + std::to_string(index);
        });
  }
  /// Returns the rows from the top, as "text@distance from the view's top".
  std::vector<std::string> Rows() const {
    std::map<long, std::string> rows;
    for (const Ref<Row>& row : list->Object().AllInChildren<Row>()) {
      // The view's origin is its centre and it is 400 high, so its top is at y = 200. A row whose
      // upper edge is at y = -300 is at distance 500.
      const long top = std::lround(200 - view->GetNode().ToLocal(row->GetRect()->WorldCorners()[1]).y);
      rows[top] = row->text + "@" + std::to_string(top);
    }
    std::vector<std::string> texts;
    for (const auto& [top, text] : rows) texts.push_back(text);
    return texts;
  }

  Ref<SceneObject> view;
  Ref<UIDrag_GoldReward> list;
  std::string word = "old ";
  // Counts the rows created over the whole test, across both calls of Show.
  int made = 0;
};

TEST_F(UIDrag_GoldRewardTest, RowsAreReusedAndKeepTheirHeights) {
  Show(100);
  EXPECT_THAT(Rows(), ElementsAre("old 0@0", "old 1@200", "old 2@500"));
  list->SpringToItem(50);
  EXPECT_THAT(Rows(), ElementsAre("old 49@-200", "old 50@0", "old 51@200", "old 52@400", "old 53@600"));
  word = "new ";
  list->WrapContent();
  EXPECT_THAT(Rows(), ElementsAre("new 49@-200", "new 50@0", "new 51@200", "new 52@400", "new 53@600"))
      << "Refreshing the rows has scrolled the list.";
  // Row 99 can't reach the top, since nothing follows it. It stops at 200, where its lower edge
  // meets the view's lower edge at 400.
  list->SpringToItem(99);
  EXPECT_EQ(Rows().back(), "new 99@200") << "The list scrolled beyond its end.";
  const Ref<Rect> content = list->GetRect();
  // With 150 more below the last row, the list can scroll 150 further, which moves row 99 from 200
  // to 50.
  content->SetSize(Axis::Vertical, content->LocalArea().height + 150);
  list->SpringToItem(99);
  EXPECT_EQ(Rows().back(), "new 99@50") << "The list must also scroll to what follows the last row.";
  Show(1);
  EXPECT_THAT(Rows(), ElementsAre("new 0@0"));
  // Up to five rows are in use at once, so a limit of 6 for 100 records proves the reuse.
  EXPECT_LE(made, 6);
}

}  // namespace tansy
