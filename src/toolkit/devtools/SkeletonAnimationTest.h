#pragma once

#include <functional>
#include <memory>
#include <string>

#include "engine/effects/SkeletalAnim.h"

namespace tansy {

/// Offers a button for every skin and animation of the figure on its object, so that
/// an artist can try them: played on top of what runs, after a clean start, from the
/// set-up pose. No scene of this game has one.
class SkeletonAnimationTest : public Component {
 public:
  void OnCreate() override { skeleton_ = Get<SkeletalAnim>(); }
  void OnFrame() override;
  void OnDeactivate() override;

  HAS_MEMBERS(SkeletonAnimationTest)

 private:
  void ShowButtons();
  void AddButton(int column, int row, const std::string& label, std::function<void()> press);

  /// The buttons' size, and the distance of the first one from the upper left corner.
  int32_t width = 200;
  int32_t height = 50;
  float dis = 10;

  Ref<SkeletalAnim> skeleton_;
  Ref<SceneObject> buttons_;
  /// Whose skins and animations the buttons are for.
  std::shared_ptr<const SkeletalData> shown_;
};

}  // namespace tansy
