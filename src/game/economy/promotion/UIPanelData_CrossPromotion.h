#pragma once

#include <string>
#include <utility>

#include "game/shell/panels/UIPanelDataBase.h"

namespace tansy {

/// Asks for the popup that promotes another game and rewards installing it. Without a message the
/// player opened it on the map.
class UIPanelData_CrossPromotion : public UIPanelDataBase {
 public:
  UIPanelData_CrossPromotion(std::string packId, tansy::UIShowLayer layer)
      : UIPanelDataBase("UIPanel_CrossPromotion", layer), inAppMessagePackID(std::move(packId)) {}

  std::string inAppMessagePackID;
};

}  // namespace tansy
