#pragma once

#include "engine/core/SceneObject.h"

namespace tansy {

/// Shows one animation for a while, and then another for good. Begins anew whenever its object
/// comes. No template of this game has one.
class DressUpSkeletalChange : public Component {
 public:
  void OnActivate() override { Start(Change()); }

  HAS_MEMBERS(DressUpSkeletalChange)

 private:
  Routine Change();

  Ref<SceneObject> startSkeletal, continueSkeletal;
  float time = 0;
};

}  // namespace tansy
