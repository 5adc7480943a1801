#pragma once

#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "engine/core/Component.h"

namespace tansy {

/// Hides eggs on the map, which the player finds with a tap. Its children are the places: those
/// with "_e_" in their names are easy to find. What was found is remembered.
class MapEggManager : public Component {
 public:
  /// Raised with the egg's pixel and the third part of its name.
  static constexpr const char* FoundAnEggInMapEvent = "MapEggManager.FoundAnEggInMapEvent";
  static constexpr const char* prefsKey = "MapEggManager_map_egg_current_points";

  static inline RunState<Ref<MapEggManager>> instance;

  std::vector<Ref<SceneObject>> EggPoints;
  /// Those of the present hunt; false once found.
  OrderedMap<Ref<SceneObject>, bool> CurrentEggPoints;
  int32_t totalEasyEggCount = 4;
  int32_t totalHardEggCount = 3;

  /// Begins a new hunt, unless too few places are free. Eggs that were not found don't stay where
  /// they were.
  void Refresh();
  void ShowEggs();
  void HideEggs();
  void HitEgg(Vec2 pixel);
  void Reset();

  void OnCreate() override;
  void OnDispose() override;

  HAS_MEMBERS(MapEggManager)

 private:
  void Serialize() const;
  void Deserialize();
};

}  // namespace tansy
