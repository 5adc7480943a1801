#include "game/map/objects/MapSortingOrderItem.h"

#include "base/Numbers.h"
#include "engine/core/Scene.h"
#include "engine/input/BoxCollider.h"
#include "engine/ui/Renderer.h"

namespace tansy {

COMPONENT(MapSortingOrderItem)
COMPONENT(SetSortingOrder)
MEMBERS_OF(MapSortingOrderItem, orderOffset)
MEMBERS_OF(SetSortingOrder, orderOffset)

namespace {

/// Returns the lowest order tag above this position of the map; null if there is none.
Ref<BoxCollider> OrderTagAbove(Vec3 position) {
  constexpr float Lowest = 398, Height = 9;
  Ref<BoxCollider> lowest;
  float lowestShare = 1;
  for (const Ref<BoxCollider>& tag : Scene::FindAll<BoxCollider>()) {
    const Node& node = tag->GetNode();
    const Vec3 from = node.ToLocal({position.x, Lowest, position.z}),
               to = node.ToLocal({position.x, Lowest + Height, position.z});
    if (from.z == to.z) continue;
    // Where the line from `from` to `to` passes through the plane of the box.
    const float share = from.z / (from.z - to.z);
    const Vec2 fromMiddle = Vec2(from + (to - from) * share) - tag->Offset();
    if (share < 0 || share > lowestShare ||
        glm::any(glm::greaterThan(glm::abs(fromMiddle), tag->Size() * 0.5f)))
      continue;
    lowest = tag;
    lowestShare = share;
  }
  return lowest;
}

/// Reads the number at the end of the tag's name. Returns false if there is none.
bool ReadOrder(const BoxCollider& tag, int32_t& order) {
  const std::string name = tag.Name();
  return TryParseInt32(name.substr(name.rfind('_') + 1), order);
}

}  // namespace

int32_t MapSortingOrderItem::CurrOrder() {
  const Ref<BoxCollider> tag = OrderTagAbove(CheckPositon());
  if (tag != currentOrderTag_) {
    currentOrder_ = 0;
    if (tag) ReadOrder(*tag, currentOrder_);
    currentOrderTag_ = tag;
  }
  return currentOrder_ + orderOffset;
}

void SetSortingOrder::InitRender() { RendererList = Object().AllInChildren<Renderer>(Search::All); }

void SetSortingOrder::OnActivate() {
  if (RendererList.empty()) InitRender();
  UpdateSortingOrder();
}

void SetSortingOrder::UpdateSortingOrder() {
  const Ref<BoxCollider> tag = OrderTagAbove(GetNode().Position());
  if (!tag || tag == CurrentOrderTag) return;
  CurrentOrderTag = tag;
  int32_t order = 0;
  if (!ReadOrder(*tag, order)) return;
  for (const Ref<Renderer>& renderer : RendererList)
    if (renderer) renderer->SetSortingOrder(orderOffset + order);
}

}  // namespace tansy
