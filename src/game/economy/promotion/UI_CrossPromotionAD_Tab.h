#pragma once

#include "engine/core/SceneObject.h"

namespace tansy {

/// Says which of the games the carousel shows.
class UI_CrossPromotionAD_Tab : public Component {
 public:
  Ref<SceneObject> showGO, hideGO;

  void ShowGO(bool isSelected);

  HAS_MEMBERS(UI_CrossPromotionAD_Tab)
};

}  // namespace tansy
