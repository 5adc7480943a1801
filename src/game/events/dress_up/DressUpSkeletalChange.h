#pragma once

#include "engine/core/SceneObject.h"

namespace tansy {

/// A component that shows one animation for a time and then another one permanently. Starts again whenever
/// its object is activated. Unused by this game.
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
