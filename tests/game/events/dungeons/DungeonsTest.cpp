/*
 * Checks the side boards, the story snippets that items unlock, and the exchange stand. The
 * fixture restarts the game with one set of tables for all three, but each test calls the loader
 * of the tables it needs, so the state before loading can be checked too. Story progress decides
 * which side board is open. Snippets and exchanges are kept by singletons that save their own
 * data, and the tests clear or restart these to show that the record comes back.
 */
#include <gmock/gmock.h>

#include "engine/play/TextCheck.h"
#include "game/events/dungeons/Dungeon1Function.h"
#include "game/events/dungeons/DungeonDefinition.h"
#include "game/events/dungeons/DungeonItem.h"
#include "game/events/dungeons/ExchangeSystem.h"
#include "game/events/dungeons/PlotManager.h"
#include "game/events/dungeons/UIPanelData_Plot.h"
#include "game/events/dungeons/UIPanel_Dungeon.h"
#include "game/events/dungeons/UIPanel_Exchange.h"
#include "game/events/dungeons/UIPanel_Plot.h"
#include "game/shell/manager/GameManager.h"
#include "game/story/user/UserModel.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "support/MoreTablesTest.h"

namespace tansy {
namespace {

using ::testing::ElementsAre;
using States = OrderedMap<std::string, DungeonState>;

class DungeonsTest : public MoreTablesTest {
 protected:
  DungeonsTest() {
    // Some rows are incomplete on purpose: Lake has no title, Moon has no area in AreaConfig, one
    // summary row has no DungeonType, and the second row of Dungeon1Function is empty. The loaders
    // must cope with them without losing the good rows.
    RestartWith(R"({
      "AreaConfig": [{"AreaId": "Map_Area1", "order": "1", "finish": ["Garden_Gate"]},
                     {"AreaId": "Map_Dungeon1", "order": "2", "finish": ["Garden_Beds"]},
                     {"AreaId": "Map_Dungeon2", "order": "3", "finish": ["Garden_Hens"]}],
      "MergeDungeonSummary": {"Sheet1": {
        "1": {"DungeonType": "Cave", "State": "conduct", "Title_Key": "Map/Board", "Function": "Tree"},
        "2": {"DungeonType": "Cave", "State": "FINISH", "Title_Key": "Map/Decorate", "Function": ""},
        "3": {"DungeonType": "Lake", "State": "soon"},
        "4": {"DungeonType": "Moon", "State": "conduct"},
        "5": {"State": "conduct"}}},
      "MergeDungeonDrama": {"Sheet1": {
        "1": {"DungeonType": "Cave", "ID": "P1", "Drama": "Map/Board", "DramaTitle": "Map/Board", "UnlockPrefab": "A_a1"},
        "2": {"DungeonType": "Cave", "ID": "P2", "Drama": "Map/Decorate", "DramaTitle": "Map/Board", "UnlockPrefab": "A_a2"},
        "3": {"DungeonType": "Cave", "ID": "P3", "Drama": "Map/Decorate", "DramaTitle": "Map/Board", "UnlockPrefab": "A_a1"},
        "4": {"DungeonType": "MergeMapConfig", "ID": "P4", "UnlockPrefab": "A_a1"}}},
      "Dungeon1Function": {"Sheet1": {"1": {"ID": "1", "RewardNum": "3", "RefreshTime": "86400", "Rate": "soon"}, "2": {}}}})");
  }

  static void ExpectReadable(const UIPanelBase& panel) {
    EXPECT_THAT(TextCheck::FindProblemsInAllLanguages(panel.Object()), ElementsAre());
  }
  static void Finish(const std::string& task) {
    GameManager::Instance()->User->GetTaskInfo(task)->SetStatus(TaskStatus::Finish, false);
  }
};

TEST_F(DungeonsTest, FinishingASideBoardOpensTheNext) {
  EXPECT_EQ(DungeonDefinition::GetCurrentDungeonState(), States())
      << "There must be no side boards before the tables are read.";
  DungeonDefinition::LoadDungeonDefinitions();
  Run(1.1f);
  EXPECT_TRUE(Object("BTN_EnterDungeon")->ActiveInScene())
      << "The button that leads to the side boards is missing.";
  EXPECT_EQ(DungeonDefinition::DungeonDefDic->At("Cave").function, "Tree");
  EXPECT_EQ(DungeonDefinition::DungeonDefDic->At("Lake").GetTitle(DungeonState::conduct), "");
  // The states follow the areas and the story, not the State column: Lake is "soon" in the table
  // but locked here, and Moon is missing although its row says "conduct".
  EXPECT_EQ(DungeonDefinition::GetCurrentDungeonState(),
            (States{{"Cave", DungeonState::conduct}, {"Lake", DungeonState::locked}}));
  const Ref<UIPanel_Dungeon> list = Show<UIPanel_Dungeon>();
  ASSERT_EQ(list->dungeonItemList.size(), 2u);
  ExpectReadable(*list);
  EXPECT_TRUE(list->dungeonItemList[0]->btn_enter->Object().ActiveInScene());
  // Tapping a locked board shows a hint, which must have gone again one second later.
  Tap(list->dungeonItemList[1]->btn_lock->Object());
  EXPECT_TRUE(list->dungeonItemList[1]->btn_lockTipsText->Object().ActiveInScene());
  Run(1);
  EXPECT_FALSE(list->dungeonItemList[1]->btn_lockTipsText->Object().ActiveInScene());

  // Garden_Beds is the last task of the area Map_Dungeon1. Finishing it ends Cave and opens Lake,
  // which is next in order.
  Finish("Garden_Beds");
  EXPECT_EQ(DungeonDefinition::GetCurrentDungeonState(),
            (States{{"Cave", DungeonState::finished}, {"Lake", DungeonState::conduct}}));
  EXPECT_EQ(DungeonDefinition::GetDungeonState("Moon"), DungeonState::none)
      << "A side board without an area on the map must have no state.";
}

TEST_F(DungeonsTest, ItemUnlocksItsStorySnippetsOnce) {
  PlotDefinition::Init();
  PlotManager& plots = PlotManager::Instance();
  // Neither call may add anything. The first has a matching row, P4, but its type is
  // MergeMapConfig; the second names a type without rows.
  plots.TryAddPlotId("MergeMapConfig", "A_a1");
  plots.TryAddPlotId("Nowhere", "A_a1");
  EXPECT_THAT(plots.plotList, ElementsAre());
  plots.TryAddPlotId("Cave", "A_a2");
  // A_a1 unlocks two snippets, P1 and P3, in the order of the table. The repeated call must not
  // add them twice.
  plots.TryAddPlotId("Cave", "A_a1");
  plots.TryAddPlotId("Cave", "A_a1");
  // Only the list in memory is emptied, so what LoadData() brings back must have been saved when
  // the snippets were added.
  plots.plotList.clear();
  plots.LoadData();
  EXPECT_THAT(plots.plotList, ElementsAre("P2", "P1", "P3"));
  // The data follows the order of unlocking, P2, P1, P3. In the order of the table, entry 1 would
  // be P2 with the prefab A_a2.
  EXPECT_EQ(plots.TryGetPlotDataByDungeonType("Cave").at(1).unlockPrefab, "A_a1");
  EXPECT_TRUE(plots.TryGetPlotDataByDungeonType("Nowhere").empty());
  Run(1);
  Ref<UIPanel_Plot> panel;
  // The test never shows this panel itself; it must have opened because of the new snippets.
  ASSERT_TRUE(UISystem::Instance().TryGetUI("UIPanel_Plot", panel));
  EXPECT_EQ(panel->plotDefinitionList.size(), 3u);
}

TEST_F(DungeonsTest, StorySnippetsCanBePagedThrough) {
  PlotDefinition::Init();
  PlotManager::Instance().plotList = {"P2", "P1"};
  const auto panel = Show<UIPanel_Plot>(std::make_shared<UIPanelData_Plot>("Cave"));
  EXPECT_EQ(panel->curIndex, 0);
  ExpectReadable(*panel);
  // The left button goes forward in the list, from 0 to 1, and the right button goes back to P2.
  Tap(panel->Btn_TweenLeft->Object());
  EXPECT_EQ(panel->curIndex, 1);
  Tap(panel->Btn_TweenRight->Object());
  EXPECT_EQ(panel->plotDefinitionList.at(static_cast<size_t>(panel->curIndex)).plotId, "P2");

  PlotManager::Instance().plotList.clear();
  UISystem::Instance().HideUI(panel);
  Run(1);
  const auto empty = Show<UIPanel_Plot>(std::make_shared<UIPanelData_Plot>("Cave"));
  Tap(empty->Btn_TweenLeft->Object());
  // An empty list is marked by the index -1, and paging must leave it there instead of moving to
  // an entry that doesn't exist.
  EXPECT_EQ(empty->curIndex, -1);
}

TEST_F(DungeonsTest, ExchangeStandPaysAndKeepsItsRecord) {
  Dungeon1Function::Init();
  // The empty row is skipped, while the unreadable Rate of the first row doesn't cost the row its
  // other values.
  ASSERT_EQ(Dungeon1Function::Definitions->size(), 1u);
  EXPECT_EQ(Dungeon1Function::Definitions->front().RewardNum, 3);
  // Fetches the stand anew on each use, so that no reference is held across the restart below.
  const auto stand = []() -> ExchangeSystem& { return ExchangeSystem::Instance(); };
  EXPECT_FALSE(stand().IsHaveRedPoint());
  // Entry 1 asks for 50 items that the player lacks, and entry 2 asks for none. The red point is
  // therefore lit by entry 2 alone and goes out once that is exchanged.
  stand().exchangeDatasList = {{"1", {"A_a9", 50, ""}, {"gems", 5, ""}},
                               {"2", {"A_a9", 0, ""}, {"gems", 1, ""}}};
  stand().refreshTime = Osprey::Timer::TimerSystem::ServerUtcNow().AddDays(1);
  EXPECT_TRUE(stand().IsHaveRedPoint());
  stand().ExchangeItem(stand().exchangeDatasList[1]);
  EXPECT_FALSE(stand().IsHaveRedPoint());
  stand().SaveTime();
  const Json cloud = stand().GetSaveDataToFirestore();

  Restart();
  stand().InitSystem();
  EXPECT_EQ(stand().GetRewardCount(), 1);
  ExpectReadable(*Show<UIPanel_Exchange>());
  // Empties the stand under the open panel, which has to notice this by itself within about a
  // second.
  stand().exchangeDatasList.clear();
  Run(1.1f);
  EXPECT_FALSE(UISystem::Instance().HasUI()) << "The panel must close when the stand has no more entries.";
  stand().SetSaveDataFromFirestore(cloud);
  // The copy was made after the exchange, so it brings back entry 1 with its price of 50 and the
  // count of one exchange.
  EXPECT_EQ(stand().exchangeDatasList.at(0).needItem.num, 50);
  EXPECT_EQ(stand().GetRewardCount(), 1);
  // NeedNum isn't a number and the other fields are missing, yet the entry must still be read with
  // its ID.
  stand().SetSaveDataFromFirestore(
      Json::Parse(R"({"exchangeDatasList": [{"SaveID": "3", "NeedNum": "many"}]})"));
  EXPECT_EQ(stand().exchangeDatasList.at(0).saveID, "3");
}

}  // namespace
}  // namespace tansy
