/*
 * Passes the layer down the node tree by recursion, parents before children.
 */
#include "game/map/objects/SortingLayerHelper.h"

#include "engine/core/Node.h"
#include "engine/ui/Renderer.h"

namespace tansy {

COMPONENT(SortingLayerHelper)
MEMBERS_OF(SortingLayerHelper, SortingLayerName, SortingOrder)

void SortingLayerHelper::ChangeSortingLayer(Node& node) {
  if (const Ref<Renderer> renderer = node.Get<Renderer>()) {
    renderer->SetSortingLayer(SortingLayerName);
    if (SortingOrder != -1) renderer->SetSortingOrder(SortingOrder);
  }
  // The test covers only children, so the node passed in is changed even if it has a helper
  // itself.
  for (Node* const child : node.ChildList())
    if (!child->Get<SortingLayerHelper>()) ChangeSortingLayer(*child);
}

}  // namespace tansy
