/*
 * The tests drive a running town as a player or the story would: they finish tasks, tap, drag or
 * change the status of the scene, let engine time pass, and then read back what stands in the
 * scene. Finish, from the fixture, ends a task together with its cutscene and its star, while a
 * bare SetStatus only records the end and leaves the rest of the town behind; several tests depend
 * on that difference. Animations and walks need frames, so many checks come after Run or Frame.
 * The tests for people sample the town in long loops, because nobody's path is fixed, and measure
 * places in the local space of the things.
 */
#include "game/map/TownTest.h"

#include <algorithm>
#include <cmath>
#include <gmock/gmock.h>
#include <map>
#include <set>
#include <utility>

#include "engine/core/Camera.h"
#include "engine/core/Clock.h"
#include "engine/core/Scene.h"
#include "engine/core/Screen.h"
#include "engine/input/BoxCollider.h"
#include "engine/input/PointerEvents.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/DrawnArea.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Text.h"
#include "game/board/items/MergeItemChain.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/player/PlayerData.h"
#include "game/board/record/BookSaveSystem.h"
#include "game/board/record/MergeLevelManager.h"
#include "game/board/view/UIPanel_Merge.h"
#include "game/lessons/UI_TutorManager.h"
#include "game/map/animals/MapAnimalPoints.h"
#include "game/map/areas/AreaConfig.h"
#include "game/map/areas/MapArea.h"
#include "game/map/characters/MapCharactorObject.h"
#include "game/map/land/AreaGround.h"
#include "game/map/objects/MapIndicatorObject.h"
#include "game/map/points/MapPoint.h"
#include "game/map/skins/SkinStatus.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/tools/UI_NotchAdapter.h"
#include "game/shell/wallet/Currencies.h"
#include "game/story/bubbles/BubbleExtension.h"
#include "game/story/bubbles/SpeechBubble.h"
#include "game/story/talk/Closeup.h"
#include "game/story/talk/TalkConfig.h"
#include "game/story/tasks/TaskConfig.h"
#include "game/story/tutorials/Tutorial.h"
#include "game/story/tutorials/TutorialManager.h"
#include "sdk/foundation/core/SaveUtils.h"
#include "sdk/online/activities/crosspromotion/Activity_CrossPromotion.h"
#include "sdk/online/messages/InAppMessagePackData.h"
#include "toolkit/ui_animation/UI_Manager.h"

namespace tansy {
namespace {

using ::testing::ElementsAre;

// The word "none" stands for a missing skin, so a comparison fails with a readable text instead of
// a null access. The tests expect "-1" for a ruin and "0" for the finished thing.
std::string LookOf(MapEnviromentObject& thing) {
  return thing.CurrSkin() ? thing.CurrSkin()->Name() : "none";
}

/// Returns the text in the speech bubble over a person's head; empty if there is none.
std::string WordsOf(const MapCharactorObject& one) {
  const auto bubble = BubbleExtension::GetBubble<SpeechBubble>(one.HeadRoot(), false);
  const Ref<Node> words = bubble ? bubble->GetNode().FindChild("Content/BackgroundImage/Words") : Ref<Node>();
  // A bubble can exist while it is hidden and still hold its last words, so the text only counts
  // if its object is active in the scene.
  return words && words->Object().ActiveInScene() ? words->Get<Text>()->GetText() : "";
}

// All build tasks are finished in one run of the town. Each thing must therefore still be a ruin
// when its turn comes, even though the tasks before it in the loop are already done.
TEST_F(TownTest, EveryTaskHasItsPlaceAndTwoLooks) {
  for (const auto& [id, task] : TaskConfig::Current().items) {
    if (!task->isBuild) continue;
    SCOPED_TRACE(id);
    EXPECT_TRUE(Town().GetMapIndicatorObject(task->mapPoint));
    // Thing dereferences the result of the same lookup, so the test has to stop here if there is
    // no such thing.
    ASSERT_TRUE(Town().GetMapEnviromentObject(id));
    EXPECT_EQ(LookOf(Thing(id)), "-1");
    EXPECT_GT(Thing(id).CurrSkin()->GetNode().ChildCount(), 0u) << "The thing has no picture of its ruin.";
    Finish(id);
    EXPECT_EQ(LookOf(Thing(id)), "0");
    EXPECT_GT(Thing(id).CurrSkin()->GetNode().ChildCount(), 0u);
  }
}

// Simulates a game that ends after the task was saved but before the town could react. After the
// restart, the look has to follow from the saved status alone.
TEST_F(TownTest, KillBetweenATaskAndItsLookLeavesNoRuin) {
  // Finish would also start the cutscene that belongs to the task. SetStatus alone produces the
  // gap that this test is about.
  User().GetTaskInfo("Garden_Gate")->SetStatus(TaskStatus::Finish, true);
  GameManager::Instance()->SaveData();
  Frame();
  Kill();
  EXPECT_EQ(LookOf(Thing("Garden_Gate")), "0");
  // The well was never finished. It shows that the restart repairs only things whose task is done.
  EXPECT_EQ(LookOf(Thing("Garden_Well")), "-1");
}

// The ground of the first area goes from Ruined through Half to Finished, and the last step also
// turns the ground of the second area from Locked to Ruined.
TEST_F(TownTest, AreaTurnsGreenWithItsTasksAndOpensTheNext) {
  const auto garden = Object("Map_Area1Prefab")->Get<AreaGround>();
  const auto market = Object("Map_Area2Prefab")->Get<AreaGround>();
  EXPECT_EQ(garden->State(), GroundState::Ruined);
  EXPECT_EQ(market->State(), GroundState::Locked);
  EXPECT_TRUE(Object("Map_Area2Prefab/mask")->ActiveSelf());

  const std::vector<std::string> tasks = AreaConfig::Current().GetItem("Map_Area1")->finishTasks;
  for (const std::string& task : tasks) {
    // The check comes before the last Finish, when all other tasks of the area are done. It needs
    // an area with at least two tasks, since an area without a finished task is still Ruined.
    if (task == tasks.back()) {
      EXPECT_EQ(garden->State(), GroundState::Half);
    }
    Finish(task);
  }
  EXPECT_EQ(garden->State(), GroundState::Finished);
  EXPECT_EQ(market->State(), GroundState::Ruined);
  // The states of the ground have already changed at this point. The mask over the second area is
  // only expected to be gone after this call and the two seconds that follow.
  Town().UpdateMapArea();
  Run(2);
  EXPECT_FALSE(Object("Map_Area2Prefab/mask")->ActiveSelf());
}

// Takes one save before and one after the first area is finished, and then switches the running
// town back and forth between them. Areas must follow in both directions without a restart.
TEST_F(TownTest, RestoredSaveOpensAndClosesAreas) {
  using Osprey::SaveData::SaveUtils;
  const auto save = [] {
    // The string under the key is only up to date after the game has written its data, so saving
    // comes first.
    GameManager::Instance()->SaveData();
    return SaveUtils::GetString(Consts::SaveKey_Area_Info);
  };
  // Replaces only the entry for the areas and lets the user model read it again, while the scene
  // keeps running.
  const auto restore = [](const std::string& saved) {
    SaveUtils::SetString(Consts::SaveKey_Area_Info, saved);
    User().RefreshByLocalData();
  };
  const std::string early = save();
  for (const std::string& task : AreaConfig::Current().GetItem("Map_Area1")->finishTasks) Finish(task);
  Town().UpdateMapArea();
  Run(2);
  const std::string late = save();
  const Ref<SceneObject> mask = Object("Map_Area2Prefab/mask");
  const auto heroine = Town().GetMapCharactorObject("C1");
  const Ref<MapPoint> fountain = Town().GetPoint("Market_ByFountain");
  // The point is put to use before its area closes, so the restored save has to deal with a point
  // that is not idle.
  fountain->TriggerAction(true);
  restore(early);
  Run(2);
  EXPECT_TRUE(mask->ActiveSelf());
  // An active mask could still be transparent from the time when the area opened, so its opacity
  // is checked too.
  EXPECT_EQ(mask->Get<CanvasGroup>()->Alpha(), 1);
  EXPECT_FALSE(fountain->CanAction(false));
  EXPECT_NE(heroine->CurrMapPoint(), fountain) << "The heroine stays at a point in an area that is closed.";
  restore(late);
  EXPECT_FALSE(mask->ActiveSelf());
  // As soon as the area is open, the point may already be taken by somebody on the way. A walking
  // heroine is therefore accepted in place of a free point.
  EXPECT_TRUE(fountain->CanAction(false) || heroine->IsMovingStatus());
  restore(early);
  // Going back to the early save must not use up the opening of the area. This one task has to be
  // enough to open it once more.
  Finish("Garden_Cottage");
  Town().UpdateMapArea();
  Run(2);
  EXPECT_FALSE(mask->ActiveSelf()) << "The area must open when the story finishes its task again.";
}

TEST_F(TownTest, TasksShowAndHideThings) {
  // Builds an item in memory, without an object in the scene, and asks it whether it would be
  // visible with the user's current tasks.
  const auto shows = [](std::vector<std::string> after, std::vector<std::string> until) {
    MapObjectItem item;
    item.showAfterTask = std::move(after);
    item.hideAfterTask = std::move(until);
    return item.IsShow_New(User());
  };
  // Only the gate is finished in this test. The well stands for an unfinished task in the checks
  // below.
  User().GetTaskInfo("Garden_Gate")->SetStatus(TaskStatus::Finish, false);
  EXPECT_TRUE(shows({}, {}));
  EXPECT_TRUE(shows({"Garden_Well", "Garden_Gate"}, {}))
      << "One finished task of the list must be enough to show the thing.";
  EXPECT_FALSE(shows({"Garden_Well"}, {}));
  EXPECT_FALSE(shows({}, {"Garden_Gate"}));
  // The well alone in the first list hides the thing, as checked above. With the well in the
  // second list too, the first list no longer counts, and the unfinished well keeps the thing
  // visible.
  EXPECT_TRUE(shows({"Garden_Well"}, {"Garden_Well"}))
      << "If a task is in both lists, only the end must count.";
}

// --- Stars --------------------------------------------------------------------------------

TEST_F(TownTest, StarMarksTheNextTask) {
  const std::string star = "Map_Area1Prefab/Indicators/Garden_Gate/WorldUI_TaskPoint";
  EXPECT_FALSE(Object(star + "/StarBg/RedPoint")->ActiveSelf())
      << "The star has a red point although the player can't pay for the task.";
  // The red point is off before these 20 coins arrive and on one frame later, so the coins alone
  // must make the difference.
  Currencies::Add(CurrencyID::Coins, 20, "test", true);
  Frame();
  EXPECT_TRUE(Object(star + "/StarBg/RedPoint")->ActiveSelf());
  Tap(star);
  Run(1);
  EXPECT_TRUE(UISystem::Instance().HasUI());
  // The panel that the tap has opened is closed before the task ends, because Finish goes through
  // WaitExitUIAndPlayCutscene.
  UISystem::Instance().HideUI("UIPanel_MainLineTaskTip");
  Run(1);
  Finish("Garden_Gate");
  Run(1);
  // A star is a child of its indicator. No child means that the old star is gone, and exactly one
  // child means that the next task has got its star, but not twice.
  EXPECT_EQ(Town().GetMapIndicatorObject("Garden_Gate")->GetNode().ChildCount(), 0u);
  EXPECT_EQ(Town().GetMapIndicatorObject("Garden_Beds")->GetNode().ChildCount(), 1u)
      << "The next task has no star.";
}

TEST_F(TownTest, DraggingTheMapTapsNothing) {
  const Vec2 star = MiddleOf(*Object("Map_Area1Prefab/Indicators/Garden_Gate/WorldUI_TaskPoint"));
  // The finger goes down in the middle of the star and moves 60 pixels. If pressing alone counted
  // as a tap, the panel of the task would be open a second later.
  Drag(star, star + Vec2(0, 60));
  Run(1);
  EXPECT_FALSE(UISystem::Instance().HasUI()) << "Dragging the map by a star has opened its task.";
}

// Takes each picture twice, with and without the limits set by the DrawnArea components. If
// something stands outside its area, it is missing from the first picture, and the two differ.
TEST_F(TownTest, NothingStandsOutsideTheAreaInWhichItIsDrawn) {
  for (const auto& [id, task] : TaskConfig::Current().items) Finish(id);
  Run(1);
  const std::vector<Ref<DrawnArea>> areas = Scene::FindAll<DrawnArea>();
  // Without any areas both pictures would be the same and the test would prove nothing.
  EXPECT_GE(areas.size(), 3u);
  Node& eye = Camera::Main()->GetNode();
  const auto isComplete = [&](Vec3 place) {
    eye.SetPosition(place);
    const std::shared_ptr<Texture> drawn = Interface::Capture(Camera::Main(), 270, 480);
    // The areas are switched off only for the second picture. They must be on again before the
    // lambda returns, or the next place would be compared without limits on both sides.
    for (const Ref<DrawnArea>& area : areas) area->SetEnabled(false);
    const std::shared_ptr<Texture> whole = Interface::Capture(Camera::Main(), 270, 480);
    for (const Ref<DrawnArea>& area : areas) area->SetEnabled(true);
    return Difference(*drawn, *whole) <= 3;
  };
  const Vec3 start = eye.Position();
  // Moves the camera from 6 units below its start to almost 24 above it, which gives 28 pictures:
  // -6, -4.9 and so on up to 23.7.
  for (float height = -6; height < 24; height += 1.1f)
    EXPECT_TRUE(isComplete(start + Vec3(0, height, 0))) << height;

  // Half of the heroine is still visible while she walks out of the picture.
  Node& heroine = Town().GetMapCharactorObject("C1")->GetNode();
  heroine.LookAlong({-1, 0, 0});
  Frame();
  const Vec3 place = heroine.Position();
  // The orthographic size is half the height of the view, and the pictures are 270 by 480 pixels.
  // A size of 5.5 would give a half width of about 3.09.
  const float halfWidth = Camera::Main()->OrthographicSize() * 270 / 480;
  // The left edge of the view lies 0.03 to the right of the heroine's middle. Her middle is then
  // just outside the picture while her other half is still in it, so an area judged by her middle
  // would drop her too early.
  EXPECT_TRUE(isComplete({place.x + halfWidth + 0.03f, place.y, start.z}));
}

TEST_F(TownTest, CameraLeadsToATask) {
  Screen().CameraMoveToTaskPoint("Garden_Pond", true);
  EXPECT_TRUE(Screen().PanelShieldInput->ActiveSelf())
      << "The player can disturb the camera on its way to the task.";
  Run(0.2f);
  // This tap falls into the camera's journey. It must neither end the journey nor take away the
  // shield, which has to stay until the camera arrives.
  Tap(Vec2(270, 400));
  EXPECT_TRUE(Screen().PanelShieldInput->ActiveSelf());
  Run(2);
  EXPECT_FALSE(Screen().PanelShieldInput->ActiveSelf());
  EXPECT_TRUE(UISystem::Instance().HasUI());
}

// The mark for "seen" may only be saved once the presentation has got far enough. Otherwise, a
// player who leaves the game in between would never see it.
TEST_F(TownTest, NewAreaIsPresentedUntilItWasSeen) {
  using Osprey::SaveData::SaveUtils;
  SaveUtils::SetBool(Consts::SaveKey_Task_Map_Area2_Finished, true);
  Screen().CheckNewAreaInMain();
  Run(1);
  EXPECT_FALSE(SaveUtils::GetBool(Consts::SaveKey_Map_Area2_Unlocked))
      << "The area was saved as seen before it was presented.";
  // The check runs again while the first presentation is still under way. Both calls together must
  // lead to one presentation.
  Screen().CheckNewAreaInMain();
  Run(4);
  EXPECT_TRUE(SaveUtils::GetBool(Consts::SaveKey_Map_Area2_Unlocked));
  // If the second call had lined up another presentation, it would appear after this panel is
  // closed.
  UISystem::Instance().HideUI("UIPanel_NewAreaUnlocked");
  Run(2);
  EXPECT_FALSE(UISystem::Instance().HasUI()) << "The area was presented a second time.";
}

// Two panels want to open after the same event. The rating has to wait until the player has closed
// the celebration.
TEST_F(TownTest, RatingOpensAfterTheCelebrationOfALevel) {
  Osprey::SaveData::SaveUtils::SetBool(Consts::SaveKey_Tutorial_FirstCompeleteMapTask2, true);
  const auto shows = [](const char* name) {
    Ref<UIPanelBase> panel;
    return UISystem::Instance().TryGetUI(name, panel);
  };
  // The flag above and this id are set by hand, so the test doesn't have to play the story up to
  // this task.
  User().last_Task_Id = "Garden_Tea";
  PlayerData& player = *GameManager::Instance()->playerData;
  // Adds the whole amount that the next level asks for. The level itself is only checked by the
  // call below.
  player.AddExperience(player.NextExpLevelNeedExp());
  GameManager::Instance()->CheckExpLevel();
  Run(2);
  EXPECT_TRUE(shows(Consts::UIPanel_LevelUp));
  EXPECT_FALSE(shows(Consts::UIPanel_Evaluate));
  UISystem::Instance().HideUI(Consts::UIPanel_LevelUp);
  Run(2);
  EXPECT_TRUE(shows(Consts::UIPanel_Evaluate));
}

TEST_F(TownTest, GalleryShowsWhatItBuilds) {
  UISystem::Instance().ShowUI("UIPanel_TownGallery", UIShowLayer::Popup);
  Run(2);
  // The tasks end while the gallery is already open, and without Finish. The button thus has to
  // work with the current status and not with the one from the time when the gallery opened.
  for (const std::string& task : AreaConfig::Current().GetItem("Map_Area1")->finishTasks)
    User().GetTaskInfo(task)->SetStatus(TaskStatus::Finish, true);
  Tap("btn_Build");
  Run(3);
  const float height = View().GetCamera()->GetNode().LocalPosition().y;
  EXPECT_GT(height, 0) << "The camera didn't move up to the market.";
}

TEST_F(TownTest, CloudsReactToTaps) {
  const auto wobbles = [this](const std::string& part) {
    const Ref<Node> node = &Object("Map_Area2Prefab/mask/" + part)->GetNode();
    // The part has to be in view before it can be tapped. A duration of 0 puts the camera there
    // without a journey, and the frame after it brings the scene up to date.
    View().ViewTarget(node, 0);
    Frame();
    Tap(node->Object());
    // The scale is read a tenth of a second after the tap, in the middle of the movement. Later it
    // could be back at 1, and the reaction would go unnoticed.
    Run(0.1f);
    return node->LocalScale() != Vec3(1);
  };
  EXPECT_TRUE(wobbles("Cloud 2/Puff"));
  EXPECT_TRUE(Object("UI_TextTip")->ActiveInScene());
  EXPECT_TRUE(wobbles("Lock/Sign/Lock"));
}

// --- Buttons ------------------------------------------------------------------------------

TEST_F(TownTest, NotchCoversNoButton) {
  constexpr int notch = 60;
  // The full name is needed because the fixture has a method called Screen, which hides the class
  // of the same name in here.
  tansy::Screen::SetCovered(notch, 0);
  // The screens were laid out when the town started, before the notch was set, so their adapters
  // have to run again.
  for (const char* screen : {"UIPanel_LevelSelect", "BlackBar"})
    Object(screen)->Get<UI_NotchAdapter>()->DoAdapterLogic();
  // Pixels on the screen are counted from the bottom, so the distance from the top is the height
  // minus the corner's y. On a screen 1280 pixels high, a corner at 1220 is 60 pixels from the top
  // and just clears the notch.
  const auto fromTop = [this](const char* path) {
    const Vec3 corner = Object(path)->GetRect()->WorldCorners()[2];
    return static_cast<float>(tansy::Screen::Height()) - Camera::Interface()->WorldToScreen(corner).y;
  };
  // Converts the 130 units of the top bar to pixels. At 0.5 pixels per unit that is 65, so the
  // card would have to start at least 125 pixels from the top.
  const float topBar = 130 * tansy::Screen::PixelsPerUnit();
  EXPECT_GE(fromTop("UIPanel_LevelSelect/TopBar/AreaCard"), notch + topBar);
  EXPECT_GE(fromTop("BlackBar/Skip"), notch);
}

TEST_F(TownTest, PromotedGameHasAButton) {
  Activity_CrossPromotion::Instance().InitActivity(
      R"({"duration": 7300, "rewards": [{"name": "gems", "num": 20}], "app_info": [{"Android_ID": "brae.one", "name": "One"}]})");
  Run(1.1f);
  EXPECT_FALSE(Object("Btn_IAMCrossPromotion")->ActiveSelf());
  Osprey::InAppMessage::InAppMessagePackData message;
  // This id has to match the Android_ID in the configuration above, which is how the message
  // refers to the promoted game.
  message.crossPromotion_packageID = "brae.one";
  Activity_CrossPromotion::Instance().SaveNewPromotion(message);
  Run(1.1f);
  EXPECT_TRUE(Object("Btn_IAMCrossPromotion")->ActiveSelf());
  // 7300 seconds are 2 hours, 1 minute and 40 seconds. The label leaves out the seconds, so the
  // two seconds or so that have passed in the test don't change it.
  EXPECT_EQ(Object("Btn_IAMCrossPromotion/Label")->Get<Text>()->GetText(), "2h 1m");
  Tap("Btn_IAMCrossPromotion");
  Run(1);
  EXPECT_TRUE(Object("UIPanel_CrossPromotion")->ActiveInScene());
}

// Listens to the refresh event of the button and compares the whole sequence of states, so a
// missing or an additional notification fails as well.
TEST_F(TownTest, CollectionButtonShowsNewFinds) {
  const auto hears = [this](const std::string& state) { Note(state); };
  OspreyCore::UI_Manager::Instance()->RegisterRefreshEvent(Object("BTN_Task"), {&Screen(), hears},
                                                           "RefreshPropRedPointState");
  // Everything counts as discovered at first, which gives the "false" that the refresh below has
  // to report.
  for (const auto& [name, item] : *MergeItemDefinition::TotalDefinitionsDict)
    BookSaveSystem::SaveData(name, MergeItemDiscoveryState::Discovered);
  Screen().RefreshCollectionRedPointState();
  const auto& chains = *MergeItemChain::TotalChainsDict;
  // The book holds only some of the chains, so the test looks for one whose first item belongs in
  // it. Positions in a chain start at 1.
  const auto inBook =
      std::ranges::find_if(chains, [](const auto& one) { return one.second->At(1)->NeedJoinCollection(); });
  // Clears the states from above, so the item saved next is the only entry when the event is
  // raised.
  BookSaveSystem::prefabDataDict->Clear();
  BookSaveSystem::SaveData(inBook->second->At(2)->PrefabName, MergeItemDiscoveryState::Unlock);
  UIPanel_Merge::onEnterAndRefreshRedPointState->Raise();
  EXPECT_THAT(happened, ElementsAre("false", "true"));
  EXPECT_TRUE(Object("BTN_HandBook/Badge")->ActiveSelf());
}

// --- Animals ------------------------------------------------------------------------------

TEST_F(TownTest, AnimalsAppearWithTheirArea) {
  EXPECT_TRUE(Object("Map_Area1Prefab/Animals")->ActiveSelf());
  EXPECT_FALSE(Object("Map_Area3Prefab/Animals")->ActiveSelf());
  // This single task is enough to bring out the animals of the third area; the other tasks stay
  // unfinished.
  Finish("Market_Hall");
  EXPECT_TRUE(Object("Map_Area3Prefab/Animals")->ActiveSelf());
}

TEST_F(TownTest, NothingHidesTheFlowerPoints) {
  const auto spots = Object("Map_Area1Prefab/Animals")->AllInChildren<MapFlowerPoint>(Search::All);
  EXPECT_GE(spots.size(), 10u);
  for (const Ref<MapFlowerPoint>& point : spots)
    for (const auto& [id, thing] : Town().Environments) {
      // A thing's local origin is at the middle of its foot: x runs to both sides, y upwards, and
      // a positive z lies behind the picture. With a size of 2 by 3, a spot at (0.5, 1, 0.2) is
      // hidden, while the same spot with z = -0.2 is in front.
      const Vec3 spot = point->GetRandomPosition(), at = thing->GetNode().ToLocal(spot);
      const Vec2 size = thing->GetNode().FindChild("Collider")->Get<BoxCollider>()->Size();
      const bool isOnPicture = std::abs(at.x) < size.x / 2 && at.y > 0 && at.y < size.y;
      EXPECT_FALSE(isOnPicture && at.z > 0) << id << " hides a flower point at " << at.x << ", " << at.y;
    }
}

// --- Taps ---------------------------------------------------------------------------------

TEST_F(TownTest, ThingsReactToTapsOnTheirPictures) {
  for (const char* area : {"Map_Area1", "Map_Area2", "Map_Area3"})
    for (const std::string& task : AreaConfig::Current().GetItem(area)->finishTasks) Finish(task);
  Town().UpdateMapArea();
  Run(3);
  // Returns the id of whoever would receive a tap at an offset in the object's own coordinates.
  // Only the first hit counts, so anything in front of the object takes the tap away from it.
  const auto answering = [this](const std::string& path, Vec3 offset) -> std::string {
    const Ref<SceneObject> object = Object(path);
    View().SetOrthographicSize(5.5f);
    View().ViewTarget(&object->GetNode(), 0);
    Frame();
    const Vec2 pixel(View().GetCamera()->WorldToScreen(object->GetNode().ToWorld(offset)));
    const std::vector<WorldHit> hits = PointerEvents::WorldHitsAt(*View().GetCamera(), pixel);
    if (hits.empty()) return "nobody";
    // The collider may belong to a part deep inside the thing, so the owner is looked for among
    // its parents. Scenery without an owner gives "nobody", just like a tap that hits nothing.
    const Ref<MapObject> thing = hits.front().object->GetInParents<MapObject>();
    return thing ? thing->ID() : "nobody";
  };
  const std::string pond = "Garden_Pond/Skins/0/", mill = "Mill_Pond/Skins/0/";
  EXPECT_EQ(answering("Garden_Hens/Skins/0/Cock", {0, 40, 0}), "Garden_Hens");
  EXPECT_EQ(answering(pond + "Fall", {0, 2, 0}), "Garden_Pond");
  EXPECT_EQ(answering(mill + "Water/Bed/Pond water", {90, -150, 0}), "Mill_Pond")
      << "A tap on the right half of the pond's water doesn't hit the pond.";
  EXPECT_EQ(answering("Lane/Tree 1/Shape/Leaves", {0, 60, 0}), "nobody");
  EXPECT_EQ(answering("C1/Head", {0, -0.5f, 0}), "C1");
}

TEST_F(TownTest, NobodyTalksDuringATutorial) {
  MapCharactorObject& tansy = *Town().Charactors.At("C1");
  Town().GetPoint("Garden_AtGate")->InitCharactors(tansy);
  tansy.SetCurrMapPoint(Town().GetPoint("Garden_AtGate"), false);
  // Starts the talk directly, since waiting for the heroine to speak on her own would depend on
  // chance.
  tansy.PlayAnim("Say", false, 0);
  Run(0.5f);
  // Without this check, the test would also pass if she had never said anything.
  EXPECT_FALSE(WordsOf(tansy).empty());
  UI_TutorManager::OpenTutor();
  UI_TutorManager::RunTutorWithName("FirstEnterScene");
  Run(0.5f);
  EXPECT_EQ(WordsOf(tansy), "");
}

// --- People -------------------------------------------------------------------------------

TEST_F(TownTest, PeopleWalkFromPointToPoint) {
  const auto heroine = Town().GetMapCharactorObject("C1");
  ASSERT_TRUE(heroine);
  std::set<std::string> visited;
  // Watches the heroine for 300 seconds in steps of half a second, while only the first area is
  // open.
  for (int i = 0; i < 600; ++i) {
    Run(0.5f);
    // A point only counts as visited when she stands there. While she walks, her current point
    // says nothing about where she is.
    if (heroine->CurrMapPoint() && !heroine->IsMovingStatus()) visited.insert(heroine->CurrMapPoint()->id);
    const Vec3 place = heroine->GetNode().Position();
    ASSERT_TRUE(glm::distance(Vec2(place), Vec2(-12, 2)) < 7) << "The heroine left the garden.";
  }
  EXPECT_GE(visited.size(), 4u);
}

// Names the things with an opening or a path through them. They are neither obstacles for walkers
// nor covers for people who stand behind them.
bool PeopleWalkThrough(const std::string& thing) {
  static const std::set<std::string> open = {"Garden_Gate", "Garden_Arch", "Market_Lamps", "Mill_Bridge"};
  return open.contains(thing);
}

/// Returns the id of the thing that stands on this point of the ground; empty if there is none. Only the foot
/// of a thing counts: the lower part of its collider, at most half as high as the collider is wide.
std::string ThingAt(Vec2 place) {
  // Things that cover an ellipse on the ground instead of a rectangle. The numbers are half the ellipse's
  // width and half its depth.
  static const std::map<std::string, Vec2> round = {{"Garden_Pond", {1.4f, 0.8f}},
                                                    {"Market_Fountain", {1.3f, 0.5f}},
                                                    {"Garden_Tea", {0.75f, 0.3f}},
                                                    {"Market_Chess", {0.6f, 0.3f}},
                                                    {"Mill_Fire", {0.8f, 0.3f}}};
  for (const auto& [id, thing] : MapManager::Current()->Environments) {
    const Ref<Node> collider = thing->GetNode().FindChild("Collider");
    const Ref<BoxCollider> box = collider ? collider->Get<BoxCollider>() : Ref<BoxCollider>();
    if (!box || PeopleWalkThrough(id)) continue;
    // In the thing's own space the foot starts at y = 0 and the middle is at x = 0, so one
    // comparison fits wherever the thing stands.
    const Vec2 at(thing->GetNode().ToLocal(Vec3(place, 0))), size = box->Size();
    const auto ellipse = round.find(id);
    // Dividing by the half axes turns the ellipse into a circle of radius 1: at the pond, (0.7,
    // 0.4) becomes (0.5, 0.5) with length 0.71 and is inside. A rectangular thing 2 wide and 3
    // high has a foot of 1, so y runs from -0.05 to 1 and x to 0.95 on both sides.
    const bool isIn = ellipse != round.end() ? glm::length(at / ellipse->second) < 1
                                             : std::abs(at.x) < size.x / 2 - 0.05f && at.y > -0.05f &&
                                                   at.y < std::min(size.y, size.x / 2);
    if (isIn) return id;
  }
  return "";
}

// The end of the range is excluded, so the seeds are 1 to 10. The town has already run for one
// second when the seed is set, because the constructor of the base class comes first.
INSTANTIATE_TEST_SUITE_P(Seeds, TownHourTest, ::testing::Range<uint64_t>(1, 11));

TEST_P(TownHourTest, NobodyStandsInAThingOrAPerson) {
  for (const char* area : {"Map_Area1", "Map_Area2", "Map_Area3"})
    for (const std::string& task : AreaConfig::Current().GetItem(area)->finishTasks) Finish(task);
  Run(5);
  const auto people = Town().Charactors;
  std::set<std::string> visited;
  int collisions = 0;
  // 36000 steps of 0.1 seconds make one hour. The steps are short so that nobody can cross a thing
  // between two checks unnoticed.
  for (int i = 0; i < 36000; ++i) {
    Engine::Step(0.1f);
    for (const auto& [id, one] : people) {
      SCOPED_TRACE(id + " after " + std::to_string(i / 10) + " s");
      const Vec2 place(one->GetNode().Position());
      // Stops at the first hit, since somebody who stands in a thing would otherwise repeat the
      // failure in step after step.
      ASSERT_EQ(ThingAt(place), "");
      if (one->CurrMapPoint()) visited.insert(one->CurrMapPoint()->id);
      for (const auto& [otherId, other] : people) {
        if (otherId == id) continue;
        const float apart = glm::distance(place, Vec2(other->GetNode().Position()));
        // People who walk may pass close to others for a moment, so this is only counted. Two
        // people who both stand still must be more than 0.4 apart at any time.
        if (one->IsMovingStatus() || other->IsMovingStatus())
          collisions += apart < 0.2f ? 1 : 0;
        else
          ASSERT_GT(apart, 0.4f) << "The character stands in the same place as " << otherId;
      }
    }
  }
  // Both loops run over the same people, so each pair is counted twice per step. The limit of 60
  // is thus reached after 30 steps, or 3 seconds.
  EXPECT_LT(collisions, 60) << "Characters walk through each other for more than three seconds in all.";
  EXPECT_EQ(visited.size(), Town().MapPoints.Count()) << "Some points of the town were never visited.";
}

TEST_F(TownTest, NothingHidesPeopleAtTheirPoints) {
  for (const auto& [pointId, point] : Town().MapPoints)
    for (const Vec3& place : point->charactorPositions)
      for (const auto& [id, thing] : Town().Environments) {
        // Measures at a height of 0.4 above the ground, so a low thing may cover the feet of
        // people behind it but not more.
        const Vec3 waist = thing->GetNode().ToLocal(place + Vec3(0, 0.4f, 0));
        const Vec2 size = thing->GetNode().FindChild("Collider")->Get<BoxCollider>()->Size();
        const bool isOnPicture = std::abs(waist.x) < size.x / 2 && waist.y > 0 && waist.y < size.y;
        EXPECT_FALSE(isOnPicture && waist.z > 0 && !PeopleWalkThrough(id))
            << id << " covers the people at the point " << pointId;
      }
}

TEST_F(TownTest, EveryLineBelongsToAPointWhereItCanBeSaid) {
  std::set<std::string> said;
  for (const auto& [pointId, point] : Town().MapPoints) {
    const auto place = point->MapPointItem();
    for (const std::string& speaker : point->charactorIds)
      for (const auto& [id, line] : TalkConfig::Current().items) {
        // True if the line and the point have at least one action in common.
        const auto acts = [&line = *line](const std::vector<std::string>& actions) {
          return std::ranges::find_first_of(line.actions, actions) != line.actions.end();
        };
        // A line can be said if its speaker may come to this point, the line names the point, and
        // the speaker can perform one of the line's actions there. It is enough if one point in
        // the town fulfils all three.
        if (line->objectId == speaker && std::ranges::count(line->points, pointId) > 0 &&
            (acts(place->sActions_Active) || acts(place->mActions_Active)))
          said.insert(id);
      }
  }
  for (const auto& [id, line] : TalkConfig::Current().items) {
    EXPECT_TRUE(said.contains(id)) << id;
    EXPECT_FALSE(line->talkKey.empty()) << id;
  }
}

TEST_F(TownTest, SomebodyTalksNowAndThen) {
  for (const std::string& task : AreaConfig::Current().GetItem("Map_Area1")->finishTasks) Finish(task);
  UI_TutorManager::CloseTutor();
  View().ViewTarget(&Town().GetPoint("Garden_ByTea")->GetNode(), 0);
  constexpr int minutes = 15;
  std::map<std::string, std::string> said;
  int lines = 0;
  // A minute has 600 steps of 0.1 seconds, so the loop covers 15 minutes.
  for (int i = 0; i < minutes * 600; ++i) {
    Engine::Step(0.1f);
    // Tutorial hints would hide all speech bubbles.
    while (const Ref<Tutorial> hint = TutorialManager::Current()->Tutorial()) hint->Stop();
    for (const auto& [id, one] : Town().Charactors) {
      const std::string words = WordsOf(*one);
      // Stores the current words and compares them with those of the step before, so a bubble
      // counts once however long it stays. The sequence "Hi", "Hi", "", "Hi" gives two lines.
      if (std::exchange(said[id], words) != words && !words.empty()) ++lines;
    }
  }
  // Together with the next check, this allows 16 to 74 lines in 15 minutes.
  EXPECT_GT(lines, 1 * minutes);
  EXPECT_LT(lines, 5 * minutes);
}

TEST_F(TownTest, PeopleWhoAppearBehindTheBoardJoinTheStory) {
  // The board covers the town while the tasks end and the cutscene begins, so the newcomers have
  // to join while the town is out of sight.
  MergeLevelManager::Instance().ShowMergePanelByLevelType(MergeLevelManager::MapName_Main);
  Run(2);
  for (const char* area : {"Map_Area1", "Map_Area2", "Map_Area3"})
    for (const std::string& task : AreaConfig::Current().GetItem(area)->finishTasks)
      User().GetTaskInfo(task)->SetStatus(TaskStatus::Finish, true);
  // Counted after the tasks have ended but before the cutscene, so only people who come after this
  // point make the number grow.
  const size_t before = Town().Charactors.Count();
  CutsceneManager::Current()->Play("Mill_House", CutsceneStartType::Task, true);
  Run(0.2f);
  UISystem::Instance().HideUI("UIPanel_Merge");
  Run(1);
  EXPECT_GT(Town().Charactors.Count(), before);
}

TEST_F(TownTest, NobodyDancesInTheMillPond) {
  for (const char* area : {"Map_Area1", "Map_Area2", "Map_Area3"})
    for (const std::string& task : AreaConfig::Current().GetItem(area)->finishTasks) Finish(task);
  Run(2);
  CutsceneManager::Current()->Play("Mill_House", CutsceneStartType::Task, true);
  Run(6);
  Closeup::Current()->Close();
  Run(1);
  const Node& hill = Object("Map_Area3Prefab")->GetNode();
  for (const auto& [id, one] : Town().Charactors) {
    // Uses the coordinates of the third area, so the numbers for the pond stay right if the whole
    // area is moved.
    const Vec2 place(hill.ToLocal(one->GetNode().Position()));
    // The pond is an ellipse around (-0.77, 20.78), 2.9 to each side and 1.4 in depth. The point
    // (2.13, 20.78) gives exactly 1 and lies on the shore; everybody has to be farther out.
    EXPECT_GT(glm::length((place - Vec2(-0.77f, 20.78f)) / Vec2(2.9f, 1.4f)), 1) << id;
  }
}

TEST_F(TownTest, PausedTownStandsStill) {
  const auto heroine = Town().GetMapCharactorObject("C1");
  // Waits up to a minute for the heroine to set off, so that the pause catches her in the middle
  // of a walk.
  for (int i = 0; i < 60 && !heroine->IsMovingStatus(); ++i) Run(1);
  BraeEnvController& scene = **BraeEnvController::current;
  scene.SetStatus(BraeEnvStatus::CharacterInfo);
  // Gives the new status time to reach the people before the place is recorded. From then on, not
  // even a small movement is allowed.
  Run(0.1f);
  EXPECT_TRUE(heroine->IsPuase());
  EXPECT_FALSE(View().Operable());
  const Vec3 place = heroine->GetNode().Position();
  Run(10);
  EXPECT_EQ(heroine->GetNode().Position(), place);
  scene.SetStatus(BraeEnvStatus::Normal);
  // Check the heroine's position every second. At the end of the minute, she could be back at her old place.
  bool hasMoved = false;
  for (int second = 0; second < 60 && !hasMoved; ++second) {
    Run(1);
    hasMoved = heroine->GetNode().Position() != place;
  }
  EXPECT_TRUE(hasMoved);
}

TEST_F(TownTest, InterruptedWalkNotifiesItsCaller) {
  const auto heroine = Town().GetMapCharactorObject("C1");
  Run(2);
  // Takes the heroine away from her point, so the walks below start without one.
  heroine->SetCurrMapPoint(nullptr, false);
  // Makes a callback that writes down which walk ended and how. The list in happened then shows
  // both the result and the order.
  const auto note = [this](const char* walk) {
    return [this, walk](MapCharactorObject&, bool interrupted) {
      Note(std::string(walk) + (interrupted ? " cut short" : " done"));
    };
  };
  heroine->MoveTo(heroine->GetNode().Position() + Vec3(1, 0, 0), {1, 0, 0, 0}, note("first"));
  // No frame passes between the two calls, so the first walk is replaced before it has begun to
  // move her. Its callback still has to be called, with interrupted set.
  heroine->MoveTo(heroine->GetNode().Position() + Vec3(0.5f, 0, 0), {1, 0, 0, 0}, note("second"));
  // Ends as soon as both walks have reported, and gives up after 600 frames if one of them never
  // does.
  for (int i = 0; i < 600 && happened.size() < 2; ++i) Frame();
  EXPECT_THAT(happened, ElementsAre("first cut short", "second done"));
}

}  // namespace
}  // namespace tansy
