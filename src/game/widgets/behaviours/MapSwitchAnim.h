#pragma once

#include "game/widgets/overlays/LoadingAnimBase.h"

namespace tansy {

/// An animation that covers the screen while the map changes, and then uncovers it. Unused by this game.
class MapSwitchAnim final : public LoadingAnimBase {
 public:
  static constexpr const char* FoldingAnimName = "in";
  static constexpr const char* UnfoldingAnimName = "out";

  LoadingAnimType LoadingType() const override { return LoadingAnimType::MapSwitchAnim; }
  void Play(bool isFolding) override;

  HAS_MEMBERS(MapSwitchAnim)

 private:
  Ref<SkeletalGraphic> Anim;
};

}  // namespace tansy
