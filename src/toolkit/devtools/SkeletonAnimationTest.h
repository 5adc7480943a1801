#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/effects/SkeletalAnim.h"

namespace tansy {

/// Shows a button for every skin and animation of the figure on its object, so
/// that an artist can try them. An animation can start on top of the running
/// ones, after they are cleared, or from the setup pose. Unused by this game.
class SkeletonAnimationTest : public Component {
 public:
  void OnCreate() override { skeleton_ = Get<SkeletalAnim>(); }
  void OnFrame() override;
  void OnDeactivate() override;

  HAS_MEMBERS(SkeletonAnimationTest)

 private:
  void ShowButtons();
  void AddButton(int column, int row, const std::string& label, std::function<void()> press);

  /// The size of the buttons, and the distance of the first one from the upper-left corner.
  int32_t width = 200;
  int32_t height = 50;
  float dis = 10;

  Ref<SkeletalAnim> skeleton_;
  Ref<SceneObject> buttons_;
  /// The data of the figure for which the buttons were made.
  std::shared_ptr<const SkeletalData> shown_;
};

}  // namespace tansy
