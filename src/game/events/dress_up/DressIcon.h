#pragma once

#include "engine/core/SceneObject.h"

namespace tansy {

/// A cell in `UIPanel_ChangeDress` for a look that the player can choose. The panel adds the picture as a
/// child.
class DressIcon : public Component {
 public:
  void SetSelected(bool tag);

  void OnBegin() override { SetSelected(selectedTag); }

  HAS_MEMBERS(DressIcon)

 private:
  Ref<SceneObject> bg_normal, bg_select;
  bool selectedTag = false;
};

}  // namespace tansy
