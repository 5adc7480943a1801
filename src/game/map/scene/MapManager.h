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

/// The town's map: its areas and everything that stands in them. Finds objects by their ids, updates the
/// characters, and pauses them during cut scenes. The root of the template "BraeEnv". There is only one.
class MapManager : public Component {
 public:
  /// Null while no map is loaded.
  static inline RunState<Ref<MapManager>> _instance;
  static Ref<MapManager> Current() { return *_instance; }

  // --- Objects on the map. If two have the same id, the first is kept. -----------------------

  OrderedMap<std::string, Ref<MapArea>> mapArea;
  OrderedMap<std::string, Ref<MapObject>> MapObjects;
  OrderedMap<std::string, Ref<MapCharactorObject>> Charactors;
  OrderedMap<std::string, Ref<MapEnviromentObject>> Environments;
  OrderedMap<std::string, Ref<MapIndicatorObject>> Indicators;
  OrderedMap<std::string, Ref<MapPoint>> MapPoints;

  // Return null for an unknown id.
  Ref<MapPoint> GetPoint(const std::string& id) const { return FindIn(MapPoints, id); }
  Ref<MapCharactorObject> GetMapCharactorObject(const std::string& id) const {
    return FindIn(Charactors, id);
  }
  Ref<MapEnviromentObject> GetMapEnviromentObject(const std::string& id) const {
    return FindIn(Environments, id);
  }
  Ref<MapIndicatorObject> GetMapIndicatorObject(const std::string& id) const {
    return FindIn(Indicators, id);
  }
  /// Returns the points where the character can go, in the order in which they were loaded.
  OrderedSet<Ref<MapPoint>>& GetIdelPoints(const std::string& characterId) {
    return idlePoints_[characterId];
  }

  /// Returns the user whose progress the map shows.
  Ref<UserModel> User();
  void SetUser(Ref<UserModel> user);
  bool IsSelfMap();
  const Ref<MapCamera>& mapCamera() const { return mapCamera_; }
  void SetMapCamera(Ref<MapCamera> camera);
  const Ref<SceneObject>& Area0() const { return area0_; }
  /// Returns the area where birds appear for a bonus level, as set in `MapConfig`. Unused by this game.
  Ref<MapAnimalArea> bonusLevelMapAnimalArea();
  static bool AreaResourceIsDownloaded() { return true; }

  // --- The start ---------------------------------------------------------------------------

  /// Creates the areas of the current map.
  void LoadResouce();
  /// Sets the look of every object, a few in each frame.
  Routine Init();
  /// Loads the characters and plays the opening cut scene. Objects and characters of the town are only
  /// updated after the cut scene has ended.
  Routine LoadCharactorsInScene();
  /// Raised when the town has been loaded and the loading panel closes.
  Multicast<> MapSceneLoadInSceneEvent;

  /// Adds the content of an area to the map: its objects, the places of its tasks, and its `MapPoint`s.
  /// `object` is the root of the area.
  void LoadDataOfSceneObject(Ref<SceneObject> object, bool loadsCharacters);
  /// Adds the `MapObject`s of `branch` to the map. Also adds those below it, unless `selfOnly` is true.
  void LoadDataForMapObject(Ref<Node> branch, bool selfOnly);
  using Finish = std::function<void()>;
  /// Returns the ids of the characters who act at unlocked `MapPoint`s, but aren't loaded yet.
  std::vector<std::string> CharactorsNeedLoad();
  /// Loads the characters that `CharactorsNeedLoad` returns. If the town is hidden, they are loaded when it
  /// is shown again.
  void LoadUnlockCharactors();
  /// Like `LoadUnlockCharactors`, but in the background. `finishes` can contain a callback for the id of each
  /// character, which is called when they have been loaded. It isn't called if they were loaded before.
  void LoadUnlockCharactorsAsync(const OrderedMap<std::string, Finish>& finishes);
  /// Returns null if the character is already loaded, or if their id is unknown.
  Ref<SceneObject> LoadCharactorModel(const std::string& characterId);
  void LoadCharactorModelAsync(const std::string& characterId, Finish finish);
  void CharactorLoaded(Ref<SceneObject> object);
  /// Puts each character on one of their points. Unused by this game.
  void InitCharactorPositions();

  // --- Daily life --------------------------------------------------------------------------

  /// Pauses or resumes all objects of the map in the next frame. While `IsBlocked` returns true, this is
  /// delayed.
  void SetPause(bool pause);
  bool IsPause() const { return isPaused_; }
  /// Called by the map itself to apply `SetPause` to all objects.
  void UpdateObjectsPauseOrResume(bool pause);
  /// Returns the `MapPoint` that the player or a cut scene has chosen for the next action; may be null. The
  /// action begins as soon as the characters for it are free.
  const Ref<MapPoint>& NextPoints() const { return nextPoint_; }
  void SetNextPoints(Ref<MapPoint> point) { nextPoint_ = point; }
  /// Gives these `MapPoint`s precedence over all others: whenever their characters are free, they act there.
  /// Ends when a blocking cut scene or the action at `NextPoints` starts. Replaces the previous list. Called
  /// at the end of a cut scene with `Cutscene::mapPointIds`.
  void LockMapPoints(const std::vector<std::string>& ids);
  void ResetLockMapPoints() { lockedPoints_.clear(); }

  /// Updates the looks of all objects, the animals and the areas to match the progress of `User()`.
  void UpdateViews();
  /// Fades out the masks that cover the areas, if the story has opened them.
  void UpdateMapArea();
  /// Shows or hides objects, depending on the story.
  void CheckMapObjectActive();
  void RefreshMapWishingTree();
  /// Whether a blocking cut scene is playing: one that pauses everything on the map except its own actors.
  /// Also true while a dialogue is open, since the player may have skipped its cut scene before the last
  /// line.
  static bool IsBlocked();
  /// Whether the current touch counts as a tap. A touch that has moved the map doesn't.
  static bool IsTap();
  /// Called when the player taps the map, or ends a drag with a resting finger. If an egg of the daily
  /// `EggHunt` is under the pixel, collects it.
  void ShootingMap(Vec2 pixel);
  /// Unused by this game.
  Ref<Cutscene> ReplayBuildingCutscene();

  void OnCreate() override;
  void OnActivate() override;
  void OnFrame() override;
  void OnDispose() override;

  HAS_MEMBERS(MapManager)

 private:
  template <class T>
  static Ref<T> FindIn(const OrderedMap<std::string, Ref<T>>& map, const std::string& id) {
    const Ref<T>* const found = map.Find(id);
    return found ? *found : Ref<T>();
  }
  bool IsLoaded(const std::string& characterId) const { return Charactors.Has(characterId); }
  void PlayOpening();
  /// Updates only the actors of the opening cut scene, while the rest of the town stands still.
  void StepActors();
  void TriggerMapPoints();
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
  /// Number of the frame in which a pause or its end was last requested; -1 after the request has been
  /// applied to all objects.
  int64_t pauseFrame_ = -1;
  /// Ids of the actors of a blocking cut scene, who aren't paused.
  std::set<std::string> unpaused_;
  std::vector<Ref<MapPoint>> lockedPoints_;
  Ref<MapPoint> nextPoint_;
};

}  // namespace tansy
