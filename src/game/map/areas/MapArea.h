#pragma once

#include <memory>

#include "engine/core/Component.h"

namespace tansy {

struct AreaItem;
class MapManager;

/// An area of the loaded map. Its template is instantiated when the map is loaded. While the area is locked,
/// the child "mask" of the template covers it.
class MapArea : public Component {
 public:
  /// Instantiates the area's template under the root node of the map.
  void Init(std::shared_ptr<const AreaItem> item, Ref<MapManager> manager);
  /// Registers the area's objects with the `MapManager`, which finds them by their ids.
  void LoadData();
  /// Whether the story has opened the area, according to the progress of `MapManager::User()`.
  bool IsActive() const;
  /// Whether the area is shown as open, without its mask.
  bool IsUnlock() const { return hasActive_; }
  /// Fades out the mask if the story has opened the area.
  Routine Routine_RefreshResource();
  /// Updates the area to the progress of `MapManager::User()` without an animation, for example after another
  /// saved game was loaded.
  void UpdateWithoutAnimation();
  const Ref<SceneObject>& UnLockView() const { return unlockView_; }
  /// Gives the area's object to `GameManager::AddCashObject`, which keeps it when the map is unloaded.
  void CashSceneObject();

 private:
  Ref<SceneObject> Mask() const;
  void ShowMask(bool shown) const;
  void RefreshGround();

  std::shared_ptr<const AreaItem> item_;
  Ref<MapManager> manager_;
  Ref<SceneObject> unlockView_;
  bool hasActive_ = false;
};

}  // namespace tansy
