#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/Component.h"

namespace tansy {

class BoxCollider;
class Renderer;

// The town can set the drawing order of an object with order tags: invisible `BoxCollider`s that lie flat
// high above the map, and whose names end in an underscore and a number. An object below a tag gets this
// number as its order. The map of this game has no tags, because objects that are further back are also
// higher on the screen, so that their positions already decide the order.

/// Base of objects that take their drawing order from the order tag above them. Unused by this game.
class MapSortingOrderItem : public Component {
 public:
  /// Added to the number of the order tag.
  int32_t orderOffset = 0;

  virtual void SetOrder(int32_t /*order*/) {}
  /// Returns the position above which the order tag is searched.
  virtual Vec3 CheckPositon() const { return Vec3(0); }
  /// Returns the order at the current position; `orderOffset` if there is no order tag above it.
  int32_t CurrOrder();
  void UpdateOrder() { SetOrder(CurrOrder()); }

  HAS_MEMBERS(MapSortingOrderItem)

 private:
  Ref<BoxCollider> currentOrderTag_;
  int32_t currentOrder_ = 0;
};

/// Gives all renderers below its object the drawing order of the order tag above it. If there is no tag, or
/// its name has no number, the renderers keep their orders. Unused by this game.
class SetSortingOrder : public Component {
 public:
  int32_t orderOffset = 0;

  /// Finds the renderers.
  void InitRender();
  void UpdateSortingOrder();

  void OnActivate() override;
  void OnBegin() override { InitRender(); }
  void OnFrame() override { UpdateSortingOrder(); }

  HAS_MEMBERS(SetSortingOrder)

 private:
  std::vector<Ref<Renderer>> RendererList;
  Ref<BoxCollider> CurrentOrderTag;
};

}  // namespace tansy
