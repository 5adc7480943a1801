/*
 * Checks how the people of the town move, meet and share places. The fixture completes the tasks
 * of three areas before each test, so the whole town is in use from the start. Tests that need
 * everyday life after a launch call ComeBack, and Until waits step by step for things that happen
 * at no fixed time. Other tests set a scene off by a tap or by playing it, then compare places,
 * directions and animations. The last two build points of their own and read the log to see which
 * data is reported as incomplete.
 */
#include <gmock/gmock.h>
#include <optional>

#include "engine/assets/Template.h"
#include "engine/core/Screen.h"
#include "engine/walk/WalkMesh.h"
#include "game/map/TownTest.h"
#include "game/map/areas/AreaConfig.h"
#include "game/map/characters/MapCharactorObject.h"
#include "game/map/points/MapPoint.h"
#include "game/shell/panels/UISystem.h"
#include "game/story/bubbles/BubbleExtension.h"
#include "game/story/bubbles/SpeechBubble.h"

namespace tansy {
namespace {

using ::testing::AllOf;
using ::testing::ElementsAre;
using ::testing::HasSubstr;

/// Tests what the town's people do together once the whole town is built.
class TownLifeTest : public TownTest {
 protected:
  TownLifeTest() {
    for (const char* area : {"Map_Area1", "Map_Area2", "Map_Area3"})
      for (const std::string& task : AreaConfig::Current().GetItem(area)->finishTasks) Finish(task);
    Run(1);
  }

  static MapCharactorObject& Person(const std::string& id) { return *Town().GetMapCharactorObject(id); }
  // Counts whatever a person does while sitting. An animation that is missing from this list would
  // make the person seem to have left the table.
  static bool Sits(const std::string& id) {
    return Person(id).IsAnim({"Sit", "SitDown", "Sip", "Chat", "Laugh", "Strum"});
  }
  /// Restarts the game an hour later. Closes the panels and skips the cut scene that appear after the start.
  void ComeBack() {
    Restart(3600);
    for (int second = 0; second < 10; ++second) {
      Run(1);
      UISystem::Instance().HideAllUI();
      if (const Ref<Cutscene> scene = CutsceneManager::Current()->Get(CutsceneStartType::Block))
        scene->Skip();
    }
  }
  /// Runs until the condition is true, for the given minutes at most. Returns false if it stays false. Allow
  /// several minutes if people have to meet, because they choose their ways at random.
  template <class Condition>
  bool Until(Condition&& isTrue, int minutes = 1) {
    // One minute is 600 steps of 0.1 seconds. The condition is asked once more after the loop, so
    // it must bear being called twice at the same moment.
    for (int i = 0; i < 600 * minutes && !isTrue(); ++i) Run(0.1f);
    return isTrue();
  }
};

TEST_F(TownLifeTest, PeopleMeetForTeaAndChess) {
  ComeBack();
  const auto plays = [](const char* point) {
    const Ref<Cutscene> scene = Town().GetPoint(point)->IsAction() ? Person("C2").CurrCutscene() : nullptr;
    return scene.Exists();
  };
  bool hasTea = false, hasChess = false;
  const auto haveMet = [&] {
    // Each meeting is remembered once it was seen, because the two don't have to happen at the
    // same time.
    hasTea = hasTea || plays("Garden_TeaTime");
    hasChess = hasChess || plays("Market_ChessWithCat");
    return hasTea && hasChess;
  };
  EXPECT_TRUE(Until(haveMet, 5));
}

TEST_F(TownLifeTest, TeaTalkIsVisibleOnLongPhonesWithoutMovingTheMap) {
  ComeBack();
  tansy::Screen::SetSize(540, 1260);
  Thing("Garden_Tea").OnClick();
  ASSERT_TRUE(Until([] { return Sits("C1") && Sits("C2"); }));
  for (const char* id : {"C1", "C2"})
    EXPECT_TRUE(BubbleExtension::GetBubble<SpeechBubble>(Person(id).HeadRoot(), true)->IsTargetSeen()) << id;
}

TEST_F(TownLifeTest, PeopleTalkBelowAPanel) {
  ComeBack();
  UISystem::Instance().ShowUI("UIPanel_Setting", UIShowLayer::Popup);
  Run(1);
  // Ends what began before the panel, so a scene that is found now must have started below it.
  CutsceneManager::Current()->StopAllCutScene();
  EXPECT_TRUE(Until([] { return CutsceneManager::Current()->Has(CutsceneStartType::Point); }, 5));
}

TEST_F(TownLifeTest, WaterEffectKeepsItsHeight) {
  const Ref<SceneObject> water = Object("Charactors/C1/Water");
  EXPECT_FALSE(water->ActiveSelf());
  Person("C1").SetWaterEffectVisiable(true);
  EXPECT_TRUE(water->ActiveSelf());
  const float aside = water->GetNode().Position().x;
  Person("C1").SetWaterEffectHeight(1.5f);
  // The effect is set to the height 1.5 in the town, not relative to the person, and must keep its
  // place sideways.
  EXPECT_EQ(Vec2(water->GetNode().Position()), Vec2(aside, 1.5f));
}

TEST_F(TownLifeTest, TapOnTheTableCallsBothToTea) {
  const auto tea = [] { return Sits("C1") && Sits("C2"); };
  Thing("Garden_Tea").OnClick();
  ASSERT_TRUE(Until(tea));
  const float table = Thing("Garden_Tea").GetNode().Position().x;
  // C2 sits on the side with the smaller x and looks towards larger x, and C1 the other way round.
  EXPECT_LT(Person("C2").GetNode().Position().x, table);
  EXPECT_GT(Person("C1").GetNode().Position().x, table);
  EXPECT_GT(Person("C2").GetNode().Forward().x, 0.9f)
      << "The two people at the table must look at each other.";
  EXPECT_LT(Person("C1").GetNode().Forward().x, -0.9f);
  EXPECT_TRUE(Until([] { return Person("C2").IsAnim({"Walk"}); })) << "The person must get up after a while.";

  Thing("Garden_Tea").OnClick();
  ASSERT_TRUE(Until(tea));
  CutsceneManager::Current()->Play("Garden_Well", CutsceneStartType::Task, true);
  // Checked without letting time pass, so both must be free as soon as the scene of the well
  // begins.
  EXPECT_FALSE(Person("C1").CurrMapPoint() || Person("C2").CurrCutscene())
      << "The two people must stop their tea when the story needs one of them.";
  CutsceneManager::Current()->StopAllCutScene();
  EXPECT_TRUE(Until([] { return Person("C2").IsAnim({"Walk"}); }));
}

TEST_F(TownLifeTest, PeopleClimbOnlyOnStairs) {
  MapCharactorObject& heroine = Person("C1");
  heroine.StopMoving();
  Town().GetPoint("Garden_ByWell")->InitCharactors(heroine);
  for (const char* point : {"Market_ByFountain", "Garden_ByWell"}) {
    Town().SetNextPoints(Town().GetPoint(point));
    Until([&] {
      // Notes a step only when it differs from the last one. The walk that ends at the fountain
      // and the one that starts there become a single entry, which gives five in all.
      for (const char* step : {"Walk", "Climb", "Descend"})
        if (heroine.IsAnim({step}) && (happened.empty() || happened.back() != step)) Note(step);
      return heroine.CurrMapPoint() == Town().GetPoint(point) && !heroine.IsMovingStatus();
    });
  }
  EXPECT_THAT(happened, ElementsAre("Walk", "Climb", "Walk", "Descend", "Walk"));
}

TEST_F(TownLifeTest, RepairedThingIsUsedAtOnce) {
  // The fixture has completed this task before. Completing it again must bring C1 to the point
  // within one frame.
  Finish("Garden_Well");
  Frame();
  EXPECT_EQ(Person("C1").CurrMapPoint(), Town().GetPoint("Garden_ByWell"));
}

TEST_F(TownLifeTest, HeroineStandsOnTheGroundBesideARepairedThing) {
  for (const char* area : {"Map_Area1", "Map_Area2", "Map_Area3"})
    for (const std::string& task : AreaConfig::Current().GetItem(area)->finishTasks) {
      SCOPED_TRACE(task);
      CutsceneManager::Current()->Play(task, CutsceneStartType::Task, true);
      Run(0.1f);
      const Vec3 place = Person("C1").GetNode().Position();
      // Gives no value if there is no ground within 0.01, so the height is read only after the
      // assertion.
      const std::optional<Vec3> ground = WalkMesh::Nearest(place, 0.01f);
      ASSERT_TRUE(ground);
      EXPECT_NEAR(place.z, ground->z, 0.01f)
          << "The heroine isn't at the height of the ground, so she couldn't walk on from here.";
      CutsceneManager::Current()->StopAllCutScene();
    }
  const Ref<Cutscene> feast = CutsceneManager::Current()->Play("Mill_House", CutsceneStartType::Task, true);
  for (const char* guest : {"Tansy", "Bram", "Ada", "Coralie"})
    EXPECT_TRUE(WalkMesh::Nearest(feast->GetNode().FindChild(guest)->Position(), 0.1f))
        << guest << " isn't on the ground at the feast";
}

TEST_F(TownLifeTest, PointWithoutActionsForTwoIsReported) {
  MapPointItem both{"Both"}, alone{"Alone"};
  both.sActions_Inactive = alone.sActions_Inactive = {"Look"};
  MapPointConfig::Current().items.Fill("MapPointConfig", {both, alone}, &MapPointItem::id);
  const Ref<SceneObject> area = Scene::Create("Area"), points = Scene::Create("Points", area->GetNode());
  for (const auto& [id, people] : {std::pair("Both", std::vector<std::string>{"C1", "C2"}),
                                   std::pair("Alone", std::vector<std::string>{"C1"})}) {
    const Ref<MapPoint> point = Scene::Create(id, points->GetNode())->Add<MapPoint>();
    point->id = id;
    point->charactorIds = people;
  }
  for (const char* const part : {"MapArea1Objects", "Indicators"}) Scene::Create(part, area->GetNode());
  log.clear();
  Town().LoadDataOfSceneObject(area, false);
  // Exactly one message is expected. Both points know just one action, which is enough for the
  // single person at Alone but not for the two at Both.
  EXPECT_THAT(log, ElementsAre(AllOf(HasSubstr("Both"), HasSubstr("inactive"))));
}

TEST_F(TownLifeTest, SingleVisitorStandsOnThePoint) {
  const auto places = [](const std::string& people) {
    const Json point =
        Json::Parse(R"({"position": [1, 2, 3], "MapPoint": {"charactorIds": )" + people + "}}");
    return Template::Build("Point", point, "Point.json")->Clone()->Get<MapPoint>()->charactorPositions;
  };
  log.clear();
  EXPECT_THAT(places(R"(["C1"])"), ElementsAre(Vec3(1, 2, 3)));
  EXPECT_THAT(log, ElementsAre());
  // Two people can't share the point's own place, so without positions the list stays empty and
  // the log complains.
  EXPECT_THAT(places(R"(["C1", "C2"])"), ElementsAre());
  EXPECT_THAT(log, ElementsAre(HasSubstr("everybody needs one of each")));
}

}  // namespace
}  // namespace tansy
