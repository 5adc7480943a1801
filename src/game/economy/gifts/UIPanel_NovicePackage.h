#pragma once

#include <vector>

#include "engine/effects/SkeletalAnim.h"
#include "game/economy/gifts/GiftPackagePanel.h"
#include "game/economy/gifts/UINovicePackageItem.h"

namespace tansy {

/// The panel of the gift packs for new players. It shows a box that opens, and then the contents. The panel
/// also opens when the player runs out of energy. If they then tap outside the panel, the shop opens on the
/// page for energy. After the panel has closed for the first time, a tutorial leads to the shop's free items.
class UIPanel_NovicePackage : public GiftPackagePanel {
 public:
  /// The box. It has two animations: "ani_01", in which it opens, and "idle".
  Ref<SkeletalGraphic> skeletalAnim;
  Ref<Text> t_Discount;
  std::vector<Ref<UINovicePackageItem>> uINovicePackageItems;

  void OnInitUI() override;
  Routine OnShowUI() override;
  Routine OnHideUI() override;
  void RefreshPackageUI();

  HAS_MEMBERS(UIPanel_NovicePackage)

 private:
  Routine ShowOneAfterAnother();
  void Buy();
  void LeadToEnergy();
};

}  // namespace tansy
