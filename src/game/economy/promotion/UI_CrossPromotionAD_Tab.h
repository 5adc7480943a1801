#pragma once

#include "engine/core/SceneObject.h"

namespace tansy {

/// A mark for one game of the carousel. It is highlighted while that game is in the middle.
class UI_CrossPromotionAD_Tab : public Component {
 public:
  Ref<SceneObject> showGO, hideGO;

  void ShowGO(bool isSelected);

  HAS_MEMBERS(UI_CrossPromotionAD_Tab)
};

}  // namespace tansy
