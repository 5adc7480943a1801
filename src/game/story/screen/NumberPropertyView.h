#pragma once

#include <any>

#include "engine/core/SceneObject.h"
#include "game/story/screen/PropertyView.h"
#include "toolkit/binding/ModelPropKey.h"

namespace tansy {

class SkeletalGraphic;
class Text;
class UIElementEffect;
class UserModel;

/// The base of the counters for coins and stars in the older top bar. When an amount arrives, the icon plays
/// an animation with sparks. Unused by this game.
class NumberPropertyView : public PropertyView<int> {
 public:
  Ref<Text> text;
  Ref<Node> icon;

  /// Shows the player's amount of coins or stars, without those that are still flying to the counter.
  void UpdateView();
  virtual void PlayArrivedAni();
  void OnInfoChanged(const std::any& /*value*/) { UpdateView(); }
  /// Returns the position to which rewards fly. This is where the icon rests, even while an effect moves the
  /// counter.
  Vec3 GetPropFlyTargetPos() const;

  void OnCreate() override;
  void OnDispose() override;
  void OnFrame() override;

  HAS_MEMBERS(NumberPropertyView)

 protected:
  /// The settings that differ between the counter for coins and the counter for stars.
  struct Kind {
    ModelPropKey key;
    /// Maximum number of digits. Larger numbers end in a plus sign.
    int digits;
    /// Name of the animation that the icon plays when an amount arrives.
    const char* arrival;
    /// Seconds that the sparks last.
    float sparks;
  };
  explicit NumberPropertyView(const Kind& kind) : kind_(kind) {}
  virtual int StoredAmount(UserModel& user) const = 0;
  bool IsBusy() const override { return PropertyView::IsBusy() || _animationOverRemainTime > 0; }

 private:
  /// Shows either the animated icon or the still one.
  void ShowAnimated(bool animated);

  Kind kind_;
  Ref<SkeletalGraphic> _iconAnim;
  float _animationOverRemainTime = 0;
  Ref<SceneObject> _iconUI;
  Ref<UIElementEffect> _effectView;
};

}  // namespace tansy
