#pragma once

#include <vector>

#include "engine/effects/SkeletalAnim.h"
#include "game/economy/gifts/GiftPackagePanel.h"
#include "game/economy/gifts/UINovicePackageItem.h"

namespace tansy {

/// The panel of the gift packs for new players. A box opens, and then its contents appear. The panel also
/// opens when the player runs out of energy. If they then tap beside the panel, the shop's page for energy
/// opens.
class UIPanel_NovicePackage : public GiftPackagePanel {
 public:
  /// Has the animations "ani_01", in which the box opens, and "idle".
  Ref<SkeletalGraphic> skeletalAnim;
  Ref<Text> t_Discount;
  std::vector<Ref<UINovicePackageItem>> uINovicePackageItems;

  void OnInitUI() override;
  Routine OnShowUI() override;
  void RefreshPackageUI();

  HAS_MEMBERS(UIPanel_NovicePackage)

 private:
  Routine ShowOneAfterAnother();
  void Buy();
  void LeadToEnergy();
};

}  // namespace tansy
