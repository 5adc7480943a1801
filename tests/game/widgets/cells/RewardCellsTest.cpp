/*
 * Fills reward cells with rewards and compares the icons, labels and marks that result. Make puts
 * a cell below the top root of the interface; ChildrenOf and VisibleOf turn its node tree into
 * lists of names that can be compared in one step. Most tests here reuse one cell for several
 * rewards, because leftovers of the previous reward are what a reused cell can get wrong. Icons
 * and animations need time, so Frame or Run comes before such checks.
 */
#include "engine/assets/Assets.h"
#include "engine/ui/Text.h"
#include "game/widgets/cells/DailyItem.h"
#include "game/widgets/cells/ItemDraw.h"
#include "game/widgets/cells/Item_Reward.h"
#include "game/widgets/cells/NumItem.h"
#include "game/widgets/cells/RewardItem.h"
#include "game/widgets/cells/RewardSlots.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

using Names = std::vector<std::string>;

class RewardCellsTest : public GameTest {
 protected:
  template <class Cell>
  static Ref<Cell> Make(const std::string& name) {
    return Assets::Instantiate(name, UISystem::Instance().topRootTran)->Get<Cell>();
  }
  // Keeps the order of the children, so a comparison also fails if icons are in the wrong order.
  static Names ChildrenOf(const Node& node) {
    Names names;
    for (const Ref<Node>& child : node.Children()) names.push_back(child->Name());
    return names;
  }
  // Asks for ActiveInScene rather than ActiveSelf: a part below a hidden parent counts as hidden.
  // The paths must exist, since the result of FindChild is used without a check.
  static Names VisibleOf(const Component& cell, const Names& paths) {
    Names visible;
    for (const std::string& path : paths)
      if (cell.GetNode().FindChild(path)->Object().ActiveInScene()) visible.push_back(path);
    return visible;
  }
};

TEST_F(RewardCellsTest, NewRewardReplacesTheLastAndAnEmptyOneIsIgnored) {
  const Ref<RewardItem> cell = Make<RewardItem>("reward_Item");
  cell->Create({"coins", 5}, 220, 200);
  cell->Create({"gems", 3}, 220, 200);
  // An amount of 0 leaves the cell as it is, so the 3 gems remain. The icon for "gems" is an
  // object named "Diamonds".
  cell->Create({"energy", 0}, 220, 200);
  EXPECT_EQ(ChildrenOf(*cell->partentTF), (Names{"Diamonds", "text_num"}));
  EXPECT_EQ(cell->text_num->GetText(), "x3");
  // Clearing takes away the icon but keeps the label, which shares the parent with it.
  cell->EmptyClear();
  EXPECT_EQ(ChildrenOf(*cell->partentTF), Names{"text_num"});
}

TEST_F(RewardCellsTest, DayShowsItsStateAndOnlyIconsOfTheLastRefresh) {
  const Ref<DailyItem> day = Make<DailyItem>("DailyItem");
  const Names parts{"img_landmark_finish", "img_noRewardDay/img_landmark_next",
                    "img_rewardDay",       "img_noRewardDay",
                    "txt_reward_count",    "text_noRewardday"};
  // Lock and Finish both use the layout without rewards and differ in the landmark mark, parts[1]
  // or parts[0]. Active swaps to the other image and text.
  const std::pair<DailyItem::SignType, Names> cases[] = {
      {DailyItem::SignType::Lock, {parts[1], parts[3], parts[5]}},
      {DailyItem::SignType::Active, {parts[2], parts[4]}},
      {DailyItem::SignType::Finish, {parts[0], parts[3], parts[5]}},
  };
  for (const auto& [state, visible] : cases) {
    // Refresh twice, so that the icons of the first refresh are still being created when the second one
    // begins.
    day->RefreshItem(state, {{"coins", 1}, {"exp", 1}, {"energy", 1}});
    // The second list is shorter and shares "energy" with the first. A leftover icon would make
    // the list longer than two names.
    day->RefreshItem(state, {{"gems", 7}, {"energy", 2}});
    Run(0.1f);
    EXPECT_EQ(ChildrenOf(*day->GetNode().FindChild("go")), (Names{"Diamonds", "Energy"}));
    EXPECT_EQ(VisibleOf(*day, parts), visible);
    Names counts;
    for (const Ref<Text>& count : day->Object().AllInChildren<Text>()) counts.push_back(count->GetText());
    EXPECT_EQ(counts, (Names{"x7", "x2"})) << "The amounts are not below their icons.";
  }
}

TEST_F(RewardCellsTest, MarksOfDoubledRewardsGrowOneAfterAnother) {
  const Ref<Item_Reward> cell = Make<Item_Reward>("Item_Reward");
  // An amount of 1 gives an empty label; the 2 below gives "x2". Place 3 holds the mark back: it
  // is still at scale 0 after 0.55 seconds and full-sized after 1.05.
  cell->SetData({"coins", 1}, true, 3);
  EXPECT_EQ(cell->lbl_Count->GetText(), "");
  Run(0.55f);
  EXPECT_EQ(cell->img_Tranx2->LocalScale().x, 0);
  Run(0.5f);
  EXPECT_EQ(cell->img_Tranx2->LocalScale().x, 1);
  // The next reward is shown in the same cell, with the same labels.
  cell->SetData({"gems", 2}, false, 0);
  Frame();
  EXPECT_EQ(ChildrenOf(*cell->ItemRoot()), Names{"Diamonds"});
  EXPECT_EQ(cell->lbl_Count->GetText(), "x2");
  EXPECT_EQ(cell->img_Tranx2->LocalScale().x, 0);
}

TEST_F(RewardCellsTest, NextRewardKeepsNoMarkOrMotionOfTheLast) {
  const Ref<Item_Reward> cell = Make<Item_Reward>("Item_Reward");
  cell->SetData({"coins", 1}, false, 0);
  // Remembered before a doubled reward has been shown, as the resting place to which the label
  // must return.
  const Vec3 label = cell->lbl_Count->GetNode().LocalPosition();
  // `place` delays the animation of the mark "x2". With 3, the animation has not started yet when the reward
  // changes; with 0, it is running.
  for (const int place : {3, 0}) {
    cell->SetData({"coins", 1}, true, place);
    Run(0.2f);
    cell->SetData({"gems", 1}, false, place);
    // A second is long enough for a leftover animation to start and show itself, even one delayed
    // by place 3.
    Run(1);
    EXPECT_EQ(cell->img_Tranx2->LocalScale().x, 0) << place;
  }
  EXPECT_NEAR(cell->lbl_Count->GetNode().LocalPosition().y, label.y, 0.01f);
}

TEST_F(RewardCellsTest, StepShowsWhetherItIsFirstSpecialOrCurrent) {
  const Ref<NumItem> step = Make<NumItem>("NumItem");
  // Index 0 is the first step, 1 an ordinary one and 4 a special one. Being current replaces the
  // first part but is shown together with the special part.
  const struct {
    int index;
    bool isCurrent;
    Names visible;
  } cases[] = {
      {0, false, {"first_part"}},
      {0, true, {"current_part"}},
      {1, false, {"other_part"}},
      {4, false, {"special_part"}},
      {4, true, {"special_part", "current_part"}},
  };
  // One cell goes through the cases in turn, so parts of an earlier case must be switched off:
  // after {0, true}, for example, current_part has to vanish for {1, false}.
  for (const auto& one : cases) {
    step->Init(one.index, one.isCurrent);
    Names visible;
    for (const auto& part : {step->first_part, step->other_part, step->special_part, step->current_part})
      if (part->ActiveSelf()) visible.push_back(part->Name());
    EXPECT_EQ(visible, one.visible) << one.index << " " << one.isCurrent;
  }
}

TEST_F(RewardCellsTest, RowShowsRewardsUpToItsPlacesAndHidesEmptyOnes) {
  std::vector<Ref<Node>> places;
  std::vector<Ref<Text>> counts;
  for (int i = 0; i < 2; ++i) {
    const Ref<Node> cell = Assets::Instantiate("RewardSlot", UISystem::Instance().topRootTran)->GetNode();
    places.push_back(cell->FindChild("Icon"));
    counts.push_back(cell->FindChild("Count")->Get<Text>());
  }
  // The row doesn't own its places; it gets them with each call to Show. The same row serves three
  // calls, so it has to clear what the previous one left.
  RewardSlots row;
  const auto shown = [&](const std::vector<MergeRewardItem>& rewards) {
    row.Show(rewards, places, counts);
    Frame();
    // A visible place must hold an icon: at(0) throws if it has no child, and that fails the test.
    // Hidden places are skipped together with their counts.
    Names all;
    for (size_t i = 0; i < places.size(); ++i)
      if (places[i]->Object().ActiveInScene())
        all.push_back(ChildrenOf(*places[i]).at(0) + " " + counts[i]->GetText());
    return all;
  };
  // Two places take the first two of three rewards, and the third is dropped. One reward then
  // hides the second place, and an empty list hides both.
  EXPECT_EQ(shown({{"gems", 1}, {"ToolBox_2", 2}, {"coins", 3}}), (Names{"Diamonds 1", "ToolBox_2 2"}));
  EXPECT_EQ(shown({{"Energy", 4}}), Names{"Energy 4"});
  EXPECT_EQ(shown({}), Names());
}

TEST_F(RewardCellsTest, BoxOpensToARewardOrToNothing) {
  const Ref<ItemDraw> box = Make<ItemDraw>("ItemDraw");
  box->RewardCB = [this](int index) { Note("took " + std::to_string(index)); };
  box->RefreshLockUI(2);
  // The index given to RefreshLockUI is the one that comes back through the callback.
  box->GetReward();
  EXPECT_EQ(happened, Names{"took 2"});
  // The sequence covers both changes on one box: from a reward to nothing, and from nothing to a
  // reward.
  for (const bool isEmpty : {false, true, false}) {
    box->RefreshLockUI(2);
    box->SetPartentTFState();
    // RefreshOpenUI returns a routine that Start runs over time. This is why open_part is still
    // hidden directly afterwards and visible a second later.
    box->Start(box->RefreshOpenUI({isEmpty ? "GameOver" : "coins", 1}, true));
    EXPECT_FALSE(box->open_part->ActiveSelf());
    Run(1);
    EXPECT_TRUE(box->open_part->ActiveSelf());
    EXPECT_EQ(box->empty_img->ActiveSelf(), isEmpty);
    EXPECT_EQ(box->t_num->ActiveSelf(), !isEmpty);
    EXPECT_EQ(box->img_Light->Object().ActiveSelf(), !isEmpty);
    // In the empty pass this also proves that the icon of the earlier pass has been removed.
    EXPECT_EQ(box->partentTF->gO.Icon().Exists(), !isEmpty);
  }
}

}  // namespace
}  // namespace tansy
