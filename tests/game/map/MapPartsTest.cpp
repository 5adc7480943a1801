/*
 * Tests the moving and clickable parts of the town's map on a small template of its own. Each test
 * copies the shipped content to a temporary folder, adds the template and a simple lamp animation,
 * and starts the town from there. The fixture then places the parts under the town and registers
 * "Lamp" and "Walker", so that the map treats them like its own objects. The tests click, wait or
 * finish tasks and compare what the parts show or report. The waiting times follow from the
 * durations in the template and the animation, so they must be changed together.
 */
#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <stdlib.h>

#include "engine/assets/Assets.h"
#include "engine/effects/SkeletalAnim.h"
#include "engine/input/Input.h"
#include "game/board/player/PlayerData.h"
#include "game/map/TownTest.h"
#include "game/map/animals/MapAnimalArea.h"
#include "game/map/areas/MapConfig.h"
#include "game/map/eggs/MapEggManager.h"
#include "game/map/objects/MapObjectConfig.h"
#include "game/map/objects/SkeletalAnimOneByOne.h"
#include "game/map/scene/MapManager.h"
#include "game/map/skins/MapSkinObject.h"
#include "game/story/staging/MapEvents.h"
#include "sdk/foundation/core/EventManager.h"

namespace tansy {
namespace {

using Osprey::EventManager::EventManager;
using ::testing::ElementsAre;

/// A template with the objects for the tests below. Some of their components aren't used by any area of the
/// game yet.
constexpr const char* Parts = R"({
  "position": [-12, 2, 0],
  "children": {
    "Paint": {"MapAreaObjectList": {"TaskId": "Garden_Gate", "LockColor": "#808080", "ObjectList": ["Stone"]}},
    "Stone": {"SkeletalAnim": "Lamp"},
    "Flag": {"MapSkinObject": {}, "SkeletalAnim": {"data": "Lamp", "animation": "OffToOn", "loop": false}},
    "House": {"SkeletalAnimOneByOne": {"animName": "OffToOn", "deltaTime": 0.2}, "children": {"Wall": {"SkeletalAnim": "Lamp"}, "Roof": {"SkeletalAnim": "Lamp"}}},
    "Eggs": {"MapEggManager": {"totalEasyEggCount": 1, "totalHardEggCount": 0}, "children": {"Mapegg_e_Red": {"children": {"Shell": {"BoxCollider": {}}}}}},
    "NameWall": {"children": {"T_Name": {"children": {"Name": {"Text": "?"}}}}, "MapClickObject": {}},
    "Garden_Well": {"MapBuildingInfoObject": {}, "BoxCollider": {}},
    "Hole": {"MapAnimalArea": {"terrestrialAnimalsHolder": "."}, "children": {"Mouse": {"MapTerrestrialAnimal": {"moveSpeed": 0.5, "pathes": [{"points": [{}, {"pos": [1, 0, 0]}]}]}}}},
    "Things": {"children": {
      "Lamp": {"MapSwitchObject": {"autoOffTimeLength": 1}, "children": {"Skins": {"children": {"0": {"SkeletalAnim": "Lamp"}}}}},
      "Walker": {"MapFootPrint": {"footReference": "Ground", "lFoots": ["Foot"], "lFootPrint": "Print", "actives": [false, true]}, "children": {"Ground": {}, "Foot": {}, "Print": {"active": false}}}
    }}
  }
})";

// Both transitions last 0.3 seconds, on which the times in the tests rest. The two still
// animations have no keys.
constexpr const char* Lamp = R"({
  "limbs": {"Bulb": {"sprite": "💡"}},
  "animations": {"OffStill": {}, "OnStill": {}, "OffToOn": {"parts": {"Bulb": {"scale": [[0, 1], [0.3, 2]]}}}, "OnToOff": {"parts": {"Bulb": {"scale": [[0, 2], [0.3, 1]]}}}}
})";

/// Copies the content that ships with the game and adds `Parts`. Returns the folder of the copy.
std::string ContentWithParts() {
  namespace fs = std::filesystem;
  // `mkdtemp` replaces the six X in place, so it needs the writable `data()`, and gives each test
  // a folder of its own.
  std::string folder = (fs::temp_directory_path() / "tansy-content-XXXXXX").string();
  if (!mkdtemp(folder.data())) throw std::runtime_error("no folder for the test's content");
  fs::copy(TANSY_CONTENT_FOLDER, folder, fs::copy_options::recursive);
  // The temporary streams close at the end of their lines, so both files are complete before the
  // game reads them.
  std::ofstream(folder + "/templates/Parts.json") << Parts;
  std::ofstream(folder + "/data/Lamp.json") << Lamp;
  return folder;
}

class MapPartsTest : public TownTest {
 protected:
  // `ContentWithParts` runs before the constructor of `TownTest`, so the files exist when the game
  // starts.
  MapPartsTest() : TownTest(ContentWithParts()) {
    // The two objects aren't in the game's table, so they get an entry with just an id before the
    // map loads their data.
    for (const char* id : {"Lamp", "Walker"}) {
      MapObjectItem item;
      item.id = id;
      MapObjectConfig::Current().items.Set(id, std::make_shared<const MapObjectItem>(item));
    }
    parts_ = Assets::Instantiate("Parts", Town().GetNode());
    Town().LoadDataForMapObject(At("Things"), false);
    // `Thing` dereferences what it finds, so it may be used only after the objects were loaded
    // above.
    for (const char* id : {"Lamp", "Walker"}) Thing(id).RecoverSkin();
    Frame();
  }
  // Runs before the destructor of `TownTest`, while the options still name the folder of this
  // test.
  ~MapPartsTest() override { std::filesystem::remove_all(Engine::Options().contentFolder); }

  // Paths start at the root of the template, not at the town.
  Ref<Node> At(const std::string& path) const { return parts_->GetNode().FindChild(path); }
  static MapObject& Thing(const std::string& id) { return **Town().MapObjects.Find(id); }

  Ref<SceneObject> parts_;
};

TEST_F(MapPartsTest, TapSwitchesALampOnForAWhile) {
  const auto figure = At("Things/Lamp/Skins/0")->Get<SkeletalAnim>();
  Note(figure->CurrentAnimation());
  Thing("Lamp").OnClick();
  // The notes are taken 0, 0.1, 0.6 and 1.6 seconds after the tap. The lamp is still switching on
  // at 0.1, shines at 0.6, and is going out at 1.6 because of the `autoOffTimeLength` of one
  // second.
  for (const float seconds : {0.1f, 0.5f, 1.0f, 0.5f}) {
    Note(figure->CurrentAnimation());
    Run(seconds);
  }
  EXPECT_THAT(happened, ElementsAre("OffStill", "OffToOn", "OffToOn", "OnStill", "OnToOff"));
}

TEST_F(MapPartsTest, FeetLeavePrintsForAWhile) {
  // The hidden `Print` is a child as well, so the number is compared with the one from before and
  // not with a fixed one.
  const size_t before = At("Things/Walker")->ChildCount();
  At("Things/Walker/Foot")->SetLocalPosition({0, 0.1f, 0});
  Run(0.1f);
  EXPECT_EQ(At("Things/Walker")->ChildCount(), before + 1);
  // The print must be gone at most 1.2 seconds after the foot moved.
  Run(1.1f);
  EXPECT_EQ(At("Things/Walker")->ChildCount(), before);
}

TEST_F(MapPartsTest, HouseIsBuiltPartByPart) {
  At("House")->Get<SkeletalAnimOneByOne>()->PlayAnim("", true,
                                                     [this](const std::string& last) { Note(last); });
  EXPECT_TRUE(At("House/Wall")->Object().ActiveSelf());
  EXPECT_FALSE(At("House/Roof")->Object().ActiveSelf());
  // The wall starts at once and the roof 0.2 seconds later, each for 0.3 seconds, so the house is
  // finished at 0.5. Nothing may be reported at 0.4, and exactly one end at 0.6.
  Run(0.4f);
  EXPECT_TRUE(happened.empty());
  Run(0.2f);
  EXPECT_THAT(happened, ElementsAre("OffToOn"));
}

TEST_F(MapPartsTest, ReplayRepeatsASingleAnimation) {
  // The animation starts with the template and doesn't loop. The listener is added while it still
  // plays, so its first end is heard, and only `Replay` can cause the second.
  At("Flag")->Get<SkeletalAnim>()->Completed.Add(this,
                                                 [this](const AnimationEntry& played) { Note(played.name); });
  Run(1);
  At("Flag")->Get<MapSkinObject>()->Replay();
  Run(1);
  EXPECT_THAT(happened, ElementsAre("OffToOn", "OffToOn"));
}

TEST_F(MapPartsTest, FinishedTasksColourAndMarkTheirThings) {
  PlayerData::SetPlayerName("Ann");
  const auto stone = At("Stone")->Get<SkeletalAnim>();
  // The lock colour #808080 has a red part of 128 / 255, about 0.5. Finishing the task restores
  // the full 1.
  EXPECT_LT(stone->GetColor().r, 0.6f);
  User().GetTaskInfo("Garden_Gate")->SetStatus(TaskStatus::Finish, true);
  EXPECT_EQ(stone->GetColor().r, 1);
  const Ref<SceneObject> mark = At("Garden_Well")->Object();
  EXPECT_FALSE(mark->ActiveSelf());
  // The mark of the well appears only when its task can be built, and a tap on it finishes the
  // task.
  User().GetTaskInfo("Garden_Well")->SetStatus(TaskStatus::Build, true);
  EXPECT_TRUE(mark->ActiveSelf());
  Tap(*mark);
  EXPECT_TRUE(User().IsFinished("Garden_Well"));
  // The template starts with "?", so the name must have been filled in by the game.
  EXPECT_EQ(At("NameWall/T_Name/Name")->Get<Text>()->GetText(), PlayerData::GetLocalPlayerName());
}

TEST_F(MapPartsTest, EggIsFoundOnlyOnce) {
  EventManager::RegisterEvent<Vec3, std::string>(
      MapEggManager::FoundAnEggInMapEvent,
      {parts_.Get(), [this](const Vec3&, const std::string& kind) { Note(kind); }});
  const auto eggs = At("Eggs")->Get<MapEggManager>();
  eggs->Refresh();
  eggs->ShowEggs();
  // A thumb rests on the screen, and the finger that taps rolls as it lets go.
  Input::Press(1, {20, 300});
  Run(1);
  // Measured once, so the second tap goes to the place where the egg was. It must not report the
  // egg again.
  const Vec2 place = MiddleOf(*Object("Shell"));
  for (int tap = 0; tap < 2; ++tap) {
    Input::Press(0, place);
    Frame();
    Input::Move(0, place + Vec2(0, 6));
    Input::Release(0, place + Vec2(0, 6));
    Run(0.1f);
  }
  EXPECT_THAT(happened, ElementsAre("Red"));
}

TEST_F(MapPartsTest, MouseComesOutAndReturnsHome) {
  const Ref<SceneObject> mouse = At("Hole/Mouse")->Object();
  EXPECT_FALSE(mouse->ActiveSelf());
  Run(2.2f);
  ASSERT_TRUE(mouse->ActiveSelf());
  // The path is 1 long at a speed of 0.5, so one way takes about 2 seconds. Checking in small
  // steps for up to 5 seconds keeps the test independent of the exact moment of the return.
  for (int i = 0; i < 100 && mouse->ActiveSelf(); ++i) Run(0.05f);
  EXPECT_FALSE(mouse->ActiveSelf());
}

TEST_F(MapPartsTest, BirdFlyEventWakesTheAreaFromTheTable) {
  const Ref<BraeBirdFlyEvent> event = Scene::Create("Scene")->Add<BraeBirdFlyEvent>();
  event->Trigger();  // Does nothing without the table.
  MapConfig::Current().BonusLevelMapAnimalArea.Set("House", "Aviary");
  // Has the name from the table and lies below the map, so that the event can find it.
  const Ref<MapAnimalArea> area =
      Scene::Create("Aviary", MapManager::Current()->GetNode())->Add<MapAnimalArea>();
  area->PauseOrResume(true);
  event->Trigger();
  EXPECT_FALSE(area->PauseOrResume(false)) << "The event must have resumed the area.";
}

}  // namespace
}  // namespace tansy
