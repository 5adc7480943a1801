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

void ThemedPackagePanel::RefreshPackageUI() {
  text_discount_suffix->SetText(Texts::Get(Terms::PercentOff));
  std::vector<MergeRewardItem> besideGems;
  int32_t gems = 0;
  for (const MergeRewardItem& reward : m_GiftDefinition->CoinOrGemRewardList)
    if (reward.IsRewardGems())
      gems += reward.num;
    else
      besideGems.push_back(reward);
  ShowTag(text_gemNum, gems > 0 ? Format("+{0}", gems) : "");
  Show(besideGems, besideGems_);
  Show(m_GiftDefinition->ItemRewardList, uINovicePackageItems);
}

void ThemedPackagePanel::Show(const std::vector<MergeRewardItem>& rewards, Cells& cells) {
  for (size_t i = 0; i < rewards.size(); ++i) {
    if (i == cells.size())
      cells.push_back(uINovicePackageItem->Object().Clone(rewardGrid)->Get<UINovicePackageItem>());
    cells[i]->Object().SetActive(true);
    cells[i]->SetData(rewards[i]);
  }
}

}  // namespace tansy
