#pragma once

#include "engine/core/Component.h"

namespace tansy {

class SkeletalAnim;

/// Tries out the skins of a figure with the keys Q and W. Keys only reach the game while those
/// for developers are switched on. No template of this game has one.
class NewBehaviourScript : public Component {
 public:
  void OnBegin() override;
  void OnFrame() override;

 private:
  Ref<SkeletalAnim> anim_;
};

}  // namespace tansy
