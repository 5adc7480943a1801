#pragma once

#include <string>

#include "engine/effects/SkeletalAnim.h"

namespace tansy {

/// Gives the figure of its object a colour, as long as it is active. No template of this game has
/// one, nor one of those below.
class SkeletalColor : public Component {
 public:
  Color color = Color::White;

  void Apply(Color color);

  void OnActivate() override { Apply(_color = color); }
  void OnFrame() override;
  void OnDeactivate() override { Apply(_color = Color::White); }

  HAS_MEMBERS(SkeletalColor)

 private:
  /// The one that was applied.
  Color _color = Color::White;
};

/// Plays one animation of its object's figure, and destroys the object at its end.
class SkeletalDestroyer : public Component {
 public:
  std::string animationName;

  void OnEnd(const AnimationEntry& entry);
  void OnBegin() override;

  HAS_MEMBERS(SkeletalDestroyer)

 private:
  Ref<SkeletalAnim> _anim;
};

/// Shows its object for the time of one animation.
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
