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

/// A counter of the older top bar that shows a number of the player's: coins or stars. When
/// an amount arrives, its icon plays an animation under a burst of sparks.
class NumberPropertyView : public PropertyView<int> {
 public:
  Ref<Text> text;
  Ref<Node> icon;

  /// Writes what the player has, less what is still on its way.
  void UpdateView();
  virtual void PlayArrivedAni();
  void OnInfoChanged(const std::any& /*value*/) { UpdateView(); }
  /// Where rewards fly: the icon's place at rest, even while an effect moves the counter.
  Vec3 GetPropFlyTargetPos() const;

  void OnCreate() override;
  void OnDispose() override;
  void OnFrame() override;

  HAS_MEMBERS(NumberPropertyView)

 protected:
  /// In what the counters differ.
  struct Kind {
    ModelPropKey key;
    /// More than fits into these digits ends in a plus sign.
    int digits;
    const char* arrival;
    /// Seconds that the sparks last.
    float sparks;
  };
  explicit NumberPropertyView(const Kind& kind) : kind_(kind) {}
  virtual int Stored(UserModel& user) const = 0;
  bool IsBusy() const override { return PropertyView::IsBusy() || _animationOverRemainTime > 0; }

 private:
  /// The animated icon or the still one.
  void ShowAnimated(bool animated);

  Kind kind_;
  Ref<SkeletalGraphic> _iconAnim;
  float _animationOverRemainTime = 0;
  Ref<SceneObject> _iconUI;
  Ref<UIElementEffect> _effectView;
};

}  // namespace tansy
