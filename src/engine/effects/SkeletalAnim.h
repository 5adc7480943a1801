#pragma once

#include "engine/effects/SkeletalPlayer.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Renderer.h"

namespace tansy {

/// A skeletal animation in the world, with its origin at the object's position. Disabling the component hides
/// the picture. There is no need to disable it to save time, because it is only updated while it plays.
class SkeletalAnim final : public Renderer, public SkeletalPlayer {
 public:
  void OnCreate() override { PlayStartAnimation(); }
  void OnActivate() override { Wake(); }
  void OnEditorValidate() override { CheckNames(); }
  void Paint(Painter& painter) override;

  using MembersSelf = SkeletalAnim;
  static void DescribeMembers(MemberDescription<SkeletalAnim>& members) {
    members.AddBase<Renderer>();
    members.AddBase<SkeletalPlayer>();
  }

 private:
  Component& Self() override { return *this; }
};

/// A skeletal animation in the interface. In its set-up pose it fits into its rectangle, keeping its
/// proportions.
class SkeletalGraphic final : public Graphic, public SkeletalPlayer {
 public:
  void OnCreate() override;
  void OnActivate() override { Wake(); }
  void OnEditorValidate() override { CheckNames(); }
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
