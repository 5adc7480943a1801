#pragma once

#include "engine/core/Component.h"

namespace tansy {

class SkeletalAnim;

/// Lets developers try the skins of a figure with the keys Q and W. Keys are only received while developer
/// keys are switched on. Unused by this game.
class NewBehaviourScript : public Component {
 public:
  void OnBegin() override;
  void OnFrame() override;

 private:
  Ref<SkeletalAnim> anim_;
};

}  // namespace tansy
