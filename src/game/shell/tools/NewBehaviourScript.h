#pragma once

#include "engine/core/Component.h"

namespace tansy {

class SkeletalAnim;

/// A tool for developers: the keys Q and W change the skin of a skeletal animation. Keys are only received
/// while developer keys are switched on. Unused by this game.
class NewBehaviourScript : public Component {
 public:
  void OnBegin() override;
  void OnFrame() override;

 private:
  Ref<SkeletalAnim> anim_;
};

}  // namespace tansy
