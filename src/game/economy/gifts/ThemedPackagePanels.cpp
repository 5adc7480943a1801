/*
 * Fills the panels for three types of gift packs, which share all their code here. `OnInitUI`
 * hides the template cell. `RefreshPackageUI` then sets the labels and gives each item a cell,
 * cloning the template when there are too few.
 */
#include "game/economy/gifts/ThemedPackagePanels.h"

#include "base/Format.h"
#include "engine/assets/Texts.h"
#include "game/economy/gifts/GiftPackageDefinition.h"
#include "game/shell/names/Terms.h"
#include "game/widgets/cells/ShowTag.h"

namespace tansy {

COMPONENT(UIPanel_DreamBagPackage)
COMPONENT(UIPanel_DressUpPackage)
COMPONENT(UIPanel_GourmetPackage)
DERIVED_MEMBERS_OF(UIPanel_DreamBagPackage, ThemedPackagePanel)
DERIVED_MEMBERS_OF(UIPanel_DressUpPackage, ThemedPackagePanel)
DERIVED_MEMBERS_OF(UIPanel_GourmetPackage, ThemedPackagePanel)
DERIVED_MEMBERS_OF(ThemedPackagePanel, TimedPackagePanel, uINovicePackageItem, text_gemNum,
                   text_discount_suffix)

void ThemedPackagePanel::OnInitUI() {
  TimedPackagePanel::OnInitUI();
  uINovicePackageItem->Object().SetActive(false);
}

// Needs a non-null `m_GiftDefinition`; `TimedPackagePanel::OnShowUI` checks this before the call.
void ThemedPackagePanel::RefreshPackageUI() {
  text_discount_suffix->SetText(Texts::Get(Terms::PercentOff));
  std::string gems;
  for (const MergeRewardItem& reward : m_GiftDefinition->CoinOrGemRewardList)
    if (reward.IsRewardGems()) gems = Format("+{0}", reward.num);
  ShowTag(text_gemNum, gems);
  const std::vector<MergeRewardItem>& items = m_GiftDefinition->ItemRewardList;
  for (size_t i = 0; i < items.size(); ++i) {
    // Existing cells are filled again before new ones are made. With 2 cells and 3 items, only the
    // item at index 2 needs a clone.
    if (i == uINovicePackageItems.size())
      uINovicePackageItems.push_back(
          uINovicePackageItem->Object().Clone(rewardGrid)->Get<UINovicePackageItem>());
    uINovicePackageItems[i]->Object().SetActive(true);
    uINovicePackageItems[i]->SetData(items[i]);
  }
}

}  // namespace tansy
