#pragma once

#include "engine/core/SceneObject.h"

namespace tansy {

/// One look to choose in the change-dress panel. Its picture is a child that the panel adds.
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
