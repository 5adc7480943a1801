#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "base/EnumNames.h"
#include "base/RunState.h"
#include "engine/core/Component.h"

namespace tansy {

class Canvas;
class MapCamera;
class MapManager;
class Rect;
enum class SkinCustomizePanelEntry : int32_t;

/// What is going on in the map's scene, such as a cut scene. Determines whether the player may move the
/// camera, and whether the objects of the town are paused. After the start, this game only uses `Normal`,
/// `Cutscene` and `Editer`, which means that the skin editor is open.
enum class BraeEnvStatus : int32_t {
  None,
  Normal,
  Task,
  Editer,
  Cutscene,
  Visit,
  CharacterInfo,
  Social,
  BeachPartyMap,
};
ENUM_NAMES(BraeEnvStatus, None, Normal, Task, Editer, Cutscene, Visit, CharacterInfo, Social, BeachPartyMap)

/// The maps. `House` is the whole town; the others don't exist in this game.
enum class MapType : int32_t { House, Island, BeachParty };
ENUM_NAMES(MapType, House, Island, BeachParty)

/// Controls the scene of the town's map. Loads the map and keeps the scene's status, which decides whether
/// the player may move the camera and whether the town is paused. There is one controller for the whole game
/// session.
class BraeEnvController : public Component {
 public:
  /// Raised by `SetStatus`, with the new status of the scene.
  static constexpr const char* StatusUpdateEvent = "BraeEnvControllerStatusUpdateEvent";
  static constexpr const char* InitFinishedEvent = "BraeEnvControllerInitFinishedEvent";
  // Events about a change of the map, which never happens during a game session. Unused by this game.
  static constexpr const char* MapChangeStartEvent = "MapChangeStartEvent";
  static constexpr const char* MapChangeFinishedEvent = "MapChangeFinishedEvent";
  static constexpr const char* BeforeEnterMapAnimEvent = "BeforeEnterMapAnimEvent";
  static constexpr const char* AfterEnterMapAnimEvent = "AfterEnterMapAnimEvent";

  /// Null before the map's scene is created.
  static inline RunState<Ref<BraeEnvController>> current;

  Ref<MapCamera> mapCamera;
  BraeEnvStatus VisitBackStatus = BraeEnvStatus::None;

  BraeEnvStatus Status() const { return status_; }
  BraeEnvStatus LastStatus() const { return lastStatus_; }
  /// Raises `StatusUpdateEvent`, even if the status stays the same.
  void SetStatus(BraeEnvStatus status);
  /// Updates whether the player may move the camera, and whether the town is paused.
  void UpdateOperable();
  /// Called when the skin editor opens or closes. `skinId` is the skin that the player changes, and `entry`
  /// tells what opened the editor. `skinId` is empty when the editor closes.
  void UpdateEditerSkin(const std::string& skinId, SkinCustomizePanelEntry entry);
  /// Called when a hint of the `TutorialManager` starts or ends. The player can't move the camera during it.
  void OnTuorialStart(const std::string& tutorial);

  /// Creates the map that the player was on last.
  Routine LoadMap();
  Routine InitScene();
  /// Unused by this game.
  void UnLoadMap(MapType nextMap);

  /// Whether the story has opened the first area of the map.
  bool IsMapAreaUnlock(const std::string& map) const;
  /// Returns whether the story has opened the map. If not and `mayTip` is true, calls `lockTip`.
  /// Unused by this game.
  bool CanEnterMap(const std::string& map, bool mayTip, const std::function<void()>& lockTip) const;
  // These functions do nothing, since the map never changes during a game session. Unused by this game.
  void ChangeMap(const std::string& /*map*/, const std::function<void()>& /*done*/) {}
  void GotoMap(const std::function<void()>& /*done*/, MapType /*map*/) {}

  // Return parts of the interface that belong to `UISystem`. Unused by this game.
  static Ref<Canvas> uiRoot();
  static Ref<Canvas> uiOverlayRoot();
  static Ref<Rect> uiSelect();

  void OnCreate() override;

  HAS_MEMBERS(BraeEnvController)

 private:
  /// Called when a cut scene triggers a story event. Unlocks the characters, and the facts about them, that
  /// the table "EventConfig" lists for the event.
  void OnEventCutSceneTrigger(const std::string& eventName);

  Ref<MapManager> map_;
  BraeEnvStatus status_ = BraeEnvStatus::None;
  BraeEnvStatus lastStatus_ = BraeEnvStatus::None;
  /// The skin that the player is changing in the skin editor; empty if there is none.
  std::string editerSkinId_;
};

}  // namespace tansy
