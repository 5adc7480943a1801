#pragma once

#include <memory>
#include <string>

#include "engine/core/Component.h"
#include "engine/tween/Tween.h"

namespace tansy {

namespace Tamsinkit::Actions {
class CustomActionState;
}

/// Moves all looks of a map object: it shakes under a finger, and leaps when it changes.
class MapSkinAnim : public Component {
 public:
  /// "shake", "change" and "dressup", in any letter case; every other name is an animation of the
  /// figures below. The last one ends first.
  void PlayAnim(const std::string& name, bool loop, float startTime);
  /// Ends what moves it, and puts it back.
  void Recover();
  const std::string& CurrAnimName() const { return _animName; }

  void OnCreate() override;

 private:
  void Shake();
  void Change();
  void Leap();
  /// How large a unit of its parent is in the world.
  float WorldUnit() const;

  Vec3 _pos{0};
  Vec3 _scale{1};
  std::string _animName;
  std::shared_ptr<Tamsinkit::Actions::CustomActionState> _animActionState;
  Tween leap_;
};

}  // namespace tansy
