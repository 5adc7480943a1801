#pragma once

#include "engine/core/SceneObject.h"
#include "engine/ui/Canvas.h"

namespace tansy::Osprey {

/// Finds the two canvas groups of a panel, unless the panel's template has already set them. The child
/// "MainGroup" contains the panel's content; "MaskGroup" dims everything behind the panel.
inline void FindPanelGroups(const Component& panel, Ref<CanvasGroup>& mainGroup,
                            Ref<CanvasGroup>& maskGroup) {
  const auto find = [&panel](Ref<CanvasGroup>& group, const char* name) {
    const Ref<Node> child = group ? Ref<Node>() : panel.GetNode().FindChild(name);
    if (child) group = child->Get<CanvasGroup>();
  };
  find(mainGroup, "MainGroup");
  find(maskGroup, "MaskGroup");
}

}  // namespace tansy::Osprey
