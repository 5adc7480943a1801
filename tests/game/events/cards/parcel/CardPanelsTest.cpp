/*
 * Plays through the panels that open packs and exchange jokers for photos, including double taps,
 * panels closed early and seasons that end halfway. Most tests write to saveCardDic directly to
 * bring pages close to completion, then show a panel with a request object and tap through it.
 * They check that photos, jokers and rewards are each booked once and that the panels close
 * afterwards. The lengths of the waits matter, because several tests act or look in the middle of
 * an animation.
 */
#include <gmock/gmock.h>
#include <set>

#include "game/board/record/MergeLevelManager.h"
#include "game/board/rewards/RewardBoxManager.h"
#include "game/events/cards/OpenSeasonTest.h"
#include "game/events/cards/UIPanelData_ChooseNow.h"
#include "game/events/cards/UIPanel_FixChooseData.h"
#include "game/events/cards/UIPanel_JokerCardChooseData.h"
#include "game/events/cards/UIPanel_OpenCardPakageData.h"
#include "game/events/cards/parcel/Item_ChooseCard.h"
#include "game/events/cards/parcel/UIPanel_CompleteCardGroup.h"
#include "game/shell/panels/UIPanelBase.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {
namespace {

using ::testing::AllOf;
using ::testing::Contains;
using ::testing::ElementsAre;
using ::testing::IsEmpty;
using ::testing::Not;

class CardPanelsTest : public OpenSeasonTest {
 protected:
  /// Taps a button twice in a row, like an impatient player.
  void TapTwice(std::string_view button) {
    // The place is worked out once, so the second tap lands there even if the first one has
    // already removed the button.
    const Vec2 place = MiddleOf(*Object(button));
    Tap(place);
    Tap(place);
  }
  // Adds up the copies of each card, because the number of entries alone would miss duplicates.
  static size_t Copies() {
    size_t copies = 0;
    for (const auto& [card, count] : Cards().saveCardDic) copies += static_cast<size_t>(count);
    return copies;
  }
  static UISystem& Panels() { return UISystem::Instance(); }
};

TEST_F(CardPanelsTest, PackIsOpenedOnceOrKept) {
  const struct {
    const char* name;
    std::function<void()> whileItBursts;
    size_t cards;
  } cases[] = {
      {"left early", [] { Panels().HideUI("UIPanel_OpenCardPakage"); }, 0},
      {"the season ends", [] { Cards().collectActivityState = ActivityModuleState::Closed; }, 0},
      {"opened", [] { Cards().collectActivityState = ActivityModuleState::Success; }, 3},
  };
  // The cards of all cases add up in the same save, so the case that really opens the pack has to
  // come last.
  for (const auto& [name, whileItBursts, cards] : cases) {
    SCOPED_TRACE(name);
    size_t taken = 0;
    // The case before this one may have closed the season.
    Cards().collectActivityState = ActivityModuleState::Success;
    Panels().ShowUI(std::make_shared<UIPanel_OpenCardPakageData>("Season1_Pack3", [&] { ++taken; }));
    Run(1);
    TapTwice("btn_TapToOpen");
    // Half a second after the tap the pack is still bursting, so the interruption comes before any
    // card has been added.
    Run(0.5f);
    whileItBursts();
    Run(1.2f);
    if (cards > 0) {
      // The last of the three photos has reached its full size, so the pack is ready to be
      // claimed.
      EXPECT_EQ(Object("Photo 3")->GetNode().LocalScale(), Vec3(1));
      TapTwice("btn_TapToClaim");
    }
    Run(3);
    EXPECT_FALSE(Panels().HasUI());
    EXPECT_EQ(Copies(), cards);
    // The callback tells the owner of the pack that it has been used up. It must not run for a
    // pack that was kept, nor twice for one that was opened.
    EXPECT_EQ(taken, cards > 0 ? 1u : 0u);
  }
}

TEST_F(CardPanelsTest, OpenedPackLeavesTheBoxEvenIfTheBoardIsClosed) {
  const std::string level = MergeLevelManager::MapName_Main;
  RewardBoxManager& box = RewardBoxManager::Instance();
  box.rewardItemDic[level] = {"Season1_Pack1"};
  MergeLevelManager::Instance().ShowMergePanelByLevelType(level);
  Run(1);
  Tap("UIPanel_Merge/btn_spawn");
  // The board that started the opening is gone before the pack is opened, so taking the pack out
  // of the box can't depend on it.
  Panels().HideUI("UIPanel_Merge");
  Run(1);
  Tap("btn_TapToOpen");
  Run(2);
  EXPECT_EQ(Copies(), 2u);
  EXPECT_EQ(box.rewardItemDic.At(level), std::vector<std::string>());
}

TEST_F(CardPanelsTest, PageCompletedByAPackPaysOnce) {
  for (const auto& [name, card] : Cards().GetCommonCardDic())
    if (card->groupName == "GroupA") Cards().saveCardDic.Set(name, 1);
  // The page gets one more reward. The number of waiting rewards must still rise by just one
  // below.
  Cards().totalRewardDic["GroupA"].AddReward({"OfALaterVersion", 1});
  Panels().ShowUI(std::make_shared<UIPanel_OpenCardPakageData>("Season1_Pack1", nullptr));
  Run(1);
  // The page is complete now, but its reward is only looked for after the panel of the pack has
  // closed.
  Cards().AddCardByList({"Card_A1", "Card_A2"});
  Panels().HideUI("UIPanel_OpenCardPakage");
  Run(2);
  const auto waiting = [] { return RewardBoxManager::Instance().GetLeftRewardNum("MergeMapConfig"); };
  // Counted before the claim, so that the difference is what the two taps bring.
  const int32_t before = waiting();
  Object("UIPanel_CompleteCardGroup/Icon_Present");
  TapTwice("UIPanel_CompleteCardGroup/btn_Claim");
  Run(2);
  EXPECT_EQ(waiting(), before + 1);
  EXPECT_TRUE(Cards().HasClaimed("GroupA"));
  EXPECT_FALSE(Panels().HasUI());
}

TEST_F(CardPanelsTest, RewardsOfTwoPagesFollowTheFlightOfThePhotos) {
  for (const auto& [name, card] : Cards().GetCommonCardDic())
    if (card->groupName == "GroupA" || card->groupName == "GroupB") Cards().saveCardDic.Set(name, 1);
  Panels().ShowUI(std::make_shared<UIPanel_OpenCardPakageData>("Season1_Pack1", nullptr));
  Run(1);
  Tap("btn_TapToOpen");
  Run(2);
  // The test adds these two itself, so that both pages are due for a reward whatever the pack
  // contains.
  Cards().AddCardByList({"Card_A1", "Card_B1"});
  Tap("btn_TapToClaim");
  // Searches the whole scene and not just the top panel, so two rewards offered at the same time
  // would be noticed.
  const auto offered = [] {
    std::vector<std::string> groups;
    for (const auto& panel : Scene::FindAll<UIPanel_CompleteCardGroup>()) groups.push_back(panel->groupName);
    return groups;
  };
  Run(1);
  EXPECT_THAT(offered(), IsEmpty()) << "The photos are still on their way.";
  // The rewards come one after the other: GroupB is offered only after GroupA has been claimed.
  for (const std::string group : {"GroupA", "GroupB"}) {
    Run(1);
    EXPECT_THAT(offered(), ElementsAre(group));
    Tap("UIPanel_CompleteCardGroup/btn_Claim");
  }
  Run(1);
  EXPECT_FALSE(Panels().HasUI());
}

TEST_F(CardPanelsTest, PhotoFromACameraThatFillsAPageShowsItsRewardAtOnce) {
  // Card_A1 is the only photo missing, so getting it completes GroupA.
  for (const auto& [name, card] : Cards().GetCommonCardDic())
    if (name != "Card_A1") Cards().saveCardDic.Set(name, 1);
  Cards().AddCardByNameAndCount("Joker_Card", 1);
  Panels().ShowUI("UIPanel_CollectCardGuide", UIShowLayer::TopPopup);
  Run(1);
  Panels().ShowUI(std::make_shared<UIPanel_FixChooseData>(false, "Card_A1", true));
  Run(1);
  Tap("UIPanel_FixChoose/btn_Confirm");
  // After half a second a photo is normally still flying into the album, as
  // CameraOfTheOtherKindIsNotSpent checks. Here the reward must already be on top, with no photo
  // in flight.
  Run(0.5f);
  EXPECT_EQ(Panels().TopUI()->Name(), "UIPanel_CompleteCardGroup");
  EXPECT_THAT(Eye::FindAll("Top/Item_ChooseCard"), IsEmpty()) << "The photo flies across the reward.";
}

TEST_F(CardPanelsTest, PanelsOfACameraStayOpenIfASecondEndsWhileTheyOpen) {
  Cards().AddCardByNameAndCount("Joker_Card", 1);
  const std::shared_ptr<UIPanelDataBase> requests[] = {
      std::make_shared<UIPanelData_ChooseNow>("Joker_Card"),
      std::make_shared<UIPanel_JokerCardChooseData>("Joker_Card")};
  for (const auto& request : requests) {
    Panels().ShowUI(request);
    for (int frame = 0; frame < 5; ++frame) {
      // The event is raised by hand in each of the first five frames, because a real second would
      // rarely end just while a panel opens.
      Osprey::Timer::TimerSystem::Instance()->OnUpdatePerSecond.Raise();
      Frame();
    }
    Run(1);
    Ref<UIPanelBase> panel;
    EXPECT_TRUE(Panels().TryGetUI(request->UIPrefabName, panel)) << request->UIPrefabName;
  }
}

TEST_F(CardPanelsTest, CameraOfTheOtherKindIsNotSpent) {
  for (const auto& [name, card] : Cards().GetCommonCardDic())
    if (name != "Card_B5" && name != "Card_B6") Cards().saveCardDic.Set(name, 1);
  // There are two jokers, so that a double tap that uses both can be told from one that uses a
  // single joker.
  for (int i = 0; i < 2; ++i) Cards().AddCardByNameAndCount("Joker_GoldenCard", 1);
  Panels().ShowUI(std::make_shared<UIPanelData_ChooseNow>("Joker_GoldenCard"));
  Run(1);
  Tap("UIPanel_ChooseNow/btn_Confirm");
  Run(1);
  Tap("ChooseCardItem_0/Item_ChooseCard");
  Run(1);
  // While the last panel is open, the golden jokers are swapped for an ordinary one. Confirming
  // must then neither add the golden photo nor use up the ordinary joker.
  const std::vector<JokeyCardSaveData> held = Cards().JokeyCardList;
  Cards().JokeyCardList.clear();
  Cards().AddCardByNameAndCount("Joker_Card", 1);
  Tap("UIPanel_FixChoose/btn_Confirm");
  Run(2);
  EXPECT_FALSE(Cards().Owns("Card_B5"));
  EXPECT_EQ(Cards().JokeyCardList.size(), 1u);
  EXPECT_FALSE(Panels().HasUI()) << "The panel must close, because the golden joker has expired.";

  // Both golden jokers return and replace the ordinary one, so a single exchange leaves one in the
  // list.
  Cards().JokeyCardList = held;
  Panels().ShowUI(std::make_shared<UIPanel_FixChooseData>(true, "Card_B5", false));
  Run(1);
  TapTwice("UIPanel_FixChoose/btn_Confirm");
  Run(0.5f);
  EXPECT_TRUE(Cards().Owns("Card_B5"));
  EXPECT_EQ(Cards().JokeyCardList.size(), 1u) << "Two taps must use only one joker.";
  Ref<UIPanelBase> panel;
  for (const char* const name : {"UIPanel_ChooseNow", "UIPanel_JokerCardChoose", "UIPanel_FixChoose"})
    EXPECT_FALSE(Panels().TryGetUI(name, panel)) << name;
  const auto onItsWay = [] { return Eye::FindAll("Top/Item_ChooseCard").size(); };
  EXPECT_EQ(onItsWay(), 1u) << "The photo must fly into the album exactly once.";
  Run(1);
  EXPECT_EQ(onItsWay(), 0u);
}

TEST_F(CardPanelsTest, LastMissingPhotoIsMarkedOnItsWholePage) {
  for (const auto& [name, card] : Cards().GetCommonCardDic())
    if (name != "Card_A1") Cards().saveCardDic.Set(name, 1);
  // Photos that the player owns are listed too. Otherwise Card_A1 would be the only cell of its
  // page.
  Cards().IsOnlyShowDontHaveCard = false;
  Cards().AddCardByNameAndCount("Joker_Card", 1);
  Panels().ShowUI(std::make_shared<UIPanel_JokerCardChooseData>("Joker_Card"));
  Run(1);
  std::set<std::string> marked, others;
  // Sorts the groups by whether their cells are marked. A page that is marked only in part would
  // land in both sets, which is why GroupA must be missing from the second.
  for (const auto& cell : Object("UIPanel_JokerCardChoose")->AllInChildren<Item_ChooseCard>())
    (cell->onlyLackOne->ActiveSelf() ? marked : others).insert(Cards().Find(cell->cardName)->groupName);
  EXPECT_THAT(marked, ElementsAre("GroupA"));
  EXPECT_THAT(others, AllOf(Contains("GroupB"), Not(Contains("GroupA"))));
}

TEST_F(CardPanelsTest, CameraWithoutAMissingPhotoSaysSo) {
  // Only golden photos are still missing, and an ordinary joker can't be exchanged for those.
  for (const auto& [name, card] : Cards().GetCommonCardDic())
    if (!card->isGold) Cards().saveCardDic.Set(name, 1);
  Cards().AddCardByNameAndCount("Joker_Card", 1);
  Panels().ShowUI(std::make_shared<UIPanel_JokerCardChooseData>("Joker_Card"));
  Run(1);
  EXPECT_TRUE(Object("t_Nothing")->ActiveInScene());
  // Turning the filter off brings back the photos that the player owns, so the list is no longer
  // empty.
  Tap("btn_OnlyShowDontHaveCard");
  EXPECT_FALSE(Object("t_Nothing")->ActiveInScene());
}

}  // namespace
}  // namespace tansy
