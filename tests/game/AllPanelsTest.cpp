#include <set>

#include "engine/assets/Template.h"
#include "engine/play/TextCheck.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Image.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "game/board/player/PlayerData.h"
#include "game/economy/gifts/CombinatieGiftManager.h"
#include "game/economy/gifts/GiftPackageManager.h"
#include "game/economy/gifts/PushGiftManager.h"
#include "game/economy/oneandone/OneAndOneGiftPack.h"
#include "game/events/bingo/ChessboardManager.h"
#include "game/events/cards/CollectCardSystem.h"
#include "game/events/cards/CollectCardSystem_Quillon.h"
#include "game/events/cards/UIPanelData_ChooseNow.h"
#include "game/events/cards/UIPanel_JokerCardChooseData.h"
#include "game/events/cards/album/PageView.h"
#include "game/events/dungeons/ExchangeSystem.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/orders/customers/TaskOrderSystem.h"
#include "game/profile/topbar/TopResourceManager.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/popups/ShowRewardsData.h"
#include "game/shell/popups/UIPanelData_LoginTip.h"
#include "game/shell/popups/UI_InfoText.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "support/GameTest.h"

namespace tansy {
namespace {

/// Returns a request to show the panel. Some panels need data in their request, such as a text or rewards.
std::shared_ptr<UIPanelDataBase> RequestFor(const std::string& name) {
  const std::vector<MergeRewardItem> rewards{{"coins", 5}, {"energy", 1}};
  if (name == "UIPanel_LoginTip")
    return std::make_shared<UIPanelData_LoginTip>("Title", "What happened", "Fine", nullptr);
  if (name == "UI_InfoText") return std::make_shared<UI_InfoTextData>("What this is for");
  if (name == "UIPanel_ShowRewards")
    return std::make_shared<ShowRewardsData>(rewards, "test", "MergeMapConfig", true, nullptr, false);
  if (name == "UIPanel_ChooseNow") return std::make_shared<UIPanelData_ChooseNow>("Joker_Card");
  if (name == "UIPanel_JokerCardChoose") return std::make_shared<UIPanel_JokerCardChooseData>("Joker_Card");
  // The battle pass has templates of its own for each season.
  const std::string inSeason = name + "_SpaSeason";
  return std::make_shared<UIPanelDataBase>(Template::FindFile(inSeason) ? inSeason : name,
                                           UIShowLayer::Popup);
}

class AllPanelsTest : public GameTest {
 protected:
  AllPanelsTest() {
    // Start a rush of special orders. One of the panels shows it, and would otherwise close immediately.
    TaskOrderSystem::Instance().frenzyDataStruct = {Osprey::Timer::TimerSystem::ServerUtcNow(), 3600, 2};
    // Put a gift pack on offer, because some panels need one to show.
    GiftPackageManager::Instance().GiftIndexList = {1};
    GiftPackageManager::Instance().PushNextGiftData();
    PushGiftManager::Instance().hasGift = true;
    CombinatieGiftManager& three = CombinatieGiftManager::Instance();
    const DateTime now = Osprey::Timer::TimerSystem::ServerUtcNow();
    three.curCombinatieGift = std::make_shared<CombinatieGiftManager::CombinatieGift>(
        CombinatieGiftManager::CombinatieGift{true, 1, now, now.AddDays(1), 7, {{"coins", 5}}, {}, {}});
    three.isInit = true;
    three.InitPayInfo();
    OneAndOneGiftPack::Instance().endTime = now.AddDays(1);
    OneAndOneGiftPack::Instance().hasPackOpen = true;
    ExchangeSystem::Instance().exchangeDatasList.emplace_back();
    ExchangeSystem::Instance().refreshTime = now.AddDays(1);
    ChessboardManager::Instance().ChessBoardEndTime = now.AddDays(1);
    GameManager::Instance()->playerData->CurrentExpLevel = 8;
    CollectCardSystem_Quillon::Instance().InitCollectCardSystem();
    CollectCardSystem::Instance().AddCardByNameAndCount("Joker_Card", 1);
  }

  /// Shows each panel of the game, calls `look` with it, and hides it again.
  void ForEachPanel(const std::function<void(const Ref<UIPanelBase>&)>& look) {
    // These panels are never requested: they are always in the scene, or are shown in another way.
    const std::set<std::string_view> others{
        "UIPanel_LevelSelect", "TopResourceManager", "UIPanel_TransitionAnimation", "UI_TextTip",
        // Parts of the shop's panel.
        "UI_Shop_NormalItem", "UI_Shop_DailyGiftPackage", "UI_Shop_NoEnergyPackage", "UI_Shop_Energy"};
    UISystem& panels = UISystem::Instance();
    int count = 0;
    const std::vector<ComponentType*> types = ComponentType::All();
    for (const ComponentType* type : types) {
      const std::unique_ptr<Component> sample(type->make ? type->make() : nullptr);
      if (!dynamic_cast<const UIPanelBase*>(sample.get()) || others.contains(type->name)) continue;
      const std::string name(type->name);
      SCOPED_TRACE(name);
      const std::shared_ptr<UIPanelDataBase> request = RequestFor(name);
      panels.ShowUI(request);
      Run(1);
      Ref<UIPanelBase> panel;
      if (panels.TryGetUI(request->UIPrefabName, panel) && panel->Object().ActiveInScene())
        look(panel);
      else
        ADD_FAILURE() << "The panel was not shown.";
      panels.HideUI(request->UIPrefabName);
      Run(1);
      EXPECT_FALSE(panels.HasUI()) << "The panel was not hidden.";
      ++count;
    }
    EXPECT_GT(count, 4);
  }
};

/// Returns how much of the picture takes taps for the button, from 0 to 1.
float ShareThatTakesTaps(const Image& picture, const Button& button) {
  const auto takes = [&button](Vec3 place) {
    return std::ranges::any_of(button.Object().AllInChildren<Graphic>(Search::All), [&](const auto& graphic) {
      return graphic->CatchesTaps() && graphic->Contains(Vec2(graphic->GetNode().ToLocal(place)));
    });
  };
  const Area area = picture.GetRect()->LocalArea();
  int hits = 0;
  constexpr int steps = 6;
  for (int i = 0; i < steps * steps; ++i) {
    const Vec2 share((static_cast<float>(i % steps) + 0.5f) / steps,
                     (static_cast<float>(i / steps) + 0.5f) / steps);
    hits += takes(
        picture.GetNode().ToWorld(Vec3(area.x + share.x * area.width, area.y + share.y * area.height, 0)));
  }
  return static_cast<float>(hits) / (steps * steps);
}

/// Players tap what they see, so a button has to react wherever its pictures are.
void ExpectPicturesTakeTaps(const SceneObject& screen) {
  for (const Ref<Button>& button : screen.AllInChildren<Button>(Search::All)) {
    // The mist around this button isn't part of it.
    if (button->Name() == "btn_lock") continue;
    for (const Ref<Image>& picture : button->Object().AllInChildren<Image>(Search::All)) {
      if (!picture->GetSprite() || picture->GetRect()->LocalArea().width < 60) continue;
      EXPECT_GT(ShareThatTakesTaps(*picture, *button), 0.65f)
          << picture->Object().Path() << " sticks out of its button. Widen the button's `hitMargins`.";
    }
  }
}

/// `ForEachPanel` checks that each panel is shown and hidden, and `EngineTest` that no error is logged. The
/// test itself only checks that lists can be scrolled.
TEST_F(AllPanelsTest, EachPanelShowsAndHidesWithoutErrors) {
  ForEachPanel([](const Ref<UIPanelBase>& panel) {
    for (const Ref<ScrollView>& list : panel->Object().AllInChildren<ScrollView>()) {
      // Don't check lists that show one page at a time: they have no gaps between their cells.
      if (list->Object().Get<PageView>()) continue;
      const Ref<Graphic> ground = list->Object().Get<Graphic>();
      EXPECT_TRUE(ground && ground->CatchesTaps())
          << "Dragging between two rows doesn't scroll " << list->Name();
    }
  });
}

TEST_F(AllPanelsTest, EveryTextIsReadableInEveryLanguage) {
  ForEachPanel([](const Ref<UIPanelBase>& panel) {
    // A panel without a template isn't part of the game yet. Its generated layout is only meant for trying it
    // out.
    if (!Template::FindFile(panel->Object().Name())) return;
    for (const std::string& problem : TextCheck::FindProblemsInAllLanguages(panel->Object()))
      ADD_FAILURE() << problem;
  });
}

TEST_F(AllPanelsTest, PicturesOfButtonsTakeTapsAnywhere) {
  ExpectPicturesTakeTaps(UISystem::Instance().topResourceManager->Object());
  ExpectPicturesTakeTaps(GameManager::Instance()->uIPanel_LevelSelect->Object());
  ForEachPanel([](const Ref<UIPanelBase>& panel) { ExpectPicturesTakeTaps(panel->Object()); });
}

}  // namespace
}  // namespace tansy
