#pragma once

#include <string>

#include "engine/core/Component.h"

namespace tansy {

/// Gives everything below it one drawing layer, except what has a helper of its own. No template of
/// this game has one.
class SortingLayerHelper : public Component {
 public:
  std::string SortingLayerName = "Default";
  /// -1 leaves each one's order.
  int32_t SortingOrder = -1;

  void Refresh() { ChangeSortingLayer(GetNode()); }
  void ChangeSortingLayer(Node& node);

  void OnBegin() override { Refresh(); }

  HAS_MEMBERS(SortingLayerHelper)
};

}  // namespace tansy
