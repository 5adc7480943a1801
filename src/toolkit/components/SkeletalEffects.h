#pragma once

#include <string>

#include "engine/effects/SkeletalAnim.h"

namespace tansy {

/// Colours the skeletal figure of its object while the component is active. Unused by this game.
class SkeletalColor : public Component {
 public:
  Color color = Color::White;

  void Apply(Color color);

  void OnActivate() override { Apply(_color = color); }
  void OnFrame() override;
  void OnDeactivate() override { Apply(_color = Color::White); }

  HAS_MEMBERS(SkeletalColor)

 private:
  /// The colour that was applied last.
  Color _color = Color::White;
};

/// Plays an animation of its object's figure, and destroys the object at its end. Unused by this game.
class SkeletalDestroyer : public Component {
 public:
  std::string animationName;

  void OnEnd(const AnimationEntry& entry);
  void OnBegin() override;

  HAS_MEMBERS(SkeletalDestroyer)

 private:
  Ref<SkeletalAnim> _anim;
};

/// Shows its object while an animation plays. Unused by this game.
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
