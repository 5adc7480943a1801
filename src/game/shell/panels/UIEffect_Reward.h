#pragma once

#include <memory>
#include <string>

#include "engine/core/SceneObject.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace tansy {

/// The "+5" that comes flying to a button of the map when points arrive there.
class UIEffect_Reward : public Component {
 public:
  /// Made from "Effect_UIShowReward" where the template has none.
  Ref<SceneObject> effectGo;
  Ref<Image> icon;
  Ref<Text> t_count;
  std::shared_ptr<const Sprite> icon_pic;

  /// Nothing while one plays.
  void playEff(const std::string& count);

  void OnCreate() override;
  void OnDeactivate() override;

  HAS_MEMBERS(UIEffect_Reward)

 private:
  Routine PlayEffect(std::string count);
  void End();

  /// The next effect may begin.
  bool isplay = true;
  Tween flight_;
};

}  // namespace tansy
