#pragma once

#include <functional>
#include <string>

#include "base/OrderedMap.h"
#include "engine/core/SceneObject.h"

namespace tansy {

/// The marks over the places of the map that can be decorated. They are made when they are first
/// needed, and kept. One of them is in view when they come.
class DressPoints {
 public:
  explicit DressPoints(Component& screen) : screen_(screen) {}

  /// Shows a mark over each place that the player owns a decoration for, and over each thing with other
  /// looks. `tapped` gets the id of the place or thing.
  void ShowAll(std::function<void(const std::string&)> tapped);
  void HideAll();
  /// The map has gone, and they with it.
  void Clear() { points_.Clear(); }

 private:
  void Load(const std::string& indicatorId, const Ref<Node>& place);

  Component& screen_;
  OrderedMap<std::string, Ref<SceneObject>> points_;
  std::function<void(const std::string&)> tapped_;
  bool isShown_ = false;
};

}  // namespace tansy
