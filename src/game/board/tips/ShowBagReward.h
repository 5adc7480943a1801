#pragma once

#include <string>
#include <vector>

#include "game/widgets/cells/TipBubble.h"

namespace tansy {

class UI_NewDailyTaskInfoItem;

/// A speech bubble that shows what a bag of rewards can contain, and how many of each.
class ShowBagReward : public TipBubble {
 public:
  /// The cells that show the contents of the bag. If the bag has more contents than there are cells, the rest
  /// isn't shown.
  std::vector<Ref<UI_NewDailyTaskInfoItem>> infoItems;
  Ref<Node> arrow;

  void SetReward(const std::string& templateName);
  void Explain(const std::string& thing) override { SetReward(thing); }
  /// Makes the speech bubble wide enough for `count` cells.
  void FixBackgroundPos(int count);

  HAS_MEMBERS(ShowBagReward)
};

}  // namespace tansy
