#pragma once

#include "game/story/screen/NumberPropertyView.h"

namespace tansy {

/// The coin counter in the older top bar. Unused by this game.
class GoldPropertyView final : public NumberPropertyView {
 public:
  GoldPropertyView() : NumberPropertyView({ModelPropKey::UserCash, 6, "gold_arrived", 1}) {}

  void PlayArrivedAni() override;

  HAS_MEMBERS(GoldPropertyView)

 protected:
  int StoredAmount(UserModel& user) const override;
};

}  // namespace tansy
