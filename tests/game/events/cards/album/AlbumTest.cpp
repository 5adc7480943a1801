/*
 * Checks what the player sees in the album: pages turned by swipes and dots, marks on new photos,
 * the countdown of the season, and the mask that blocks taps during a tutorial. OpenSeasonTest has
 * already opened a season, so each test can show a panel at once. The overview of groups and the
 * panel with the pages share the card data in CollectCardSystem, so looking at a page in one of
 * them also clears the mark in the other.
 */
#include "engine/ui/Text.h"
#include "game/events/cards/OpenSeasonTest.h"
#include "game/events/cards/album/Item_CardGroup.h"
#include "game/events/cards/album/Item_CollectCard.h"
#include "game/events/cards/album/PageView.h"
#include "game/events/cards/album/UIPanel_CardGroup.h"
#include "game/events/cards/album/UIPanel_CollectCard.h"
#include "game/events/cards/album/UIPanel_CollectCardGuide.h"
#include "game/events/cards/album/UI_CollectCardPage.h"
#include "game/lessons/UI_TutorManager.h"
#include "game/shell/names/Consts.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {
namespace {

using Names = std::vector<std::string>;
using Osprey::SaveData::SaveUtils;
using Osprey::Timer::TimerSystem;

class AlbumTest : public OpenSeasonTest {
 protected:
  /// Returns the name of the page in the middle of the view.
  static std::string PageIn(const PageView& view) {
    // The page is found by its position and not by an index of the view. While the pages glide, it
    // can happen that none is within one unit of the middle, and the result is then empty.
    for (const Ref<Node>& page : view.Get<ScrollView>()->Content()->Children())
      if (glm::length(MiddleOf(page->Object()) - MiddleOf(view.Object())) < 1) return page->Name();
    return "";
  }
  // Names and objects belong together by position. A visible object without a name makes at()
  // throw, so it can't go unnoticed.
  static Names Shown(const Names& names, const std::vector<Ref<SceneObject>>& objects) {
    Names shown;
    for (size_t i = 0; i < objects.size(); ++i)
      if (objects[i]->ActiveInScene()) shown.push_back(names.at(i));
    return shown;
  }
};

TEST_F(AlbumTest, EachPageCanBeReachedBySwipesAndDots) {
  const auto panel = Show<UIPanel_CollectCardGuide>();
  const Ref<PageView> view = panel->pageView;
  const Vec2 middle = MiddleOf(view->Object());
  const auto swipe = [&](float x) { Drag(middle, middle + Vec2(x, 0)); };
  const struct {
    const char* what;
    std::function<void()> turn;
    const char* page;
  } cases[] = {
      {"nothing", [] {}, "1"},
      {"back before the first", [&] { swipe(200); }, "1"},
      {"on", [&] { swipe(-200); }, "2"},
      {"hardly on", [&] { swipe(-20); }, "2"},
      {"the last dot", [&] { Tap(panel->btn_ChangePages.back()->Object()); }, "5"},
      {"on past the last", [&] { swipe(-200); }, "5"},
      {"back", [&] { swipe(200); }, "4"},
      {"another swipe while the page glides", [&] { swipe(200), Run(0.1f), swipe(200); }, "2"},
      {"round the end", [&] { view->SetIndexMove(-1); }, "5"},
      {"and round again", [&] { view->SetIndexMove(5); }, "1"},
  };
  // The cases build on each other, so their order matters. For example, the two quick swipes start
  // on page 4, where the case before them ended, and lead to page 2. The indexes count from 0: -1
  // wraps round to page 5, and 5, one past the last index, wraps round to page 1.
  for (const auto& one : cases) {
    one.turn();
    // The page must have stopped gliding before its position is compared.
    Run(0.7f);
    EXPECT_EQ(PageIn(*view), one.page) << one.what;
    // Exactly one dot may be lit, and it must belong to the page in the middle.
    EXPECT_EQ(Shown({"1", "2", "3", "4", "5"}, panel->lightDots), Names{one.page}) << one.what;
  }
}

TEST_F(AlbumTest, NewPhotosAreMarkedUntilTheyAreSeen) {
  // Three copies are still one photo. They count once in the progress and in the number of new
  // photos, and the two spare ones appear as "+2" on the card.
  Cards().AddCardByNameAndCount("Card_A1", 3);
  const auto album = Show<UIPanel_CardGroup>();
  // The player can get a photo while the album is open, by using a joker.
  Cards().AddCardByNameAndCount("Card_C2", 1);
  Cards().RefreshCardGroupView();
  EXPECT_EQ(album->t_Progress->GetText(), "2/24");
  const auto news = [&] {
    Names groups;
    for (const auto& [name, group] : album->groupItemList)
      if (group->redPoint->ActiveSelf()) groups.push_back(name + " " + group->t_NewCards->GetText());
    return groups;
  };
  EXPECT_EQ(news(), (Names{"GroupA 1", "GroupC 1"}));

  Tap(album->groupItemList.At("GroupC")->Object());
  Run(1);
  Ref<UIPanel_CollectCard> pages;
  ASSERT_TRUE(UISystem::Instance().TryGetUI("UIPanel_CollectCard", pages));
  const auto look = [&](const Ref<Button>& arrow) {
    // Turns the page, if there is an arrow. Returns the current page, the pages that are filled, and the new
    // photos on the current page.
    if (arrow) arrow->Clicked.Raise(), Frame();
    // The first result, for example, says that GroupC is open, that GroupB, GroupC and GroupD are
    // filled, and that Card_C2 is marked as new. Only the current page and its direct neighbours
    // have cards.
    std::string seen = pages->CurShowGroupName() + ":";
    for (const auto& [name, page] : pages->pageDic)
      if (!page->itemList.empty()) seen += " " + name;
    for (const Ref<Item_CollectCard>& card : pages->pageDic.At(pages->CurShowGroupName())->itemList)
      if (card->newCardTag->ActiveInScene()) seen += " new " + card->cardData->cardName;
    return seen;
  };
  // Entries in braces are evaluated from left to right, so the pages turn in the order written
  // here. The second step to the right stays on GroupD, the last page. GroupC has lost its mark by
  // the second visit.
  const Names seen{look(nullptr),         look(pages->btn_Right), look(pages->btn_Right),
                   look(pages->btn_Left), look(pages->btn_Left),  look(pages->btn_Left)};
  EXPECT_EQ(seen, (Names{"GroupC: GroupB GroupC GroupD new Card_C2", "GroupD: GroupC GroupD",
                         "GroupD: GroupC GroupD", "GroupC: GroupB GroupC GroupD",
                         "GroupB: GroupA GroupB GroupC", "GroupA: GroupA GroupB new Card_A1"}));
  // The overview has dropped its marks without being refreshed by the test.
  EXPECT_EQ(news(), Names());
  EXPECT_FALSE(pages->btn_Left->Object().ActiveSelf());
  EXPECT_EQ(pages->pageDic.At("GroupA")->itemList[0]->t_ExcessiveCardNum->GetText(), "+2");
}

TEST_F(AlbumTest, LastHoursOfASeasonCountDownToZero) {
  const auto album = Show<UIPanel_CardGroup>();
  const auto left = [&] {
    const bool shows = album->t_LeftTime->Object().ActiveInScene();
    return shows ? album->t_LeftTime->GetText() : "nothing";
  };
  EXPECT_EQ(left(), "nothing") << "A countdown of ten years must not be shown.";
  // The start is moved back so that the season ends in 62.5 seconds. After one more second 61.5
  // are left, which are shown as "1m 1s".
  Cards().startTime = TimerSystem::ServerUtcNow().AddDays(-Cards().lastDay).AddSeconds(62.5);
  Run(1);
  EXPECT_EQ(left(), "1m 1s");
  // This wait goes past the end, where the countdown must stop at zero and not become negative.
  Run(65);
  EXPECT_EQ(left(), "0s");
}

TEST_F(AlbumTest, OnlyTheAlbumsTutorialBlocksItsTaps) {
  UI_TutorManager::OpenTutor();
  Ref<UIPanel_CardGroup> album = Show<UIPanel_CardGroup>();
  EXPECT_TRUE(album->tutorMask->CatchesTaps());
  UI_TutorManager::ForceEndTutor();
  Frame();
  EXPECT_FALSE(album->tutorMask->CatchesTaps());
  UISystem::Instance().HideUI("UIPanel_CardGroup");
  Run(1);
  // Without this key the album's own tutorial counts as not done yet. The one that runs next is a
  // different one, so the mask must let taps through.
  SaveUtils::DeleteKey(Consts::SaveKey_Tutorial_CollectCard);
  UI_TutorManager::RunTutorWithName("ShopFree");
  album = Show<UIPanel_CardGroup>();
  EXPECT_FALSE(album->tutorMask->CatchesTaps());
}

}  // namespace
}  // namespace tansy
