#include <algorithm>
#include <set>

#include "base/Format.h"
#include "device/NativeSdk.h"
#include "engine/assets/Assets.h"
#include "engine/assets/ContentJson.h"
#include "engine/assets/Texts.h"
#include "engine/files/Files.h"
#include "engine/files/Folders.h"
#include "engine/play/TextCheck.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Toggle.h"
#include "game/board/bags/StorageDefinition.h"
#include "game/board/bags/StoreManager.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/player/PlayerData.h"
#include "game/board/player/UIPanelData_LevelUp.h"
#include "game/board/record/BookSaveSystem.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/rules/MergeController.h"
#include "game/board/tips/UIPanelData_FixSell.h"
#include "game/board/tips/UIPanelData_ShowTip.h"
#include "game/board/tips/UIPanel_FixSell.h"
#include "game/board/tips/UIPanel_ShowTip.h"
#include "game/board/view/UIPanel_Merge.h"
#include "game/book/UIPanel_Collection.h"
#include "game/book/UI_BookToggle_Item.h"
#include "game/events/battle_pass/BattlePassSystem.h"
#include "game/events/cards/CollectCardSystem.h"
#include "game/events/cards/CollectCardSystem_Quillon.h"
#include "game/events/cards/UIPanel_CardTipData.h"
#include "game/events/cards/UIPanel_CollectCardData.h"
#include "game/events/cards/UIPanel_CompleteCardGroupData.h"
#include "game/events/cards/UIPanel_FixChooseData.h"
#include "game/events/cards/parcel/UIPanel_CardTip.h"
#include "game/goals/daily/NewDailyTaskSystem.h"
#include "game/lessons/UI_TutorLayer.h"
#include "game/map/TownTest.h"
#include "game/map/areas/AreaConfig.h"
#include "game/map/skins/SkinConfig.h"
#include "game/map/skins/SkinCustomizePanel.h"
#include "game/orders/customers/TaskOrderSystem.h"
#include "game/profile/achievements/AchievementList.h"
#include "game/profile/achievements/UI_AchievementNotice.h"
#include "game/profile/ranking/UIPanel_Ranking.h"
#include "game/profile/topbar/TopResourceManager.h"
#include "game/shell/panels/TopPopupData.h"
#include "game/shell/popups/ShowRewardsData.h"
#include "game/shell/popups/TextTipSystem.h"
#include "game/shell/popups/UIPanel_Loading.h"
#include "game/shell/wallet/Currencies.h"
#include "game/story/bubbles/BubbleExtension.h"
#include "game/story/bubbles/SpeechBubble.h"
#include "game/story/talk/CloseupConfig.h"
#include "game/story/talk/TalkConfig.h"
#include "game/story/talk/UI_CloseUp.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/tasks/areas/UIPanelData_AreaFinished.h"
#include "game/tasks/areas/UIPanelData_NewAreaLocked.h"
#include "game/tasks/tip/UIPanelData_MainLineTaskTip.h"
#include "game/tasks/tip/UIPanel_MainLineTaskTip.h"
#include "sdk/foundation/bridge/KestrelSdk.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {
namespace {

/// A game after years of play. Every name and number is as long as it can get.
class LongTextsTest : public TownTest {
 protected:
  LongTextsTest() {
    // Remove the notices of new achievements, which would cover the panels.
    NativeSdk::Get()->Games().Earned.Clear();
    PlayerData::SetPlayerName("WWWWWWWWWWWW");
    GameManager::Instance()->playerData->CurrentExpLevel = 99;
    UISystem::Instance().topResourceManager->SetExperienceValue(false);
    Currencies::Add(CurrencyID::Coins, 9'999'999 - Currencies::Coins(), "test", true);
    Currencies::Add(CurrencyID::Gems, 9'999'999 - Currencies::Gems(), "test", true);
    Currencies::Add(CurrencyID::Energy, 9'999 - Currencies::Energy(), "test", true);
    Run(2);
  }

  static void Read(const SceneObject& branch) {
    for (const std::string& problem : TextCheck::FindProblemsInAllLanguages(branch)) ADD_FAILURE() << problem;
  }
  void ReadPanel(const std::shared_ptr<UIPanelDataBase>& request) {
    SCOPED_TRACE(request->UIPrefabName);
    UISystem::Instance().ShowUI(request);
    Run(1);
    Ref<UIPanelBase> panel;
    ASSERT_TRUE(UISystem::Instance().TryGetUI(request->UIPrefabName, panel));
    Read(panel->Object());
    UISystem::Instance().HideUI(request->UIPrefabName);
    Run(1);
  }
  void ReadPanel(const char* name) { ReadPanel(std::make_shared<UIPanelDataBase>(name, UIShowLayer::Popup)); }

  static void InEachLanguage(const std::function<void()>& call) {
    for (const Texts::Language& language : Texts::Languages()) {
      if (!language.enabled) continue;
      Texts::SetLanguage(language.code, Remember::No);
      call();
    }
    Texts::SetLanguage("en", Remember::No);
  }
  /// Shows each of the texts in the label `place`, in every language, and checks that it fits. `terms`
  /// contains the keys of the texts.
  static void Try(const Ref<Text>& place, const std::set<std::string>& terms) {
    EXPECT_GT(terms.size(), 1u);
    InEachLanguage([&] {
      for (const std::string& term : terms) {
        place->SetText(Texts::Get(term));
        Interface::UpdateLayouts();
        const std::string problem = TextCheck::FindProblem(*place);
        EXPECT_EQ(problem, "") << Texts::Current().code << ", " << place->Object().Path() << ": "
                               << place->GetText();
      }
    });
  }
  static std::set<std::string> Terms(const std::string& beginning) {
    std::set<std::string> terms;
    for (const std::string& file : Files::List(Folders::Data() + "/texts", "*.json")) {
      const Json table = ReadContent("texts/" + file);
      if (!table.IsObject()) continue;
      for (const JsonMember& term : table.Members())
        if (term.name.starts_with(beginning)) terms.insert(term.name);
    }
    return terms;
  }
  Ref<Text> Place(std::string_view path) { return Object(path)->Get<Text>(); }

  static MergeMapData& OpenBoard() {
    MergeLevelManager& boards = MergeLevelManager::Instance();
    boards.ShowMergePanelByLevelType(MergeLevelManager::MapName_Main);
    return *boards.CurrentMapData;
  }
  static Ref<UIPanel_Merge> BoardScreen() {
    Ref<UIPanel_Merge> screen;
    EXPECT_TRUE(UISystem::Instance().TryGetUI("UIPanel_Merge", screen));
    return screen;
  }
};

TEST_F(LongTextsTest, TextsFitOnTheTownsButtonsAndSigns) {
  VisitBranch(Screen().Object(), Search::All, [](const SceneObject& object) {
    if (object.Name().starts_with("BTN_")) object.GetNode().Object().SetActive(true);
    return true;
  });
  Object("BTN_ExitDressup")->SetActive(false);
  Run(1);
  Read(Screen().Object());
  Read(UISystem::Instance().topResourceManager->Object());
  Read(Town().Object());
}

TEST_F(LongTextsTest, AchievementAndScoreTextsFit) {
  UI_AchievementNotice::Enqueue("4");
  Run(1);
  const Ref<Text> notice = Place("UI_AchievementNotice/Plate/t_Text");
  for (const AchievementEntry& entry : AchievementList::All()) {
    notice->SetText(entry.line);
    InEachLanguage([&notice] {
      Interface::UpdateLayouts();
      EXPECT_EQ(TextCheck::FindProblem(*notice), "") << Texts::Current().code << ": " << notice->GetText();
    });
  }
  ReadPanel("UIPanel_Achievements");
  Osprey::KestrelSdk::Instance().UpdateLeaderboard("world_exp_rank", 9'999'999);
  ReadPanel("UIPanel_Scores");
}

TEST_F(LongTextsTest, NamesOfLooksFit) {
  const Ref<SkinCustomizePanel> looks = SkinCustomizePanel::Current();
  looks->ChangeClothes("GardenWell");
  looks->SetIndex(2);
  Run(0.6f);
  Read(looks->Object());
  Try(Place("SkinCustomizePanel/Name"), Terms("Skin/"));
}

TEST_F(LongTextsTest, BoardTextsFitWithTheMostExpensiveOrders) {
  TaskOrderSystem& orders = TaskOrderSystem::Instance();
  orders.frenzyDataStruct = {Osprey::Timer::TimerSystem::ServerUtcNow(), 3600, 2};
  orders.currentList.clear();
  for (const TaskOrderType type : {TaskOrderType::TaskCoins, TaskOrderType::frenzy, TaskOrderType::Items,
                                   TaskOrderType::TaskCoins, TaskOrderType::levelUp}) {
    const auto order = std::make_shared<TaskOrder>(99);
    order->orderType = type;
    order->figure_npc = "Figure_Man1";
    if (type != TaskOrderType::levelUp) order->needItems = {{"A_a9", 1}, {"A_b9", 1}};
    order->rewardItem = {"coins", 9999};
    order->timedRewardItems = {{"coins", 9999}, {"gems", 999}, {"energy", 999}};
    orders.currentList.push_back(order);
  }
  StoreManager::Instance().commonGridCount = StorageDefinition::MostGrids();
  MergeMapData& board = OpenBoard();
  for (int i = 0; i < StorageDefinition::MostGrids(); ++i)
    board.AddToStorePackList(MergeItemData::Create("A_a9", {0, 0}));
  Run(2);
  Read(BoardScreen()->Object());
  Try(Place("UI_TaskItem/t_CustomerName"), Terms("Customers/Figure_"));
  Try(Place("UI_TaskItem/t_CustomerName"), Terms("Orders/"));
  Object("UI_TaskItem/t_Words")->SetActive(true);
  Try(Place("UI_TaskItem/t_Words"), Terms("Orders/order_auto_"));
  BattlePassSystem::Instance().BuyGoldVipCB();
  ReadPanel("UIPanel_Store");
}

TEST_F(LongTextsTest, InfoBarTextsFitForEachItem) {
  MergeMapData& board = OpenBoard();
  board.itemDataDict.Clear();
  Run(2);
  const Ref<UIPanel_Merge> screen = BoardScreen();
  const std::vector<Ref<Text>> bar = Object("Row/InfoBar")->AllInChildren<Text>(Search::All);
  for (const auto& [name, thing] : *MergeItemDefinition::TotalDefinitionsDict) {
    const auto item = MergeItemData::Create(name, {1, 1});
    board.ChangeItemData({1, 1}, item, true);
    screen->mergeController->SetCurrentSelectData(item);
    InEachLanguage([&] {
      Frame();
      for (const Ref<Text>& text : bar) {
        if (!text->Object().ActiveInScene() || text->GetText().empty()) continue;
        EXPECT_EQ(TextCheck::FindProblem(*text), "") << Texts::Current().code << ", " << text->GetText();
      }
    });
  }
}

TEST_F(LongTextsTest, NamesAndSentencesFitTheirSharedPlaces) {
  std::set<std::string> things, chains, said, thought;
  for (const auto& [name, thing] : *MergeItemDefinition::TotalDefinitionsDict) {
    if (!thing->ItemName().empty()) things.insert(thing->ItemName());
    if (thing->HasChain()) chains.insert(thing->ChainName());
  }
  for (const auto& [id, line] : CloseupConfig::Current().items)
    (line->closeupType == CloseupType::think ? thought : said).insert(line->text);

  const auto& all = *MergeItemDefinition::TotalDefinitionsDict;
  const auto [name, fromMost] = *std::max_element(all.begin(), all.end(), [](const auto& a, const auto& b) {
    return a.second->originList.size() < b.second->originList.size();
  });
  ReadPanel(std::make_shared<UIPanelData_ShowTip>(name, fromMost->WindowType));
  const auto tip = Show<UIPanel_ShowTip>(
      std::make_shared<UIPanelData_ShowTip>("A_a4", MergeItemDefinition::Find("A_a4")->WindowType));
  Try(tip->t_Name, things);
  Try(tip->lbl_Title, chains);
  Try(Show<UIPanel_FixSell>(std::make_shared<UIPanelData_FixSell>("A_a9"))->T_ItemName, things);

  const Ref<UIPanel_Loading> loading = Show<UIPanel_Loading>();
  Try(loading->text_chat, Terms("Obj/Desc/Loading/Text"));
  for (const Ref<Text>& subtitle : {loading->text_subtitles_mid, loading->text_subtitles_bot})
    Try(subtitle, Terms("Obj/Desc/BeginnerGuide/"));

  Assets::Instantiate("UI_CloseUp", UISystem::Instance().topRootTran);
  Run(0.1f);
  for (const char* const side : {"Left", "Right"}) {
    Try(Place(std::string(side) + "/Frame/Words"), said);
    Try(Place(std::string(side) + "/Frame/Name"), Terms("Obj/Role/Name/"));
  }
  if (!thought.empty()) Try(Place("Left/Thought/Words"), thought);
  Assets::Instantiate("TudorLayer")->Get<UI_TutorLayer>()->SetDialogByKey("Obj/Tutor/Welcome", 0);
  Run(0.1f);
  Try(Place("Guide/Bubble/Words"), Terms("Obj/Tutor/"));
}

TEST_F(LongTextsTest, SpeechBubblesAndTipsFitAtTheScreensEdge) {
  const Ref<SceneObject> head = Scene::Create("Head");
  const Ref<SpeechBubble> bubble = BubbleExtension::GetBubble<SpeechBubble>(head, true);
  for (const float share : {0.05f, 0.95f}) {
    head->GetNode().SetPosition(Camera::Main()->ViewportToWorld({share, 0.5f, 10}));
    for (const std::string& term : Terms("Obj/Talk/")) {
      bubble->Speak(0, term, true, true);
      Run(0.5f);
      Read(bubble->Object());
    }
    // Check the short tips that appear after some taps. Show them at the edge of the screen.
    const Vec3 edge = Camera::Interface()->ViewportToWorld({share, 0.5f, 0});
    for (const char* const term :
         {"Obj/code/Text2", "Obj/code/Text3", "Script/Board_Full", "Script/ItemLocked",
          "Shop/NotEnough/Title", "Obj/code/Backpack/Text1", "Obj/Cloud/Click/Des", "Obj/Set/copyid/Title"})
      InEachLanguage([&] {
        TextTipSystem::Instance().ShowTip(edge, Texts::Get(term));
        Run(0.6f);
        const Ref<SceneObject> tip = Object("UI_TextTip");
        for (const std::string& problem : TextCheck::FindProblems(*tip)) ADD_FAILURE() << problem;
        tip->Destroy();
        Frame();
      });
  }
}

TEST_F(LongTextsTest, StoryTaskTextsFit) {
  std::set<std::string> tasks;
  for (auto& [id, task] : TaskConfig::Current().items) {
    tasks.insert(task->taskDescribe);
    // Open all tasks at the same time.
    TaskItem open = *task;
    open.activeTaskArr.clear();
    task = std::make_shared<const TaskItem>(std::move(open));
  }
  Try(Place("UIPanel_LevelSelect/NextName"), tasks);
  ReadPanel(std::make_shared<UIPanelData_MainLineTaskTip>("Garden_Vegetables"));
  Show<UIPanel_MainLineTaskTip>(std::make_shared<UIPanelData_MainLineTaskTip>("Garden_Vegetables"));
  Try(Place("UIPanel_MainLineTaskTip/text_deccribe"), tasks);
  UISystem::Instance().HideAllUI();
  Run(1);

  User().Reset();
  for (const AreaConfig::AreaRef& area : AreaConfig::Current().items) {
    ReadPanel("UIPanel_AllTask");
    ReadPanel(std::make_shared<UIPanelData_AreaFinished>(area->id));
    ReadPanel(std::make_shared<UIPanelData_NewAreaLocked>(area->id));
    for (const std::string& task : area->finishTasks)
      User().GetTaskInfo(task)->SetStatus(TaskStatus::Finish, false);
  }
}

TEST_F(LongTextsTest, CollectionTextsFit) {
  CollectCardSystem& cards = CollectCardSystem::Instance();
  CollectCardSystem_Quillon::Instance().InitCollectCardSystem();
  size_t missing = 0;
  for (const auto& [name, card] : cards.GetCommonCardDic())
    if (++missing % 7) cards.AddCardByNameAndCount(name, 999);
  cards.AddCardByNameAndCount("Joker_GoldenCard", 1);
  ReadPanel("UIPanel_CardGroup");
  ReadPanel(std::make_shared<UIPanel_CollectCardData>("GroupA"));
  ReadPanel(std::make_shared<UIPanel_CompleteCardGroupData>("GroupA"));
  ReadPanel(std::make_shared<UIPanel_FixChooseData>(true, "Card_A6", true));
  Show<UIPanel_CardTip>(std::make_shared<UIPanel_CardTipData>("Card_A1"));
  Try(Place("UIPanel_CardTip/t_CardName"), Terms("Obj/CollectCards/Card_"));
  UISystem::Instance().HideAllUI();
  Run(1);

  for (const auto& [name, thing] : *MergeItemDefinition::TotalDefinitionsDict)
    BookSaveSystem::SaveData(name, MergeItemDiscoveryState::Discovered);
  const auto book = Show<UIPanel_Collection>();
  for (const auto& [page, bookmark] : book->toggleItems) {
    bookmark->Get<Toggle>()->SetOn(true);
    Run(0.5f);
    Read(book->Object());
  }
  Tap("toggle_Scene");
  Run(0.5f);
  Read(book->Object());
}

TEST_F(LongTextsTest, RewardAndGoalTextsFit) {
  const std::vector<MergeRewardItem> rewards{
      {"coins", 9999}, {"energy", 9999}, {"gems", 9999}, {"Splitter", 99}};
  GameManager::Instance()->playerData->CurrentExpLevel = 98;
  ReadPanel(std::make_shared<UIPanelData_LevelUp>(rewards));
  ReadPanel(std::make_shared<ShowRewardsData>(rewards, "test", "MergeMapConfig", true, nullptr, false));
  ReadPanel(std::make_shared<TopPopupData>(TopResourceType::Exp));

  NewDailyTaskSystem& goals = NewDailyTaskSystem::Instance();
  goals.InitSystem();
  goals.mergeCount = goals.spendGemCount = goals.weekPoint = 9'999;
  goals.spendCoinCount = goals.getCoinCount = 9'999'999;
  ReadPanel("UIPanel_NewDailyTask");

  BattlePassSystem::Instance().BuyGoldVipCB();
  BattlePassSystem::Instance().AddBattlePassScore(99'999);
  ReadPanel("UIPanel_BattlePass_SpaSeason");
  ReadPanel("UIPanel_Setting");

  Phone().Staging = [](NativeSdk::Message& message) {
    if (message.text.starts_with("rank_data_init|"))
      message.text = R"(rank_data_init|{"rank_list": [{"uid": ")" + PlayerData::GetLocalPlayerName() +
                     R"(", "score": 9999999}, {"uid": "MMMMMMMMMMMM", "score": 1}]})";
  };
  Show<UIPanel_Ranking>();
  Run(1);
  Read(*Object("UIPanel_Ranking"));
}

}  // namespace
}  // namespace tansy
