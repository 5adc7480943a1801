#pragma once

#include "engine/core/SceneObject.h"

namespace tansy {

/// A dot below the carousel that recommends other games. Each game has a dot, which is highlighted while the
/// game's picture is in the middle of the carousel.
class UI_CrossPromotionAD_Tab : public Component {
 public:
  Ref<SceneObject> showGO, hideGO;

  void ShowGO(bool isSelected);

  HAS_MEMBERS(UI_CrossPromotionAD_Tab)
};

}  // namespace tansy
