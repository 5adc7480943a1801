#pragma once

#include "engine/core/SceneObject.h"
#include "engine/ui/Canvas.h"

namespace tansy::Osprey {

/// Sets those of a panel's canvas groups that its template has left empty: the child "MainGroup" is the
/// panel's content, and "MaskGroup" dims everything behind it.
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
