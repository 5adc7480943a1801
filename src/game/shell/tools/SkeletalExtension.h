#pragma once

#include "engine/effects/SkeletalAnim.h"

namespace tansy {

/// Lets a figure of the map stand in the interface, or the other way round. Nothing in this game
/// calls it.
class SkeletalExtension {
 public:
  /// The target gets the source's data and skin, and plays what that plays, over and over.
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
