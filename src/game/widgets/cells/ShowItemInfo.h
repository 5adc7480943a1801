#pragma once

#include <memory>
#include <string>

#include "engine/core/SceneObject.h"

namespace tansy {

class MergeItemDefinition;
class UIPanelBase;

/// The small button on cells that explains the item that they show.
class ShowItemInfo : public Component {
 public:
  std::string templateName;
  /// The panel that holds the button, when it is an item's tip itself.
  Ref<UIPanelBase> curPanel;

  /// Hides the button when there is nothing to tell about the item.
  void RefreshPrefabName(const std::string& name, Ref<UIPanelBase> panel);
  void ShowTipBtnClick(const std::shared_ptr<const MergeItemDefinition>& definition) const;
};

}  // namespace tansy
