#pragma once

#include "engine/tween/Curve.h"
#include "game/story/screen/NumberPropertyView.h"

namespace tansy {

/// The stars in the older top bar. When some are spent, it tells how many.
class StarPropertyView final : public NumberPropertyView {
 public:
  StarPropertyView() : NumberPropertyView({ModelPropKey::UserStar, 2, "star_arrived", 1.5f}) {}

  /// "-5" glows for two seconds.
  void Decrease(int amount);

  void OnCreate() override;
  void OnFrame() override;

  HAS_MEMBERS(StarPropertyView)

 protected:
  int Stored(UserModel& user) const override;
  bool IsBusy() const override;

 private:
  float dereaseTime = 0;
  Ref<Text> decreaseNumEff;
  /// How opaque that text is. The times 0 to 1 stand for its two seconds.
  Curve dereaseAlphaCurve;
};

}  // namespace tansy
