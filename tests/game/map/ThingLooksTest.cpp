/*
 * Plays the town with simulated fingers and time steps to check the choice of looks: what opens
 * it, what confirming or cancelling leaves behind, and what a restart or a reloaded save keeps.
 * The central path builds a thing with Finish, opens the panel with Hold, picks an entry with
 * TapLook and leaves through a button, after which ExpectFreeMap checks that the map has control
 * again. Guides, popups and new areas are set against an open panel or a running press. The last
 * tests skip the panel and check built things, their animations and the configuration tables
 * directly.
 */
#include <gmock/gmock.h>

#include "engine/assets/Assets.h"
#include "engine/assets/Texts.h"
#include "engine/core/Scene.h"
#include "engine/effects/Animator.h"
#include "engine/effects/SkeletalAnim.h"
#include "engine/input/Input.h"
#include "game/map/TownTest.h"
#include "game/map/characters/MapCharactorObject.h"
#include "game/map/decorations/DressGroupDefinition.h"
#include "game/map/decorations/DressupSystem.h"
#include "game/map/objects/MapObjectConfig.h"
#include "game/map/objects/MapSwitchObject.h"
#include "game/map/skins/EditorPressProgress.h"
#include "game/map/skins/SkinConfig.h"
#include "game/map/skins/SkinCustomizePanel.h"
#include "game/map/skins/SkinStatus.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/popups/UI_TextTip.h"
#include "game/shell/wallet/Currencies.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/tutorials/Tutorial.h"
#include "game/story/tutorials/TutorialManager.h"
#include "sdk/foundation/core/SaveUtils.h"

namespace tansy {
namespace {

using Osprey::SaveData::SaveUtils;
using ::testing::ElementsAre;

/// Tests the choice of looks for things that the player has built.
class ThingLooksTest : public TownTest {
 protected:
  /// Presses and holds a thing. Hides the town's people in the meantime, because the touch would hit a person
  /// who stands in front of it.
  void Hold(const std::string& id, float seconds = 0.9f) {
    const auto people = Town().Charactors;
    for (const auto& [name, one] : people) one->Object().SetActive(false);
    View().ViewTarget(Thing(id).GetNode(), 0);
    Run(0.5f);
    // The place is measured after the half second above, once the view has moved to the thing. A
    // finger put down at an older place would miss it.
    const Vec2 finger = MiddleOf(*Object(id + "/Collider")) + Vec2(0, 30);
    Input::Press(0, finger);
    // The default of 0.9 seconds is long enough to open the looks. The first test passes 0.5
    // seconds as a press that must not open them.
    Run(seconds);
    Input::Release(0, finger);
    for (const auto& [name, one] : people) one->Object().SetActive(true);
    Run(0.6f);
  }
  static bool IsOpen() { return SkinCustomizePanel::Current()->IsShow(); }
  /// Checks that `built`, a thing in the town, looks like `painted`, a new copy of its template. If a part
  /// has an animator, only its scale is compared, because the part keeps moving.
  static void ExpectAlike(const SceneObject& painted, const SceneObject& built) {
    // The function calls itself for the children, so these traces pile up and a failure deep in a
    // building names each parent above it.
    SCOPED_TRACE(built.Path());
    for (const Ref<Node>& part : painted.GetNode().Children()) {
      const Ref<Node> same = built.GetNode().FindChild(part->Object().Name());
      // A missing part ends only this call. The remaining siblings are skipped, but the level
      // above goes on with its next part.
      ASSERT_TRUE(same) << part->Object().Name();
      EXPECT_LT(glm::distance(same->LocalScale(), part->LocalScale()), 1e-3f) << part->Object().Name();
      // Leaves before the recursion as well, so the children of an animated part are not compared
      // at all.
      if (part->Object().Get<Animator>()) continue;
      EXPECT_LT(glm::distance(same->LocalPosition(), part->LocalPosition()), 1e-2f) << part->Object().Name();
      const Ref<Drawable> look = part->Object().Get<Drawable>(), now = same->Object().Get<Drawable>();
      if (look) {
        EXPECT_NEAR(now->Alpha(), look->Alpha(), 1e-3f) << part->Object().Name();
      }
      ExpectAlike(part->Object(), same->Object());
    }
  }
  static std::string Puppets() {
    return Thing("Market_Puppets").CurrSkin()->GetInChildren<SkeletalAnim>(Search::All)->CurrentAnimation();
  }
  // Counts the entries shown in the panel, not the looks of the skin. If a group offers only the
  // looks 0, 2 and 3, index 1 picks look 2.
  void TapLook(size_t index) { Tap(Object("Looks/Holder")->GetNode().Children()[index]->Object()); }
  void ExpectFreeMap() {
    Run(1);
    EXPECT_FALSE(IsOpen());
    EXPECT_EQ((*BraeEnvController::current)->Status(), BraeEnvStatus::Normal);
    EXPECT_TRUE(View().Operable());
  }
};

TEST_F(ThingLooksTest, HoldingAFingerOnAThingOpensItsLooks) {
  Hold("Garden_Well");
  EXPECT_FALSE(IsOpen()) << "The choice of looks opened for a thing that isn't built.";
  Finish("Garden_Well");
  Run(2);
  // A guide would take the next press for itself, so it has to be gone before the length of the
  // press can be tested.
  if (const Ref<Tutorial> guide = TutorialManager::Current()->Tutorial()) guide->Stop();
  Hold("Garden_Well", 0.5f);
  EXPECT_FALSE(IsOpen()) << "The choice of looks opened although the finger was lifted too early.";

  Hold("Garden_Well");
  ASSERT_TRUE(IsOpen());
  TapLook(2);
  EXPECT_EQ(Thing("Garden_Well").CurrentSkinIndex(), 2);
  Tap("SkinCustomizePanel/btn_Cancel");
  ExpectFreeMap();
  // The tap on entry 2 changed the thing at once, as a preview. Cancelling must bring back the
  // look that was stored, here 0.
  EXPECT_EQ(Thing("Garden_Well").CurrentSkinIndex(), 0);

  Hold("Garden_Well");
  ASSERT_TRUE(IsOpen());
  TapLook(1);
  Tap("SkinCustomizePanel/btn_Confirm");
  ExpectFreeMap();
  // The test itself doesn't save between the confirmation and Kill, so the game has to store look
  // 1 on its own.
  Kill();
  Run(1);
  EXPECT_EQ(Thing("Garden_Well").CurrentSkinIndex(), 1);

  Hold("Garden_Well");
  ASSERT_TRUE(IsOpen());
  TapLook(2);
  // Mark the first tutorials as finished. The back key doesn't work before that.
  SaveUtils::SetBool(std::string(Consts::SaveTutorial_Prefix) + "FirstCompeleteMapTask2", true);
  Input::PressBack();
  Run(1);
  Tap("UIPanel_ExitGame/btn_cancel");
  Run(1);
  EXPECT_TRUE(IsOpen()) << "The choice of looks must stay open when the player decides not to quit.";
  EXPECT_GT(std::abs(GameManager::Instance()->uIPanel_LevelSelect->RightBar->AnchoredPos().x), 100)
      << "The buttons of the town cover the choice of looks.";
  Tap("SkinCustomizePanel/btn_Cancel");
  ExpectFreeMap();
  EXPECT_EQ(Thing("Garden_Well").CurrentSkinIndex(), 1);
  EXPECT_FALSE(UISystem::Instance().HasUI());
}

TEST_F(ThingLooksTest, LookWithAPriceIsPaidForOnce) {
  const int price = SkinConfig::Current().GetItem("GardenCottage", 1)->coinCost;
  ASSERT_GT(price, 0);
  // Sets the balance to one coin less than the price, whatever it was. With a price of 50 and 20
  // coins, 29 are added, which makes 49.
  Currencies::Add(CurrencyID::Coins, price - 1 - Currencies::Coins(), "", false);
  Finish("Garden_Cottage");
  Hold("Garden_Cottage");
  ASSERT_TRUE(IsOpen());
  TapLook(1);
  Tap("SkinCustomizePanel/btn_Confirm");
  EXPECT_TRUE(IsOpen()) << "The panel must stay open if the player can't pay for the look.";
  EXPECT_FALSE(Scene::FindFirst<UI_TextTip>()) << "A look that is too expensive must not show a message.";
  EXPECT_EQ(Currencies::Coins(), price - 1);
  // The balance is now price - 1 + 8, so exactly 7 coins are left after the purchase.
  Currencies::Add(CurrencyID::Coins, 8, "", false);
  Tap("SkinCustomizePanel/btn_Confirm");
  ExpectFreeMap();
  // Look 1 is paid for by now. Choosing it again, or coming back to it from look 0, must leave the
  // 7 coins alone.
  for (const int32_t look : {1, 0, 1}) {
    Hold("Garden_Cottage");
    TapLook(static_cast<size_t>(look));
    Tap("SkinCustomizePanel/btn_Confirm");
    ExpectFreeMap();
    EXPECT_EQ(Thing("Garden_Cottage").CurrentSkinIndex(), look);
    EXPECT_EQ(Currencies::Coins(), 7);
  }
}

TEST_F(ThingLooksTest, GroupOffersOnlyTheLooksOfThisRun) {
  SkinGroupItem group{.id = "Houses"};
  // Look 1 is missing from the list, so the second entry of the panel stands for look 2.
  group.GenerateAllIndexGroups({0, 2, 3}, {});
  SkinConfig::Current().groupItems.Set(group.id, std::make_shared<const SkinGroupItem>(group));
  SkinConfig::Current()._skinIdToGroupId.Add("GardenWell", group.id);
  Finish("Garden_Well");
  TutorialManager::Current()->Tutorial()->Stop();
  Hold("Garden_Well");
  ASSERT_TRUE(IsOpen());
  TapLook(1);
  EXPECT_EQ(Thing("Garden_Well").CurrentSkinIndex(), 2)
      << "The locked look must be skipped, although it is free.";
}

TEST_F(ThingLooksTest, LookOfANewerVersionIsKept) {
  Finish("Garden_Well");
  User().GetSkinStatus("GardenWell")->GotSkin(9, TrackGotSource::Edit, false);
  // The thing falls back to look 0, while the status keeps 9. Writing the fallback into the status
  // would lose the player's choice.
  Thing("Garden_Well").RecoverSkin();
  EXPECT_EQ(Thing("Garden_Well").CurrentSkinIndex(), 0);
  EXPECT_EQ(User().GetSkinStatus("GardenWell")->CurrSkin(), 9);
}

TEST_F(ThingLooksTest, GuideExplainsLooksUnlessThePlayerKnowsThem) {
  const auto guide = [] { return TutorialManager::Current()->Tutorial(); };
  Finish("Garden_Well");
  Run(1.5f);
  ASSERT_TRUE(guide());
  UISystem::Instance().AddToWaitShowList(
      std::make_shared<UIPanelDataBase>(Consts::UIPanel_AllTask, UIShowLayer::Popup));
  Run(1);
  EXPECT_FALSE(UISystem::Instance().HasUIInShow()) << "A panel opened while the guide was shown.";
  Tap(Vec2(100, 300));
  Run(1);
  EXPECT_FALSE(guide());
  EXPECT_TRUE(UISystem::Instance().HasUIInShow());
  UISystem::Instance().HideUI(Consts::UIPanel_AllTask);
  Run(1);
  // Finish a task while a finger is moving the map. The hint that explains how to change looks must still
  // appear.
  Input::Press(0, {270, 500});
  Frame();
  Input::Move(0, {270, 560});
  Frame();
  Finish("Garden_Tree");
  Frame();
  Input::Release(0, {270, 560});
  Run(1.5f);
  ASSERT_TRUE(guide());
  Hold("Garden_Tree");
  EXPECT_FALSE(IsOpen()) << "The map took input while the guide was shown.";
  EXPECT_FALSE(guide());
  ExpectFreeMap();
  // Open the looks of the well without a hint. The hint must not appear afterwards, since the player already
  // knows what it explains.
  Hold("Garden_Well");
  Tap("SkinCustomizePanel/btn_Cancel");
  ExpectFreeMap();
  // The looks were opened and cancelled without choosing one. That alone counts as knowing them.
  Finish("Garden_Well");
  Run(1.5f);
  EXPECT_FALSE(guide());
}

TEST_F(ThingLooksTest, PressRingDisappearsWithTheFinger) {
  Finish("Garden_Beds");
  View().ViewTarget(Thing("Garden_Beds").GetNode(), 0);
  Run(0.5f);
  const Vec2 finger = MiddleOf(*Object("Garden_Beds/Collider"));
  Input::Press(0, finger);
  Run(0.4f);
  const SceneObject& ring = EditorPressProgress::Current()->Object();
  ASSERT_TRUE(ring.ActiveSelf());
  Screen().PreviewDress("Garden_Beds", 1);
  Input::Release(0, finger);
  Run(0.1f);
  EXPECT_FALSE(ring.ActiveSelf());
}

TEST_F(ThingLooksTest, PanelOpenedDuringAPressPreventsTheLooks) {
  Finish("Garden_Beds");
  View().ViewTarget(Thing("Garden_Beds").GetNode(), 0);
  Frame();
  Input::Press(0, MiddleOf(*Object("Garden_Beds/Collider")));
  Run(0.4f);
  // The finger stays down for 1.4 seconds in total, which would open the looks if the panel didn't
  // end the press.
  UISystem::Instance().ShowUI(Consts::UIPanel_AllTask, UIShowLayer::Popup);
  Run(1);
  EXPECT_FALSE(IsOpen());
}

TEST_F(ThingLooksTest, NewAreaWaitsUntilALookIsChosen) {
  Finish("Garden_Beds");
  Hold("Garden_Beds");
  ASSERT_TRUE(IsOpen());
  SaveUtils::SetBool(Consts::SaveKey_Task_Map_Area2_Finished, true);
  // Called only once, while the looks are open. The presentation therefore has to start by itself
  // after the cancel.
  Screen().CheckNewAreaInMain();
  Run(2);
  EXPECT_FALSE(View().IsFlying());
  Tap("SkinCustomizePanel/btn_Cancel");
  Run(4);
  EXPECT_TRUE(UISystem::Instance().HasUIInShow()) << "The new area wasn't presented afterwards.";
}

TEST_F(ThingLooksTest, ChosenDecorationSurvivesAKill) {
  Finish("Garden_Beds");
  GameManager::Instance()->SaveData();
  DressGroupDefinition::DressObjsDict->Set("Beds", {"Garden_Beds"});
  // The town was saved before this choice, so that save can't be the source of look 1 after the
  // restart.
  DressupSystem::Instance().SaveDressIndex("Beds", 1);
  Frame();
  Kill();
  EXPECT_EQ(Thing("Garden_Beds").CurrentSkinIndex(), 1);
}

TEST_F(ThingLooksTest, RestoredSaveKeepsItsOwnLooks) {
  GameManager::Instance()->SaveData();
  const std::string ruined = SaveUtils::GetString(Consts::SaveKey_Area_Info);
  Finish("Garden_Beds");
  GameManager::Instance()->SaveData();
  const std::string mended = SaveUtils::GetString(Consts::SaveKey_Area_Info);
  // The mended save comes first, because the second round needs a built thing to hold. With the
  // ruined save the thing is unbuilt, and confirming must not give it a look, hence -1.
  const std::pair<std::string, int32_t> cases[] = {{mended, 1}, {ruined, -1}};
  for (const auto& [saved, look] : cases) {
    Hold("Garden_Beds");
    ASSERT_TRUE(IsOpen());
    TapLook(1);
    SaveUtils::SetString(Consts::SaveKey_Area_Info, saved);
    // Swaps the save below the open panel, so the confirmation meets a town other than the one the
    // panel was opened for.
    User().RefreshByLocalData();
    Tap("SkinCustomizePanel/btn_Confirm");
    ExpectFreeMap();
    EXPECT_EQ(Thing("Garden_Beds").CurrentSkinIndex(), look);
    User().RefreshByLocalData();
    EXPECT_EQ(Thing("Garden_Beds").CurrentSkinIndex(), look) << "The chosen look was not saved.";
  }
}

TEST_F(ThingLooksTest, AnimatedBuildingEndsLikeItsTemplate) {
  const auto houses = {"Garden_Cottage", "Market_Hall", "Mill_House"};
  for (const auto& [id, thing] : MapObjectConfig::Current().items)
    if (TaskConfig::Current().GetItem(id)) Finish(id);
  for (const char* id : houses) EXPECT_TRUE(Thing(id).CurrSkin()->Get<Animator>()) << id;
  Run(4);
  for (const auto& [id, thing] : MapObjectConfig::Current().items) {
    if (!TaskConfig::Current().GetItem(id)) continue;
    const Ref<SceneObject> painted = Assets::Instantiate(thing->FinishedSkinPath(0), Thing(id).GetNode());
    ExpectAlike(*painted, *Thing(id).CurrSkin());
    painted->Destroy();
  }
  GameManager::Instance()->SaveData();
  Kill();
  for (const char* id : houses)
    EXPECT_FALSE(Thing(id).CurrSkin()->Get<Animator>())
        << id << " still has its building animation after a restart";
}

TEST_F(ThingLooksTest, PuppetsPlayOnATapAndStopAgain) {
  Finish("Market_Puppets");
  for (const int32_t look : {0, 1}) {
    Thing("Market_Puppets").SetTaskSkin(look);
    Note(Puppets());
    Thing("Market_Puppets").OnClick();
    // Samples 2, 12.2 and 15.2 seconds after the tap, which gives OnStill, OnToOff and OffStill.
    // With the note before the tap, each look adds four entries.
    for (const float seconds : {2.0f, 10.2f, 3.0f}) {
      Run(seconds);
      Note(Puppets());
    }
  }
  EXPECT_THAT(happened, ElementsAre("OffStill", "OnStill", "OnToOff", "OffStill", "OffStill", "OnStill",
                                    "OnToOff", "OffStill"));
  Thing("Market_Puppets").OnClick();
  Run(2);
  Thing("Market_Puppets").OnClick();
  happened.clear();
  // Notes come before each run, thus 0, 3, 11 and 14 seconds after the second tap. That tap ends
  // the show early, but the second OnToOff is seen 13 seconds after the first tap, about when an
  // undisturbed show ends.
  for (const float seconds : {3.0f, 8.0f, 3.0f, 12.0f}) {
    Note(Puppets());
    Run(seconds);
  }
  EXPECT_THAT(happened, ElementsAre("OnToOff", "OffStill", "OnToOff", "OffStill"))
      << "The puppets must bow a second time when their time is over.";
}

TEST_F(ThingLooksTest, SwitchableThingsHaveAllTheirAnimations) {
  size_t figures = 0;
  for (const auto& [skin, looks] : SkinConfig::Current().items)
    for (const SkinConfig::ItemRef& look : looks) {
      const Ref<MapSwitchObject> thing = Thing(look->objs.front()).Get<MapSwitchObject>();
      if (!thing) continue;
      thing->SetTaskSkin(look->index);
      const Ref<SkeletalAnim> figure = thing->CurrSkin()->GetInChildren<SkeletalAnim>(Search::All);
      ASSERT_TRUE(figure) << look->GetKey();
      for (const std::string& name :
           {thing->offAnimName, thing->offToOnAnimName, thing->onAnimName, thing->onToOffAnimName})
        EXPECT_TRUE(figure->HasAnimation(name)) << look->GetKey() << " has no animation " << name;
      EXPECT_EQ(figure->CurrentAnimation(), thing->offAnimName) << look->GetKey();
      ++figures;
    }
  // Things without a switch are skipped above. Without this count, the test would pass even if it
  // skipped them all.
  EXPECT_GT(figures, 0u);
}

TEST_F(ThingLooksTest, EveryLookHasItsTemplateAndName) {
  for (const auto& [skin, looks] : SkinConfig::Current().items)
    for (const SkinConfig::ItemRef& look : looks) {
      SCOPED_TRACE(look->GetKey());
      for (const std::string& id : look->objs) {
        const auto thing = MapObjectConfig::Current().GetItem(id);
        EXPECT_TRUE(thing) << id << " has no row in ObjectConfig";
        // A missing row was reported by the line above, and must not be dereferenced here.
        EXPECT_TRUE(!thing || Assets::Has(thing->SkinPath(look->index))) << id << " has no template for it";
      }
      // A skin with a single look offers no choice, so its name isn't required.
      if (looks.size() > 1) {
        EXPECT_TRUE(Texts::Find("Skin/" + look->GetKey()));
      }
    }
}

}  // namespace
}  // namespace tansy
