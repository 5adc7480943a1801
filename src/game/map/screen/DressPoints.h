#pragma once

#include <functional>
#include <string>

#include "base/OrderedMap.h"
#include "engine/core/SceneObject.h"

namespace tansy {

/// The marks over the places of the map that can be decorated. They are created when they are first needed.
class DressPoints {
 public:
  explicit DressPoints(Component& screen) : screen_(screen) {}

  /// Shows a mark over each place that the player has won a decoration for, and over each object whose look
  /// can be changed. Then moves the camera so that at least one mark is in view. `tapped` is called with the
  /// id of the place or object.
  void ShowAll(std::function<void(const std::string&)> tapped);
  void HideAll();
  /// Forgets the marks, because they have been destroyed together with the map.
  void Clear() { points_.Clear(); }

 private:
  void Load(const std::string& indicatorId, const Ref<Node>& place);

  Component& screen_;
  OrderedMap<std::string, Ref<SceneObject>> points_;
  std::function<void(const std::string&)> onTapped_;
  bool isShown_ = false;
};

}  // namespace tansy
