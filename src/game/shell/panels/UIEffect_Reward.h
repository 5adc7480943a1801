#pragma once

#include <memory>
#include <string>

#include "engine/core/SceneObject.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace tansy {

/// A count such as "+5" that flies to a button of the map when points arrive there.
class UIEffect_Reward : public Component {
 public:
  /// Root object of the effect. Created from "Effect_UIShowReward" if the template doesn't set it.
  Ref<SceneObject> effectGo;
  Ref<Image> icon;
  Ref<Text> t_count;
  std::shared_ptr<const Sprite> icon_pic;

  /// Animates the count to the button. Does nothing if the previous count is still being animated.
  void playEff(const std::string& count);

  void OnCreate() override;
  void OnDeactivate() override;

  HAS_MEMBERS(UIEffect_Reward)

 private:
  Routine PlayEffect(std::string count);
  void End();

  /// Whether the next effect may start.
  bool isplay = true;
  Tween flight_;
};

}  // namespace tansy
