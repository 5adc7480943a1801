#pragma once

#include <memory>
#include <string>

#include "engine/core/SceneObject.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace tansy {

/// A text such as "+5" that flies to a feature's button in town when the player has earned points for the
/// feature.
class UIEffect_Reward : public Component {
 public:
  /// Root object of the effect. Created from "Effect_UIShowReward" if the template doesn't set it.
  Ref<SceneObject> effectGo;
  Ref<Image> icon;
  Ref<Text> t_count;
  std::shared_ptr<const Sprite> icon_pic;

  /// Shows "+" and `count`, and animates the text to the button. Does nothing if the previous text is still
  /// being animated.
  void playEff(const std::string& count);

  void OnCreate() override;
  void OnDeactivate() override;

  HAS_MEMBERS(UIEffect_Reward)

 private:
  Routine PlayEffect(std::string count);
  void End();

  /// Whether `playEff` may start an animation. False while one is playing.
  bool isplay = true;
  Tween flight_;
};

}  // namespace tansy
