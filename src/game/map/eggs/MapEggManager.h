#pragma once

#include <string>
#include <vector>

#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "engine/core/Component.h"

namespace tansy {

/// Hides eggs on the map, which the player finds by tapping. Its children are the places for eggs; places
/// with "_e_" in their names are easy to find. Saves which eggs were found.
class MapEggManager : public Component {
 public:
  /// Raised when the player finds an egg, with the egg's position in pixels and its colour. The colour is
  /// part of the name of the egg's object, such as "Blue" in "Mapegg_e_Blue_2".
  static constexpr const char* FoundAnEggInMapEvent = "MapEggManager.FoundAnEggInMapEvent";
  /// The preference that stores `CurrentEggPoints`, such as "3|7_|12": indices in `EggPoints`, with a "_"
  /// after those of the eggs that have been found.
  static constexpr const char* prefsKey = "MapEggManager_map_egg_current_points";

  static inline RunState<Ref<MapEggManager>> instance;

  std::vector<Ref<SceneObject>> EggPoints;
  /// The places that had an egg when the current hunt began. The value is false once the egg has been found.
  OrderedMap<Ref<SceneObject>, bool> CurrentEggPoints;
  int32_t totalEasyEggCount = 4;
  int32_t totalHardEggCount = 3;

  /// Begins a new hunt and removes the eggs that are left from the previous one. The places of these eggs
  /// aren't used in the new hunt. Does nothing if too few other places remain. The new eggs are invisible
  /// until `ShowEggs` is called.
  void Refresh();
  void ShowEggs();
  void HideEggs();
  void HitEgg(Vec2 pixel);
  /// Ends the current hunt. Unused by this game.
  void Reset();

  void OnCreate() override;
  void OnDispose() override;

  HAS_MEMBERS(MapEggManager)

 private:
  void Serialize() const;
  void Deserialize();
};

}  // namespace tansy
