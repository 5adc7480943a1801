#pragma once

#include "game/story/screen/NumberPropertyView.h"

namespace tansy {

/// The coins in the older top bar.
class GoldPropertyView final : public NumberPropertyView {
 public:
  GoldPropertyView() : NumberPropertyView({ModelPropKey::UserCash, 6, "gold_arrived", 1}) {}

  void PlayArrivedAni() override;

  HAS_MEMBERS(GoldPropertyView)

 protected:
  int Stored(UserModel& user) const override;
};

}  // namespace tansy
