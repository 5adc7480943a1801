#pragma once

#include <string>
#include <utility>

#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// The request that opens `UIPanel_CrossPromotion`. It contains the id of the in-app message that opens the
/// panel. The id is empty if the player opens the panel with its button in the town.
class UIPanelData_CrossPromotion : public UIPanelDataBase {
 public:
  UIPanelData_CrossPromotion(std::string packId, tansy::UIShowLayer layer)
      : UIPanelDataBase("UIPanel_CrossPromotion", layer), inAppMessagePackID(std::move(packId)) {}

  std::string inAppMessagePackID;
};

}  // namespace tansy
