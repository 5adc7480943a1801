#pragma once

#include <memory>
#include <string>

#include "engine/core/Component.h"
#include "engine/tween/Tween.h"

namespace tansy {

namespace Tamsinkit::Actions {
class CustomActionState;
}

/// Animates all looks of a map object together, for example when its look changes.
class MapSkinAnim : public Component {
 public:
  /// Ends the current animation and plays another one: "shake", "change" or "dressup", in any letter case.
  /// Any other name is played by the skeletal animations in the looks.
  void PlayAnim(const std::string& name, bool loop, float startTime);
  /// Ends the current animation, and restores position and scale.
  void Recover();
  const std::string& CurrAnimName() const { return _animName; }

  void OnCreate() override;

 private:
  void Shake();
  void Change();
  void Leap();
  /// Returns the length, in world units, of one unit in the coordinates of the parent node.
  float WorldUnit() const;

  Vec3 _pos{0};
  Vec3 _scale{1};
  std::string _animName;
  std::shared_ptr<Tamsinkit::Actions::CustomActionState> _animActionState;
  Tween leap_;
};

}  // namespace tansy
