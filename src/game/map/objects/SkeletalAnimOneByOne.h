#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/effects/SkeletalAnim.h"

namespace tansy {

/// Plays one animation on all figures below it, one after another: the parts of a house that
/// comes together.
class SkeletalAnimOneByOne : public Component {
 public:
  /// Seconds between two beginnings, and before the first.
  float deltaTime = 0;
  float delay = 0;
  std::string animName;
  /// Called when the last one has ended, with its animation.
  std::function<void(const std::string&)> CallBackWhenFinish;

  /// An empty name takes `animName`. With `hideFirst` each figure comes when its turn does.
  void PlayAnim(const std::string& animation, bool hideFirst, std::function<void(const std::string&)> finish);
  float GetDuration(bool includeDelay) const {
    return (includeDelay ? delay : 0) + deltaTime * static_cast<float>(skeleAnims.size());
  }

  void OnCreate() override;

  HAS_MEMBERS(SkeletalAnimOneByOne)

 private:
  Routine IPlayAnim(std::string animation);
  void OnSkeletalAnimEnd(const AnimationEntry& entry);

  std::vector<Ref<SkeletalAnim>> skeleAnims;
  size_t TotalCountOfSkeletal = 0;
  size_t CountOfSkeletal = 0;
};

}  // namespace tansy
