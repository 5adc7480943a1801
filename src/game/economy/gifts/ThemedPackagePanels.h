#pragma once

#include <vector>

#include "game/economy/gifts/TimedPackagePanel.h"
#include "game/economy/gifts/UINovicePackageItem.h"

namespace tansy {

/// What the gift packs with a theme share: a place for the gems, and as many cells as the rest takes.
class ThemedPackagePanel : public TimedPackagePanel {
 public:
  /// The cell that the others are copies of.
  Ref<UINovicePackageItem> uINovicePackageItem;
  Ref<Text> text_gemNum, text_discount_suffix;
  std::vector<Ref<UINovicePackageItem>> uINovicePackageItems;

  void OnInitUI() override;
  void RefreshPackageUI() override;

  HAS_MEMBERS(ThemedPackagePanel)

 private:
  using Cells = std::vector<Ref<UINovicePackageItem>>;
  void Show(const std::vector<MergeRewardItem>& rewards, Cells& cells);

  /// Coins, and whatever else stands beside the gems.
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
