#pragma once

#include <memory>

#include "engine/core/Component.h"

namespace tansy {

struct AreaItem;
class MapManager;

/// One area on the loaded map. Its template stands there from the start; while it is locked, what
/// the template's child "mask" holds lies over it.
class MapArea : public Component {
 public:
  /// Loads the area's template below the map's root.
  void Init(std::shared_ptr<const AreaItem> item, Ref<MapManager> manager);
  /// Makes its contents known to the manager.
  void LoadData();
  /// Whether it is open for the map's user.
  bool IsActive() const;
  /// Whether that has been seen.
  bool IsUnlock() const { return hasActive_; }
  /// Lifts the mask once the story has opened the area.
  Routine Routine_RefreshResource();
  /// Takes the state that the map's user says, at once: another saved game may open or close it.
  void Recover();
  const Ref<SceneObject>& UnLockView() const { return unlockView_; }
  void CashSceneObject();

 private:
  Ref<SceneObject> Mask() const;
  void ShowMask(bool shown) const;
  /// Straw or green.
  void RefreshGround();

  std::shared_ptr<const AreaItem> item_;
  Ref<MapManager> manager_;
  Ref<SceneObject> unlockView_;
  bool hasActive_ = false;
};

}  // namespace tansy
