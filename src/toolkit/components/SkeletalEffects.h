#pragma once

#include <string>

#include "engine/effects/SkeletalAnim.h"

namespace tansy {

/// Tints the skeletal animation of its object while the component is active. Unused by this game.
class SkeletalColor : public Component {
 public:
  Color color = Color::White;

  void Apply(Color color);

  void OnActivate() override { Apply(_color = color); }
  void OnFrame() override;
  void OnDeactivate() override { Apply(_color = Color::White); }

  HAS_MEMBERS(SkeletalColor)

 private:
  /// The colour that was last applied. It is compared with `color` in every frame to notice changes.
  Color _color = Color::White;
};

/// Plays a skeletal animation of its object, and then destroys the object. Unused by this game.
class SkeletalDestroyer : public Component {
 public:
  std::string animationName;

  void OnEnd(const AnimationEntry& entry);
  void OnBegin() override;

  HAS_MEMBERS(SkeletalDestroyer)

 private:
  Ref<SkeletalAnim> _anim;
};

/// Shows its object when an animation is started with `ShowAnimation`, and hides it when that animation ends.
/// Unused by this game.
class SkeletalHideObserver : public Component {
 public:
  std::string animationName;

  void ShowAnimation(const std::string& name);
  void OnEnd(const AnimationEntry& entry);
  void OnCreate() override;

  HAS_MEMBERS(SkeletalHideObserver)

 private:
  Ref<SkeletalAnim> _anim;
};

}  // namespace tansy
