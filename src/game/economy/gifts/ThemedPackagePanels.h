#pragma once

#include <vector>

#include "game/economy/gifts/TimedPackagePanel.h"
#include "game/economy/gifts/UINovicePackageItem.h"

namespace tansy {

/// The base of the three panels below, each of which shows gift packs of one type. A label shows the gems,
/// and each item has a cell. Coins in `CoinOrGemRewardList` are given to the player but not shown.
class ThemedPackagePanel : public TimedPackagePanel {
 public:
  /// An inactive cell that is copied to create all other cells.
  Ref<UINovicePackageItem> uINovicePackageItem;
  Ref<Text> text_gemNum, text_discount_suffix;
  std::vector<Ref<UINovicePackageItem>> uINovicePackageItems;

  void OnInitUI() override;
  void RefreshPackageUI() override;

  HAS_MEMBERS(ThemedPackagePanel)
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
