/*
 * Looks up the animation once, then checks both keys in each frame.
 */
#include "game/shell/tools/NewBehaviourScript.h"

#include "engine/effects/SkeletalAnim.h"
#include "engine/input/Input.h"

namespace tansy {

COMPONENT(NewBehaviourScript)

void NewBehaviourScript::OnBegin() { anim_ = Get<SkeletalAnim>(); }

void NewBehaviourScript::OnFrame() {
  // If both keys are released in the same frame, W comes last and its skin stays.
  for (const auto& [key, skin] : {std::pair("Q", "brick_color"), std::pair("W", "bomb_cross")}) {
    if (!Input::KeyWentUp(key)) continue;
    anim_->SetSkin(skin);
    anim_->SetToSetupPose();
  }
}

}  // namespace tansy
