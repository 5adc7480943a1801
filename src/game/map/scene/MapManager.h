#pragma once

#include <functional>
#include <set>
#include <string>
#include <vector>

#include "base/Delegate.h"
#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "engine/core/Component.h"
#include "game/map/camera/MapCamera.h"
#include "game/story/cutscenes/CutsceneStartType.h"

namespace tansy {

class Cutscene;
class MapArea;
class MapCharactorObject;
class MapAnimalArea;
class MapEnviromentObject;
class MapIndicatorObject;
class MapObject;
class MapPoint;
class UserModel;

/// The town's map: its areas and everything that stands in them. It keeps what others ask for by
/// its id, lets the people of the town live their day, and stops them while the story plays. The
/// root of the template "BraeEnv"; there is one.
class MapManager : public Component {
 public:
  /// None while no map is loaded.
  static inline RunState<Ref<MapManager>> _instance;
  static Ref<MapManager> Current() { return *_instance; }

  // --- What stands on the map. The first one of an id counts. --------------------------------

  OrderedMap<std::string, Ref<MapArea>> mapArea;
  OrderedMap<std::string, Ref<MapObject>> MapObjects;
  OrderedMap<std::string, Ref<MapCharactorObject>> Charactors;
  OrderedMap<std::string, Ref<MapEnviromentObject>> Environments;
  OrderedMap<std::string, Ref<MapIndicatorObject>> Indicators;
  OrderedMap<std::string, Ref<MapPoint>> MapPoints;

  // None for an unknown id.
  Ref<MapPoint> GetPoint(const std::string& id) const { return Known(MapPoints, id); }
  Ref<MapCharactorObject> GetMapCharactorObject(const std::string& id) const { return Known(Charactors, id); }
  Ref<MapEnviromentObject> GetMapEnviromentObject(const std::string& id) const {
    return Known(Environments, id);
  }
  Ref<MapIndicatorObject> GetMapIndicatorObject(const std::string& id) const { return Known(Indicators, id); }
  /// Where the character can go, in the order of the map.
  OrderedSet<Ref<MapPoint>>& GetIdelPoints(const std::string& characterId) {
    return idlePoints_[characterId];
  }

  /// Whose progress the map shows.
  Ref<UserModel> User();
  void SetUser(Ref<UserModel> user);
  bool IsSelfMap();
  const Ref<MapCamera>& mapCamera() const { return mapCamera_; }
  void SetMapCamera(Ref<MapCamera> camera);
  const Ref<SceneObject>& Area0() const { return area0_; }
  /// Where a bonus level lets birds come, as `MapConfig` says.
  Ref<MapAnimalArea> bonusLevelMapAnimalArea();
  static bool AreaResourceIsDownloaded() { return true; }

  // --- The start ---------------------------------------------------------------------------

  /// Builds the areas of the current map.
  void LoadResouce();
  /// Every object takes its look, some in each frame.
  Routine Init();
  /// The camera stands in the garden until all of it is mended, then at the first open task. Its star is in
  /// sight either way.
  void ShowWhereItGoesOn();
  /// The people come, and with them the opening scene; when that has ended, the map lives.
  Routine LoadCharactorsInScene();
  /// Raised at the end of the start, when the loading panel goes.
  Multicast<> MapSceneLoadInSceneEvent;

  void LoadDataOfSceneObject(Ref<SceneObject> object, bool loadsCharacters);
  void LoadDataForMapObject(Ref<Node> branch, bool selfOnly);
  using Finish = std::function<void()>;
  /// Those that an open point waits for.
  std::vector<std::string> CharactorsNeedLoad();
  /// At once, or when the town can be seen again.
  void LoadUnlockCharactors();
  void LoadUnlockCharactorsAsync(const OrderedMap<std::string, Finish>& finishes);
  Ref<SceneObject> LoadCharactorModel(const std::string& characterId);
  void LoadCharactorModelAsync(const std::string& characterId, Finish finish);
  void CharactorLoaded(Ref<SceneObject> object);
  /// Puts everyone on a point of theirs.
  void InitCharactorPositions();

  // --- The day -----------------------------------------------------------------------------

  /// The next frame takes it up; a blocking scene ends first.
  void SetPause(bool pause);
  bool IsPause() const { return isPaused_; }
  void UpdateObjectsPauseOrResume(bool pause);
  /// A tap on something asks for it: it begins as soon as it can.
  const Ref<MapPoint>& NextPoints() const { return nextPoint_; }
  void SetNextPoints(Ref<MapPoint> point) { nextPoint_ = point; }
  /// A scene holds these for its own people.
  void LockMapPoints(const std::vector<std::string>& ids);
  void ResetLockMapPoints() { lockedPoints_.clear(); }

  /// Every object of the map takes the look that the user model says.
  void UpdateViews();
  /// Areas that the story has opened lose their masks.
  void UpdateMapArea();
  /// Objects come and go with the story's tasks.
  void CheckMapObjectActive();
  void RefreshMapWishingTree();
  /// Whether a cut scene has the map to itself.
  static bool IsBlocked();
  /// Whether a finger that leaves something on the map has tapped it, and not moved the map.
  static bool IsTap();
  /// A tap on the map that moved nothing.
  void ShootingMap(Vec2 pixel);
  Ref<Cutscene> ReplayBuildingCutscene();

  void OnCreate() override;
  void OnActivate() override;
  void OnFrame() override;
  void OnDispose() override;

  HAS_MEMBERS(MapManager)

 private:
  template <class T>
  static Ref<T> Known(const OrderedMap<std::string, Ref<T>>& map, const std::string& id) {
    const Ref<T>* const found = map.Find(id);
    return found ? *found : Ref<T>();
  }
  bool IsLoaded(const std::string& characterId) const { return Charactors.Has(characterId); }
  void PlayOpening();
  /// Of the first task that can be done; none without one.
  Ref<MapIndicatorObject> FirstOpenPlace();
  /// In the opening scene the town itself stands still.
  void StepActors();
  void LetPeopleAct();
  void OnTaskFinished(const std::string& taskId);
  void OnCutsceneStart(Ref<Cutscene> scene, CutsceneStartType type);
  void OnCutsceneFinish(Ref<Cutscene> scene, CutsceneStartType type);

  MapCamera::ViewSize viewSize;
  Ref<UserModel> user_;
  std::shared_ptr<UserModel> ownUser_;
  Ref<MapCamera> mapCamera_;
  Ref<SceneObject> charactors_;
  Ref<SceneObject> area0_;
  OrderedMap<std::string, OrderedSet<Ref<MapPoint>>> idlePoints_;
  std::set<std::string> comingCharacters_;
  bool isInit_ = false;
  bool isPaused_ = false;
  /// When the pause was changed; -1 while all objects know it.
  int64_t pauseFrame_ = -1;
  /// The actors of a blocking scene go on.
  std::set<std::string> unpaused_;
  std::vector<Ref<MapPoint>> lockedPoints_;
  Ref<MapPoint> nextPoint_;
};

}  // namespace tansy
