#pragma once

#include "engine/effects/SkeletalPlayer.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Renderer.h"

namespace tansy {

/// A figure that stands in the world, with its origin at the object's place. One that has
/// nothing to play costs nothing; disabling it would hide it, as every drawable.
class SkeletalAnim final : public Renderer, public SkeletalPlayer {
 public:
  void OnCreate() override { Begin(); }
  void OnActivate() override { Wake(); }
  void Paint(Painter& painter) override;

  using MembersSelf = SkeletalAnim;
  static void DescribeMembers(MemberDescription<SkeletalAnim>& members) {
    members.AddBase<Renderer>();
    members.AddBase<SkeletalPlayer>();
  }

 private:
  Component& Self() override { return *this; }
};

/// A figure of the interface: as it is set up it fills its rectangle, in its own shape.
class SkeletalGraphic final : public Graphic, public SkeletalPlayer {
 public:
  void OnCreate() override;
  void OnActivate() override { Wake(); }
  void Paint(Painter& painter) override;
  Vec2 PreferredSize() const override;

  using MembersSelf = SkeletalGraphic;
  static void DescribeMembers(MemberDescription<SkeletalGraphic>& members) {
    members.AddBase<Graphic>();
    members.AddBase<SkeletalPlayer>();
  }

 private:
  Component& Self() override { return *this; }
};

}  // namespace tansy
