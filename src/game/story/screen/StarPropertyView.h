#pragma once

#include "engine/tween/Curve.h"
#include "game/story/screen/NumberPropertyView.h"

namespace tansy {

/// The star counter in the older top bar. Also shows how many stars were spent. Unused by this game.
class StarPropertyView final : public NumberPropertyView {
 public:
  StarPropertyView() : NumberPropertyView({ModelPropKey::UserStar, 2, "star_arrived", 1.5f}) {}

  /// Shows the spent amount, such as "-5", for two seconds.
  void Decrease(int amount);

  void OnCreate() override;
  void OnFrame() override;

  HAS_MEMBERS(StarPropertyView)

 protected:
  int StoredAmount(UserModel& user) const override;
  bool IsBusy() const override;

 private:
  float dereaseTime = 0;
  Ref<Text> decreaseNumEff;
  /// Opacity of the spent amount while it is visible. The curve goes from time 0, when the amount appears, to
  /// time 1, two seconds later.
  Curve dereaseAlphaCurve;
};

}  // namespace tansy
