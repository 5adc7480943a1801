/*
 * Opens the explanation bubbles of board items and checks what they list, where they appear and
 * when they go away. The fixture registers its own item definitions, and the tests pass their
 * names to an info button or straight to ShowItemInfo::ShowTip. A tap on the button opens a bag
 * bubble or a card pack bubble, depending on the item, and a tap elsewhere closes it. The tests
 * let half a second pass after a closing tap before they check that the bubble is gone.
 */
#include "engine/assets/Assets.h"
#include "engine/core/Camera.h"
#include "engine/ui/Text.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/tips/ShowBagReward.h"
#include "game/board/tips/ShowItemInfo.h"
#include "game/board/tips/UI_NewDailyTaskInfoItem.h"
#include "game/events/cards/CollectCardSystem.h"
#include "game/events/cards/ShowCardPackage.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

using Names = std::vector<std::string>;

class ShowItemInfoTest : public GameTest {
 protected:
  ShowItemInfoTest() {
    // The two coin entries share one cell of the bubble as a range, while the single entry shows
    // its plain amount: 2 and 5 become "2 - 5", and 3 stays "3".
    Define("Bag", MergeItemCategoryType::bag, {{"coins", 2}, {"coins", 5}, {"A_a1", 3}});
    // Seven different items give the test of the screen's edges a fuller bubble than the three
    // entries of "Bag" do.
    Define("BigBag", MergeItemCategoryType::bag,
           {{"A_a1", 1}, {"A_a2", 1}, {"A_a3", 1}, {"A_a4", 1}, {"A_a5", 1}, {"A_a6", 1}, {"A_a7", 1}});
    // The pond is empty because the bubble takes its numbers from the card package that is
    // registered below. Both must keep the same name, "Pack".
    Define("Pack", MergeItemCategoryType::bag, {});
    Define("Thing", MergeItemCategoryType::simple, {}, MergeItemWindowType::universal);
    Define("Plain", MergeItemCategoryType::simple, {});
    const auto pack = std::make_shared<CollectCardDefinition>();
    pack->createCount = 4;
    pack->rarity = 7;
    CollectCardSystem::Instance().cardPackageDic["Pack"] = pack;
  }

  static void Define(const std::string& name, MergeItemCategoryType category,
                     std::vector<MergeRewardItem> pond,
                     MergeItemWindowType window = MergeItemWindowType::none) {
    const auto item = std::make_shared<MergeItemDefinition>();
    item->PrefabName = name;
    item->CategoryType = category;
    item->WindowType = window;
    item->PondList = std::move(pond);
    MergeItemDefinition::TotalDefinitionsDict->Add(name, item);
  }

  /// Creates an info button for the item. `x` is its distance from the middle of the screen, in units of the
  /// interface.
  static Ref<ShowItemInfo> MakeButton(const std::string& item, float x = 0) {
    const Ref<SceneObject> object = Assets::Instantiate("InfoButton", UISystem::Instance().topRootTran);
    object->GetNode().SetLocalPosition({x, 0, 0});
    const Ref<ShowItemInfo> info = object->Get<ShowItemInfo>();
    // This call also decides whether the button is visible, so it has to come before a test checks
    // or taps the button.
    info->RefreshPrefabName(item);
    return info;
  }
};

TEST_F(ShowItemInfoTest, BagBubbleListsItsContentsUntilTheNextTap) {
  const Ref<ShowItemInfo> info = MakeButton("Bag");
  EXPECT_FALSE(info->showBagReward->Object().ActiveSelf());
  Tap(info->Object());
  Run(0.5f);
  Names amounts;
  for (const auto& cell : info->showBagReward->Get<ShowBagReward>()->infoItems)
    if (cell->Object().ActiveInScene()) amounts.push_back(cell->text->GetText());
  EXPECT_EQ(amounts, (Names{"2 - 5", "3"}));
  Tap(Vec2(5, 5));
  Run(0.5f);
  EXPECT_FALSE(info->showBagReward->Object().ActiveSelf());
}

TEST_F(ShowItemInfoTest, BubbleStaysInsideTheScreen) {
  const Ref<Camera> camera = UISystem::Instance().UICamera;
  const float left = camera->ViewportToWorld({0, 0, 0}).x, right = camera->ViewportToWorld({1, 0, 0}).x;
  for (const char* const item : {"Bag", "BigBag", "Pack"})
    for (const float x : {-500.0f, 0.0f, 500.0f}) {
      const Ref<ShowItemInfo> info = MakeButton(item, x);
      Tap(info->Object());
      Run(0.5f);
      // Which bubble the button has depends on its item, so the card package one is taken if it
      // exists, and the bag one otherwise.
      const Ref<TipBubble> bubble =
          info->showCardPackage ? Ref<TipBubble>(info->showCardPackage) : Ref<TipBubble>(info->showBagReward);
      const auto corners = bubble->trans_Back->WorldCorners();
      EXPECT_GT(corners[0].x, left) << item
                                    << "'s bubble leaves the screen on the left if its button is at x = "
                                    << x;
      EXPECT_LT(corners[2].x, right) << item
                                     << "'s bubble leaves the screen on the right if its button is at x = "
                                     << x;
      // The old button goes before the next one is made, so that a tap can't meet two buttons at
      // one place.
      info->Object().Destroy();
      Frame();
    }
}

TEST_F(ShowItemInfoTest, CardPackBubbleShowsCountAndRarity) {
  const Ref<ShowItemInfo> info = MakeButton("Pack");
  Tap(info->Object());
  const Ref<ShowCardPackage> bubble = info->showCardPackage->Get<ShowCardPackage>();
  EXPECT_EQ(bubble->t_CardNum->GetText(), "4");
  std::vector<bool> stars;
  for (const auto& star : bubble->stars) stars.push_back(star->ActiveSelf());
  // A rarity of 7 must light the first two of the five stars.
  EXPECT_EQ(stars, (std::vector<bool>{true, true, false, false, false}));
}

TEST_F(ShowItemInfoTest, InfoButtonShowsOnlyForItemsWithAnExplanation) {
  EXPECT_TRUE(MakeButton("Thing")->Object().ActiveSelf());
  EXPECT_FALSE(MakeButton("Plain")->Object().ActiveSelf());
  EXPECT_FALSE(MakeButton("no item")->Object().ActiveSelf());
}

TEST_F(ShowItemInfoTest, BubbleWithoutAButtonIsDestroyedWhenClosed) {
  const Ref<Node> top = UISystem::Instance().topRootTran;
  // ShowTip puts a bubble of its own under this node, so the count must grow by one and then fall
  // back. A leftover from "Bag" would also spoil the check for "Pack".
  const size_t before = top->ChildCount();
  for (const char* const item : {"Bag", "Pack"}) {
    ShowItemInfo::ShowTip(item, Vec3(0));
    Run(0.5f);
    EXPECT_EQ(top->ChildCount(), before + 1);
    Tap(Vec2(5, 5));
    Run(0.5f);
    EXPECT_EQ(top->ChildCount(), before);
  }
}

}  // namespace
}  // namespace tansy
