#pragma once

#include <vector>

#include "game/shell/panels/UIPanelBase.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/widgets/cells/IconSlot.h"

namespace tansy {

/// A cell for one day of the sign-in calendar, which gives a reward on each of seven days.
class DailyItem : public UIPanelBase {
 public:
  /// The state of a day: its reward can't be claimed yet (`Lock`), can be claimed (`Active`), or was claimed
  /// (`Finish`).
  enum class SignType { Lock, Active, Finish };

  /// Shows the state and the rewards of the day. The icons are loaded in the background and appear later.
  void RefreshItem(SignType signType, const std::vector<MergeRewardItem>& mergeRewardItems);
  static void ClearChild(Node& go_parent) { go_parent.DestroyChildren(); }

  HAS_MEMBERS(DailyItem)

 private:
  /// Shows how many the player gets of each reward, side by side. The first number uses `label`, the others
  /// use copies of it.
  void ShowCounts(const Ref<Node>& label, const std::vector<MergeRewardItem>& rewards);

  std::vector<IconSlot> icons_;
  std::vector<Ref<SceneObject>> moreCounts_;
};

}  // namespace tansy
