#pragma once

#include <vector>

#include "game/economy/gifts/TimedPackagePanel.h"
#include "game/economy/gifts/UINovicePackageItem.h"

namespace tansy {

/// The base of the three panels below, each of which shows gift packs of one type. It shows gems on a
/// separate label, and every other reward in a cell.
class ThemedPackagePanel : public TimedPackagePanel {
 public:
  /// An inactive cell that is copied to create all other cells.
  Ref<UINovicePackageItem> uINovicePackageItem;
  Ref<Text> text_gemNum, text_discount_suffix;
  std::vector<Ref<UINovicePackageItem>> uINovicePackageItems;

  void OnInitUI() override;
  void RefreshPackageUI() override;

  HAS_MEMBERS(ThemedPackagePanel)

 private:
  using Cells = std::vector<Ref<UINovicePackageItem>>;
  void Show(const std::vector<MergeRewardItem>& rewards, Cells& cells);

  /// Cells for the rewards in `CoinOrGemRewardList` that aren't gems.
  Cells besideGems_;
};

class UIPanel_DreamBagPackage : public ThemedPackagePanel {
 public:
  HAS_MEMBERS(UIPanel_DreamBagPackage)
};
class UIPanel_DressUpPackage : public ThemedPackagePanel {
 public:
  HAS_MEMBERS(UIPanel_DressUpPackage)
};
class UIPanel_GourmetPackage : public ThemedPackagePanel {
 public:
  HAS_MEMBERS(UIPanel_GourmetPackage)
};

}  // namespace tansy
