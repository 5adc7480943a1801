#pragma once

#include <vector>

#include "engine/effects/SkeletalAnim.h"
#include "game/economy/gifts/GiftPackagePanel.h"
#include "game/economy/gifts/UINovicePackageItem.h"

namespace tansy {

/// The gift pack for new players: a box opens, and its contents come out one after another. Also
/// offered when energy runs out; who then leaves it is led to the shop.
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
