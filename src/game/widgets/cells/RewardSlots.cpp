/*
 * Spreads rewards over a given row of places, and hides the parent of each place that has no
 * reward or no count label.
 */
#include "game/widgets/cells/RewardSlots.h"

#include <algorithm>

namespace tansy {

void RewardSlots::Show(const std::vector<MergeRewardItem>& rewards, const std::vector<Ref<Node>>& places,
                       const std::vector<Ref<Text>>& counts) {
  // The slots only grow in number, so a shorter row later doesn't discard icons that already
  // exist.
  icons_.resize(std::max(icons_.size(), places.size()));
  for (size_t i = 0; i < places.size(); ++i) {
    const bool isFilled = i < rewards.size() && i < counts.size();
    places[i]->Parent()->Object().SetActive(isFilled);
    if (!isFilled) continue;
    const std::string icon = rewards[i].ShowRewardPrefabName();
    // An icon that is already shown is kept, and only its count is updated.
    if (!icons_[i].Shows(icon)) icons_[i].Show(icon, places[i]);
    counts[i]->SetText(rewards[i].ShowRewardCountTxt());
  }
}

}  // namespace tansy
