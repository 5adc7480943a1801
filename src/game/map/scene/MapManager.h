#pragma once

#include <string>

#include "base/Delegate.h"
#include "base/OrderedMap.h"
#include "base/RunState.h"
#include "engine/core/Component.h"

namespace tansy {

class MapArea;
class UserModel;

/// The town's map: its areas and everything that stands in them. The root of the template
/// "BraeEnv".
class MapManager : public Component {
 public:
  /// None while no map is loaded.
  static inline RunState<Ref<MapManager>> _instance;
  static Ref<MapManager> Current() { return *_instance; }

  /// By area id.
  OrderedMap<std::string, Ref<MapArea>> mapArea;
  /// Raised at the end of the start, when the loading panel goes.
  Multicast<> MapSceneLoadInSceneEvent;
  /// Whose progress the map shows.
  Ref<UserModel> User;

  /// Builds the areas of the current map.
  void LoadResouce();
  /// Every object of the map takes the look that the user model says. There are none yet.
  void UpdateViews() {}
  /// Every area shows whether it is open. Nothing stands in them yet.
  void UpdateMapArea() {}

  void OnCreate() override;
};

}  // namespace tansy
