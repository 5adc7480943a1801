#pragma once

#include <vector>

#include "game/economy/gifts/TimedPackagePanel.h"
#include "game/economy/packs/RewardIcon.h"

namespace tansy {

/// A panel that shows the gift pack on offer in a fixed row of cells. It always counts down from 48 hours. It
/// doesn't tell `GiftPackageManager` when the pack was taken or its time is over. Only `GiftGallery`, a
/// tool for developers, opens it. Unused by this game.
class UIPanel_push1Package : public TimedPackagePanel {
 public:
  /// The cells. Each has the children "IconRoot" and "text_Num".
  std::vector<Ref<Node>> itemLists;

  void RefreshPackageUI() override;

  HAS_MEMBERS(UIPanel_push1Package)

 protected:
  DateTime EndOfOffer() const override;
  /// Returns the remaining time including seconds, such as "48:00:00".
  Wording TimeLeft() const override;
  void TimeOut() override;
  void Buy() override;

 private:
  std::vector<RewardIcon> icons_;
};

}  // namespace tansy
