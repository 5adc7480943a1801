/*
 * Opens the collection book in the town and collects its presents by touch. An item's record goes
 * from Unlock, while its present waits, to Discovered, once the present has been opened. Tests
 * that change records while the book is open raise onEnterAndRefreshRedPointState, which makes the
 * panel show the change. The rest covers the reward for a finished area, scrolling, translated
 * names, the layout below a notch and a chain with a gap.
 */
#include <gmock/gmock.h>
#include <map>
#include <string>

#include "engine/assets/Texts.h"
#include "engine/core/Screen.h"
#include "engine/input/Input.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Toggle.h"
#include "game/board/items/MergeItemChain.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/record/BookSaveSystem.h"
#include "game/board/view/UIPanel_Merge.h"
#include "game/book/CollectionFrameData.h"
#include "game/book/CollectionItems.h"
#include "game/book/CollectionsSceneSystem.h"
#include "game/book/UIDrag_Collection.h"
#include "game/book/UIPanel_Collection.h"
#include "game/book/UI_BookToggle_Item.h"
#include "game/map/TownTest.h"
#include "game/map/areas/AreaConfig.h"
#include "game/shell/wallet/Currencies.h"

namespace tansy {
namespace {

using State = MergeItemDiscoveryState;

class CollectionBookTest : public TownTest {
 protected:
  /// Marks every item as found.
  static void FindAll() {
    for (const auto& [name, item] : *MergeItemDefinition::TotalDefinitionsDict)
      BookSaveSystem::SaveData(name, State::Unlock);
  }
  /// Returns the first entry of the collection book with a visible present, or nullptr if there is none.
  Ref<CollectionItems> Present() {
    const Ref<Rect> list = Object("propRoot/List")->GetRect();
    for (const Ref<CollectionItems>& cell : list->Object().AllInChildren<CollectionItems>()) {
      Vec2 point;
      // The list also holds entries outside its visible part. A present counts if the middle of
      // its box lies inside the list's area, so a touch at that point can reach it.
      if (cell->boxGO->ActiveInScene() &&
          list->ScreenToLocal(MiddleOf(*cell->boxGO), *Camera::Interface(), point) &&
          list->LocalArea().Contains(point))
        return cell;
    }
    return {};
  }
};

TEST_F(CollectionBookTest, EachPresentOpensAtOnceAndPaysOnce) {
  FindAll();
  const int gems = Currencies::Gems(), coins = Currencies::Coins(), energy = Currencies::Energy();
  const auto book = Show<UIPanel_Collection>();
  int opened = 0;
  for (const auto& [page, bookmark] : book->toggleItems) {
    bookmark->Get<Toggle>()->SetOn(true);
    Frame();
    // Gives up on a page after two seconds without a new present, because the list may still be
    // scrolling towards one. Each opened present restarts the wait.
    for (float patience = 0; patience < 2; patience += 0.1f) {
      while (const Ref<CollectionItems> cell = Present()) {
        // The name is copied before the touch, since the entry may show another item after the
        // list has scrolled.
        const std::string thing = cell->ItemName;
        // Hold the finger down for 0.1 s, as a player does. The list may scroll during this time, but the
        // present must open all the same.
        const Vec2 middle = MiddleOf(*cell->boxGO);
        Input::Press(0, middle);
        Run(0.1f);
        Input::Release(0, middle);
        Frame();
        ASSERT_EQ(BookSaveSystem::StateOf(thing), State::Discovered) << thing;
        ++opened;
        patience = 0;
      }
      Run(0.1f);
    }
  }
  std::map<std::string, int> presents;
  int inBook = 0;
  for (const auto& [name, item] : *MergeItemDefinition::TotalDefinitionsDict) {
    if (!item->NeedJoinCollection()) continue;
    ++inBook;
    // The index operator starts a missing name at 0, so a currency that no present pays compares
    // correctly below.
    presents[item->BookUnlockReward.name] += item->BookUnlockReward.num;
  }
  EXPECT_EQ(opened, inBook);
  EXPECT_EQ(Currencies::Gems() - gems, presents["gems"]);
  EXPECT_EQ(Currencies::Coins() - coins, presents["coins"]);
  EXPECT_EQ(Currencies::Energy() - energy, presents["energy"]);
  EXPECT_FALSE(BookSaveSystem::HasNews());
}

TEST_F(CollectionBookTest, DoubleTapsAndKillsGiveARewardOnlyOnce) {
  BookSaveSystem::SaveData("A_a1", State::Unlock);
  for (const std::string& task : AreaConfig::Current().GetItem("Map_Area1")->finishTasks)
    User().GetTaskInfo(task)->SetStatus(TaskStatus::Finish, false);
  GameManager::Instance()->SaveData();
  const auto book = Show<UIPanel_Collection>();
  EXPECT_FALSE(book->sceneRedPoint->ActiveSelf());
  const auto tapWithTwoFingers = [this](const SceneObject& button) {
    const Vec2 middle = MiddleOf(button);
    // Both fingers go down before the frame runs and come up together, so the button gets two taps
    // at once.
    for (const int finger : {0, 1}) Input::Press(finger, middle);
    Frame();
    for (const int finger : {0, 1}) Input::Release(finger, middle);
    Frame();
  };
  tapWithTwoFingers(*Present()->boxGO);
  Tap("toggle_Scene");
  Frame();
  tapWithTwoFingers(*Object("btn_GetReward"));
  Kill();
  // The balances are read after the kill, so they show what was saved: 2 coins, and 10 gems more
  // than at the start.
  EXPECT_EQ(Currencies::Coins(), 2);
  EXPECT_EQ(Currencies::Gems(), Currencies::startCount_Gems + 10);
  EXPECT_FALSE(BookSaveSystem::HasNews());
  EXPECT_FALSE(CollectionsSceneSystem::Instance().HasReward("Map_Area1"));
  CollectionsSceneSystem::Instance().SetSaveDataFromFirestore(Json());
  EXPECT_TRUE(CollectionsSceneSystem::Instance().HasReward("Map_Area1"))
      << "The restored game has no claimed rewards, so the reward must be claimable again.";
}

TEST_F(CollectionBookTest, OpenBookShowsNewlyFoundItems) {
  const auto book = Show<UIPanel_Collection>();
  EXPECT_FALSE(Present());
  BookSaveSystem::SaveData("A_a1", State::Unlock);
  UIPanel_Merge::onEnterAndRefreshRedPointState->Raise();
  EXPECT_TRUE(Present());
  // The present is still unopened here, yet claimedItemDict already counts its item.
  EXPECT_EQ(book->claimedItemDict->Count(), 1u);
}

TEST_F(CollectionBookTest, ListGlidesToTheNextPresentAndSlowsDown) {
  const auto book = Show<UIPanel_Collection>();
  const auto& page = book->allItems[book->nowBookType];
  // Presents at both ends of the page make the list travel after the first one is taken.
  for (const auto& frame : {page.front(), page.back()})
    BookSaveSystem::SaveData(frame->chain->At(1)->PrefabName, State::Unlock);
  UIPanel_Merge::onEnterAndRefreshRedPointState->Raise();
  const auto scrolled = [&] {
    return book->wrapContent->mScrollRect->Get<ScrollView>()->Scrolled(Axis::Vertical);
  };
  EXPECT_EQ(scrolled(), 0);
  Tap(*Present()->boxGO);
  Run(0.5f);
  // Measured after 0.5 s of a 1.5 s glide. With a quadratic slowdown, 1 - (2/3)² = 5/9 or about
  // 0.56 of the way is done by then; a steady speed would give 0.33.
  const float third = scrolled();
  Run(1);
  EXPECT_TRUE(Present()) << "The next present isn't in view.";
  // A quadratic curve has covered 5/9 of the way after a third of the time.
  EXPECT_NEAR(third / scrolled(), 5.0f / 9, 0.03f);
}

TEST_F(CollectionBookTest, RemarkStaysOnItsOwnLineInEachLanguage) {
  Show<UIPanel_Collection>()->ChangeBookType("Type_2");
  // The language changes while the book is open, so the entries on show must update their texts.
  Texts::SetLanguage("de", Remember::No);
  std::vector<std::string> names;
  for (const auto& cell : Object("propRoot/List")->AllInChildren<CollectionItems>())
    if (cell->ItemName == "B_a9") names.push_back(cell->itemNameText->GetText());
  EXPECT_THAT(names, ::testing::ElementsAre("Pfau\n(weiß es)"));
}

TEST_F(CollectionBookTest, NotchMovesTheRibbonDown) {
  constexpr int notch = 60;
  tansy::Screen::SetCovered(notch, 0);
  Show<UIPanel_Collection>();
  const Vec3 corner = Object("UIPanel_Collection/MainGroup/Card/Ribbon")->GetRect()->WorldCorners()[2];
  // Screen y grows upwards here. For example, at a height of 1920 pixels and one pixel per unit,
  // the ribbon may reach up to 1920 - 60 - 130 = 1730.
  const float top = Camera::Interface()->WorldToScreen(corner).y,
              topBar = 130 * tansy::Screen::PixelsPerUnit();
  EXPECT_LE(top, static_cast<float>(tansy::Screen::Height() - notch) - topBar);
}

TEST_F(CollectionBookTest, PresentIsReachableDespiteAMissingItemInItsChain) {
  MergeItemChain& meadow = **MergeItemChain::TotalChainsDict->Find("Chain/Meadow");
  // Leaves a hole in the chain and a size that is one smaller, so neither the first empty place
  // nor the size marks the end of the items.
  meadow.Chain[4] = nullptr;
  --meadow.ChainSize;
  BookSaveSystem::SaveData("A_a9", State::Unlock);
  Show<UIPanel_Collection>();
  EXPECT_TRUE(Present());
}

}  // namespace
}  // namespace tansy
