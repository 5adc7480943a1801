#pragma once

#include "engine/effects/SkeletalAnim.h"

namespace tansy {

/// Copies a skeletal animation from the map to a panel, or from a panel to the map.
/// Unused by this game.
class SkeletalExtension {
 public:
  /// Gives the target the skeleton and the skin of the source, and plays the source's current animation in a
  /// loop.
  static void CopyDataFrom(Ref<SkeletalGraphic> target, Ref<SkeletalAnim> source) { Copy(*target, *source); }
  static void CopyDataFrom(Ref<SkeletalAnim> target, Ref<SkeletalGraphic> source) { Copy(*target, *source); }

 private:
  static void Copy(SkeletalPlayer& target, const SkeletalPlayer& source) {
    target.SetSkin(source.Skin());
    target.SetData(source.Data());
    if (const std::string playing = source.CurrentAnimation(); !playing.empty())
      target.Play(0, playing, true);
  }
};

}  // namespace tansy
