#pragma once

#include <string>

#include "engine/core/Component.h"

namespace tansy {

/// Sets the drawing layer of the object and everything below it. Skips child nodes that have a
/// `SortingLayerHelper` of their own, and everything below these.
/// Unused by this game.
class SortingLayerHelper : public Component {
 public:
  std::string SortingLayerName = "Default";
  /// The drawing order of all renderers below the object; -1 leaves each renderer's own order unchanged.
  int32_t SortingOrder = -1;

  void Refresh() { ChangeSortingLayer(GetNode()); }
  void ChangeSortingLayer(Node& node);

  void OnBegin() override { Refresh(); }

  HAS_MEMBERS(SortingLayerHelper)
};

}  // namespace tansy
