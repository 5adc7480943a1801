/*
 * Checks how the player decorates the town: trying on a look, confirming or leaving, the marks
 * above the places, and the badge for new decorations. A look is first owned through
 * DressupSystem, then tried on in a panel that is opened from a mark, and saved only when the
 * player confirms. Until then the map shows a look that isn't the saved one, so the tests read
 * both. TryOn needs a finished gate and a second look for it, which each test has to provide
 * first.
 */
#include "engine/input/Input.h"
#include "game/events/dress_up/DressUpActiveConfig.h"
#include "game/map/TownTest.h"
#include "game/map/areas/AreaConfig.h"
#include "game/map/decorations/DressupSystem.h"
#include "game/map/objects/MapIndicatorObject.h"
#include "game/map/skins/SkinCustomizePanel.h"
#include "game/map/skins/SkinStatus.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"
#include "sdk/foundation/core/SaveUtils.h"

namespace tansy {
namespace {

using Osprey::SaveData::SaveUtils;

class ChangeDressTest : public TownTest {
 protected:
  // This is the look on the map, which includes one that is only being tried on.
  // DressupSystem::GetDressIndex gives the chosen one.
  static int32_t Look() { return Thing("Garden_Gate").CurrentSkinIndex(); }
  static bool IsOpen() {
    Ref<UIPanelBase> panel;
    return UISystem::Instance().TryGetUI(Consts::UIPanel_ChangeDress, panel);
  }
  // Goes by the scale, because stars that have been shrunk to nothing don't count as shown.
  bool ShowsStars() { return Object("WorldUI_TaskPoint/StarBg")->GetNode().LocalScale().x > 0; }
  /// Finishes the tasks for the gate and the beds, gives the player another look for the gate, and shows the
  /// places that can be decorated.
  void OpenDecorations() {
    SaveUtils::SetBool(Consts::SaveKey_Tutorial_FirstCompeleteMapTask2, true);
    for (const char* task : {"Garden_Gate", "Garden_Beds"}) Finish(task);
    DressupSystem::Instance().GetDress("Dress_Garden_Gate_1");
    Run(1);
    Tap("BTN_Decorate");
    Run(1);
  }
  /// Opens the panel in which the player chooses a look for the gate. Selects the new look without confirming
  /// it.
  void TryOn() {
    // The camera starts away from the gate, so the button for decorating has to bring the mark
    // into view by itself.
    Screen().CameraMoveToPoint(Thing("Mill_House").GetNode().Position(), 0);
    Run(0.5f);
    Tap("BTN_Decorate");
    Run(1);
    const Ref<SceneObject> mark = Object("Garden_Gate/WorldUI_DressPoint");
    // A failed ASSERT only leaves this helper. The test that called it goes on.
    ASSERT_TRUE(Eye::Sees(*mark)) << "The mark for choosing another look isn't visible.";
    const Vec3 place = mark->GetNode().Position();
    // The camera is put 1.5 units to the side, so the check below proves that the tap on the mark
    // centred the view on it again.
    Screen().CameraMoveToPoint(place + Vec3(1.5f, 0, 0), 0);
    Frame();
    Tap(*mark);
    Run(1);
    ASSERT_TRUE(IsOpen());
    EXPECT_NEAR(View().GetCamera()->GetNode().Position().x, place.x, 0.1f);
    Tap("DressGroup/Dress_Garden_Gate_1");
    // The new look is already visible on the gate, although nothing has been confirmed.
    ASSERT_EQ(Look(), 1);
    ASSERT_FALSE(ShowsStars());
  }
};

TEST_F(ChangeDressTest, DecorationChangesOnlyWhenThePlayerConfirms) {
  // Mark the first tutorials as finished. The back key doesn't work before that.
  SaveUtils::SetBool(Consts::SaveKey_Tutorial_FirstCompeleteMapTask2, true);
  // The index of the default look is 0, while the skin status still holds -1 because no look has
  // been set there.
  EXPECT_EQ(DressupSystem::Instance().GetDressIndex("Garden_Gate"), 0);
  EXPECT_EQ(User().GetSkinStatus("GardenGate")->CurrSkin(), -1)
      << "Reading the index of the look has changed the look.";
  Finish("Garden_Gate");
  // The reward of the area contains the second look for the gate, which TryOn selects.
  GameManager::Instance()->Give(
      {.rewards = AreaConfig::Current().GetItem("Map_Area1")->ItemRewardList, .show = RewardShow::Nothing});
  Run(1);

  const std::pair<const char*, std::function<void()>> waysOut[] = {
      {"the cross", [this] { Tap("UIPanel_ChangeDress/btnClose"); }},
      {"the back key", [] { Input::PressBack(); }},
      {"another panel",
       [this] {
         // The other panel closes again before the checks, and the panel for the gate must not
         // come back after it.
         UISystem::Instance().ShowUI(Consts::UIPanel_AllTask, UIShowLayer::Popup);
         Run(1);
         UISystem::Instance().HideUI(Consts::UIPanel_AllTask);
       }},
  };
  // Each way out has to restore look 0 and end the decorating, which also lets the next round
  // start from the same state.
  for (const auto& [name, leave] : waysOut) {
    SCOPED_TRACE(name);
    TryOn();
    EXPECT_TRUE(Screen().IsDecorating()) << "People would talk while the player looks at the decoration.";
    leave();
    Run(1);
    EXPECT_FALSE(IsOpen());
    EXPECT_FALSE(Screen().IsDecorating());
    EXPECT_EQ(Look(), 0);
    EXPECT_TRUE(ShowsStars());
  }

  TryOn();
  Tap("UIPanel_ChangeDress/btnSure");
  Run(1);
  EXPECT_FALSE(IsOpen());
  // Restarting the game shows that the confirmed look was saved and not just displayed.
  Kill();
  Run(1);
  EXPECT_EQ(Look(), 1);
  EXPECT_EQ(DressupSystem::Instance().GetDressIndex("Garden_Gate"), 1);
  EXPECT_TRUE(DressupSystem::Instance().IsOwnDress("Garden_Gate", 1));
}

TEST_F(ChangeDressTest, NothingElseOpensWhileDecorating) {
  OpenDecorations();
  const Vec2 beds = MiddleOf(*Object("Garden_Beds/Collider"));
  // The finger stays down for a whole second, which makes this a long press and not a tap.
  Input::Press(0, beds);
  Run(1);
  Input::Release(0, beds);
  Run(1);
  EXPECT_FALSE(SkinCustomizePanel::Current()->IsShow())
      << "The panel for looks opened while the player was choosing decorations.";
  Tap("BTN_ExitDressup");
  Run(1);
  EXPECT_FALSE(UISystem::Instance().HasUI());
  EXPECT_TRUE(ShowsStars());
}

TEST_F(ChangeDressTest, MarksAlsoOpenLooksForCoins) {
  OpenDecorations();
  const Ref<SceneObject> mark = Object("Garden_Beds/WorldUI_DressPoint");
  Screen().CameraMoveToPoint(mark->GetNode().Position(), 0);
  Frame();
  Tap(*mark);
  Run(1);
  // The beds open the panel for looks that cost coins, while the mark on the gate leads to
  // UIPanel_ChangeDress.
  EXPECT_TRUE(SkinCustomizePanel::Current()->IsShow());
  // Cancelling ends the decorating too, so the player doesn't have to leave it separately.
  SkinCustomizePanel::Current()->OnClickCancel();
  Run(1);
  EXPECT_FALSE(Screen().IsDecorating());
  EXPECT_TRUE(ShowsStars());
}

TEST_F(ChangeDressTest, DecorateButtonShowsAfterTheFirstFinishedArea) {
  const auto hasButton = [] {
    // The button is brought up to date before each reading, because finishing a task in this test
    // doesn't have to do so.
    Screen().CheckHaveDress();
    return Screen().BTN_Decorate->Object().ActiveSelf();
  };
  // The check comes before each task is finished, so the last one runs with a single task left.
  for (const std::string& task : AreaConfig::Current().GetItem("Map_Area1")->finishTasks) {
    EXPECT_FALSE(hasButton()) << "The button for decorations is already shown before the task " << task;
    Finish(task);
  }
  EXPECT_TRUE(hasButton())
      << "The button must appear as soon as the area is finished, before its reward is claimed.";
}

TEST_F(ChangeDressTest, ChristmasSkinHasItsPlaceInTheTown) {
  const std::string look = std::to_string(DressUpActiveConfig::ChristmasSkin);
  EXPECT_TRUE(Town().Area0()->GetNode().FindChild("MapArea_Skin/Skin_" + look));
}

TEST_F(ChangeDressTest, ReloadedMapGetsNewMarks) {
  DressupSystem::Instance().GetDress("Dress_Garden_Gate_1");
  Screen().ShowAllMapDressPoint();
  Run(1);
  const Ref<BraeEnvController> scene = *BraeEnvController::current;
  scene->UnLoadMap(MapType::House);
  // The marks went away with the old map and no new one is loaded yet, so there is nothing to
  // attach them to.
  EXPECT_NO_THROW(Screen().ShowAllMapDressPoint());
  Run(0.1f);
  scene->Start(scene->LoadMap());
  Run(0.1f);
  Screen().ShowAllMapDressPoint();
  Screen().RefreshAllTaskInMap();
  Run(0.1f);
  // The gate is looked up only after the reload, because a node found earlier would belong to the
  // old map.
  const Ref<Node> gate = Town().GetMapIndicatorObject("Garden_Gate")->GetNode();
  EXPECT_TRUE(gate->FindChild("WorldUI_DressPoint"));
  EXPECT_TRUE(gate->FindChild("WorldUI_TaskPoint"));
}

TEST_F(ChangeDressTest, NewDecorationIsMarkedUntilThePaletteIsOpened) {
  Finish("Garden_Gate");
  // The suits of a dress-up event read the chosen look of each place, which saves the default look.
  DressupSystem::Instance().GetDressIndex("Garden_Gate");
  DressupSystem::Instance().GetDress("Dress_Garden_Gate_1");
  Run(2);
  EXPECT_TRUE(Object("BTN_Decorate/Badge")->ActiveInScene());
  // The beds get a mark as well, but no new look, so they must not be pointed out.
  Finish("Garden_Beds");
  TryOn();
  const auto isPointedOut = [this](const std::string& place) {
    return Object(place + "/WorldUI_DressPoint/DressBg/RedPoint")->ActiveSelf();
  };
  EXPECT_TRUE(isPointedOut("Garden_Gate"));
  EXPECT_FALSE(isPointedOut("Garden_Beds"));
  Tap("UIPanel_ChangeDress/btnClose");
  Run(2);
  // Opening the palette was enough to clear the badge, even though the look was not confirmed.
  EXPECT_FALSE(Object("BTN_Decorate/Badge")->ActiveInScene());

  DressupSystem::Instance().GetDress("Dress_Garden_Gate_1");
  EXPECT_TRUE(DressupSystem::Instance().HasNews());
  // The restored save owns no looks at all, so the news about the gate has to go with the look.
  DressupSystem::Instance().SetSaveDataFromFirestore({{"ownIndexDict", "{}"}});
  EXPECT_FALSE(DressupSystem::Instance().HasNews()) << "The restored town doesn't own the decoration.";
}

}  // namespace
}  // namespace tansy
