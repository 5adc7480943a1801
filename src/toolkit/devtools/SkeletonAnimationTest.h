#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/effects/SkeletalAnim.h"

namespace tansy {

/// Shows buttons for all skins and animations of its object's skeletal animation, so that an artist can try
/// them. Each animation has several buttons: the first replaces only the animation on track 0, the others
/// replace all running animations. Unused by this game.
class SkeletonAnimationTest : public Component {
 public:
  void OnCreate() override { skeleton_ = Get<SkeletalAnim>(); }
  void OnFrame() override;
  void OnDeactivate() override;

  HAS_MEMBERS(SkeletonAnimationTest)

 private:
  void ShowButtons();
  void AddButton(int column, int row, const std::string& label, std::function<void()> press);

  /// The width of a button.
  int32_t width = 200;
  /// The height of a button.
  int32_t height = 50;
  /// The distance of the first button from the upper and left edges of the screen.
  float dis = 10;

  Ref<SkeletalAnim> skeleton_;
  Ref<SceneObject> buttons_;
  /// The skeletal data for which the buttons were created.
  std::shared_ptr<const SkeletalData> shown_;
};

}  // namespace tansy
