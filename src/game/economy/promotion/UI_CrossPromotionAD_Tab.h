#pragma once

#include "engine/core/SceneObject.h"

namespace tansy {

/// A dot below the carousel, one for each game. It is highlighted while the game is in the middle.
class UI_CrossPromotionAD_Tab : public Component {
 public:
  Ref<SceneObject> showGO, hideGO;

  void ShowGO(bool isSelected);

  HAS_MEMBERS(UI_CrossPromotionAD_Tab)
};

}  // namespace tansy
