#pragma once

#include <string>
#include <vector>

#include "game/widgets/cells/TipBubble.h"

namespace tansy {

class UI_NewDailyTaskInfoItem;

/// The bubble that tells what a bag can give, and how many of each.
class ShowBagReward : public TipBubble {
 public:
  /// What goes beyond these cells is not shown.
  std::vector<Ref<UI_NewDailyTaskInfoItem>> infoItems;
  Ref<Node> arrow;

  void SetReward(const std::string& templateName);
  void Explain(const std::string& thing) override { SetReward(thing); }
  /// Makes the bubble as wide as that many cells.
  void FixBackgroundPos(int count);

  HAS_MEMBERS(ShowBagReward)
};

}  // namespace tansy
