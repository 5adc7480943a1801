#pragma once

#include <vector>

#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

/// A day in the calendar that rewards players who come back seven days in a row.
class DailyItem : public UIPanelBase {
 public:
  /// The state of a day: still to come, ready to be claimed, or over.
  enum class SignType { Lock, Active, Finish };

  /// The icons are loaded in the background. They appear a moment later, each above its count.
  void RefreshItem(SignType signType, const std::vector<MergeRewardItem>& mergeRewardItems);
  static void ClearChild(Node& go_parent) { go_parent.DestroyChildren(); }

  HAS_MEMBERS(DailyItem)

 private:
  /// Shows the count of each reward. The first is written on the
  /// label, the others on copies that share its place.
  void ShowCounts(const Ref<Node>& label, const std::vector<MergeRewardItem>& rewards);

  std::vector<IconSlot> icons_;
  std::vector<Ref<SceneObject>> moreCounts_;
};

}  // namespace tansy
