#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "base/EnumNames.h"
#include "base/RunState.h"
#include "engine/core/Component.h"

namespace tansy {

class MapCamera;
class MapManager;
enum class SkinCustomizePanelEntry : int32_t;

/// What goes on in the map's scene; it decides what answers to touches.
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

/// The maps of the town.
enum class MapType : int32_t { House, Island, BeachParty };
ENUM_NAMES(MapType, House, Island, BeachParty)

/// Runs the scene of the town's map: loads the map into it, and keeps its status, which decides
/// whether the player may move the camera and whether the town lives or stands still. There is one
/// for the whole run.
class BraeEnvController : public Component {
 public:
  /// Raised with the new status.
  static constexpr const char* StatusUpdateEvent = "BraeEnvControllerStatusUpdateEvent";
  static constexpr const char* InitFinishedEvent = "BraeEnvControllerInitFinishedEvent";
  // Around a change of the map. Nothing raises them: the map of the start stays for the run.
  static constexpr const char* MapChangeStartEvent = "MapChangeStartEvent";
  static constexpr const char* MapChangeFinishedEvent = "MapChangeFinishedEvent";
  static constexpr const char* BeforeEnterMapAnimEvent = "BeforeEnterMapAnimEvent";
  static constexpr const char* AfterEnterMapAnimEvent = "AfterEnterMapAnimEvent";

  /// None while no map is loaded.
  static inline RunState<Ref<BraeEnvController>> current;

  Ref<MapCamera> mapCamera;
  BraeEnvStatus VisitBackStatus = BraeEnvStatus::None;

  BraeEnvStatus Status() const { return status_; }
  BraeEnvStatus LastStatus() const { return lastStatus_; }
  /// Tells everyone, even when it is the same again.
  void SetStatus(BraeEnvStatus status);
  /// Works out anew whether the player may move the camera.
  void UpdateOperable();
  /// The skin editor has chosen that skin, or none.
  void UpdateEditerSkin(const std::string& skinId, SkinCustomizePanelEntry entry);

  /// Builds the current map.
  Routine LoadMap();
  Routine InitScene();
  void UnLoadMap(MapType nextMap);

  /// Whether the player has opened the first area of that map.
  bool IsMapAreaUnlock(const std::string& map) const;
  /// Calls the action for a map that is closed, when it may.
  bool CanEnterMap(const std::string& map, bool mayTip, const std::function<void()>& lockTip) const;
  // The map that the start has chosen stays for the run.
  void ChangeMap(const std::string& /*map*/, const std::function<void()>& /*done*/) {}
  void GotoMap(const std::function<void()>& /*done*/, MapType /*map*/) {}

  void OnCreate() override;

  HAS_MEMBERS(BraeEnvController)

 private:
  /// Whoever the event brings is known from now on.
  void OnEventCutSceneTrigger(const std::string& eventName);

  Ref<MapManager> map_;
  BraeEnvStatus status_ = BraeEnvStatus::None;
  BraeEnvStatus lastStatus_ = BraeEnvStatus::None;
  /// What the skin editor changes.
  std::string editerSkinId_;
};

}  // namespace tansy
