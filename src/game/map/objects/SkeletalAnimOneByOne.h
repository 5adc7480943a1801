#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/effects/SkeletalAnim.h"

namespace tansy {

/// Plays the same animation on each `SkeletalAnim` below the object, one after another, for example on the
/// parts of a house that is put together.
class SkeletalAnimOneByOne : public Component {
 public:
  /// Seconds from the start of one part's animation to the start of the next part's animation.
  float deltaTime = 0;
  /// Seconds from the call of `PlayAnim` to the start of the first part's animation.
  float delay = 0;
  std::string animName;
  /// Called with the name of the animation when the last part has finished.
  std::function<void(const std::string&)> CallBackWhenFinish;

  /// Plays `animation`, or `animName` if `animation` is empty. If `hideFirst` is true, each part is hidden
  /// until its turn. If the object is inactive, no animation is played and `finish` is not called.
  void PlayAnim(const std::string& animation, bool hideFirst, std::function<void(const std::string&)> finish);
  float GetDuration(bool includeDelay) const {
    return (includeDelay ? delay : 0) + deltaTime * static_cast<float>(skeleAnims.size());
  }

  void OnCreate() override;

  HAS_MEMBERS(SkeletalAnimOneByOne)

 private:
  /// Adds all skeletal animations below `root` to the list, unless `root` is inactive.
  static void GetSkeletonAnimationsInChildren(const SceneObject& root, std::vector<Ref<SkeletalAnim>>& list);
  Routine IPlayAnim(std::string animation);
  void OnSkeletalAnimEnd(const AnimationEntry& entry);

  std::vector<Ref<SkeletalAnim>> skeleAnims;
  size_t TotalCountOfSkeletal = 0;
  size_t CountOfSkeletal = 0;
};

}  // namespace tansy
