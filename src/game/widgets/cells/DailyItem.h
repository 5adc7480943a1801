#pragma once

#include <vector>

#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

/// One day of the calendar that rewards whoever comes back seven days in a row.
class DailyItem : public UIPanelBase {
 public:
  /// A day still to come, the one that can be claimed now, and one that was.
  enum class SignType { Lock, Active, Finish };

  /// The icons come a moment later, each over its count.
  void RefreshItem(SignType signType, const std::vector<MergeRewardItem>& mergeRewardItems);
  static void ClearChild(Node& go_parent) { go_parent.DestroyChildren(); }

  HAS_MEMBERS(DailyItem)

 private:
  /// The label, which has the count of the first reward, shares its place with copies for the others.
  void ShowCounts(const Ref<Node>& label, const std::vector<MergeRewardItem>& rewards);

  std::vector<IconSlot> icons_;
  std::vector<Ref<SceneObject>> moreCounts_;
};

}  // namespace tansy
