#pragma once

#include <cstdint>
#include <string>

#include "base/EnumNames.h"
#include "base/RunState.h"
#include "engine/core/Component.h"

namespace tansy {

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

/// Runs the scene of the town's map, in which there is one.
class BraeEnvController : public Component {
 public:
  /// Raised with the new status.
  static constexpr const char* StatusUpdateEvent = "BraeEnvControllerStatusUpdateEvent";

  /// None while no map is loaded.
  static inline RunState<Ref<BraeEnvController>> current;

  BraeEnvStatus Status() const { return status_; }
  BraeEnvStatus LastStatus() const { return lastStatus_; }
  /// Tells everyone, even when it is the same again.
  void SetStatus(BraeEnvStatus status);

  /// Builds the current map.
  Routine LoadMap();
  Routine InitScene();

  void OnCreate() override;

 private:
  BraeEnvStatus status_ = BraeEnvStatus::None;
  BraeEnvStatus lastStatus_ = BraeEnvStatus::None;
};

}  // namespace tansy
