#pragma once

#include <vector>

#include "game/economy/gifts/TimedPackagePanel.h"
#include "game/economy/packs/RewardIcon.h"

namespace tansy {

/// The pack on offer in a fixed row of cells, with two days of its own: the queue doesn't learn of what
/// happens here.
class UIPanel_push1Package : public TimedPackagePanel {
 public:
  /// Each has an "IconRoot" and a "text_Num".
  std::vector<Ref<Node>> itemLists;

  void RefreshPackageUI() override;

  HAS_MEMBERS(UIPanel_push1Package)

 protected:
  DateTime EndOfOffer() const override;
  /// Down to the second: "48:00:00".
  Wording TimeLeft() const override;
  void TimeOut() override;
  void Buy() override;

 private:
  std::vector<RewardIcon> icons_;
};

}  // namespace tansy
