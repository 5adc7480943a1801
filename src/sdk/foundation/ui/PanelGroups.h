#pragma once

#include "engine/core/SceneObject.h"
#include "engine/ui/Canvas.h"

namespace tansy::Osprey {

/// Fills the groups that a panel's template left empty, with the panel's children "MainGroup" (the content)
/// and "MaskGroup" (the dimming behind it).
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
