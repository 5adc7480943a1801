#include "game/widgets/cells/RewardItem.h"

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"

namespace tansy {

COMPONENT(RewardItem)
MEMBERS_OF(RewardItem, partentTF, text_num)

void RewardItem::Create(const MergeRewardItem& rewardItem, int height, int width) {
  if (!rewardItem.IsValidReward()) return;
  if (text_num) {
    text_num->Object().SetActive(true);
    text_num->SetText(IconSlot::CountText(rewardItem.num));
  }
  const Ref<SceneObject> icon = gO.Show(rewardItem.ShowRewardPrefabName(), partentTF);
  if (!icon) return;
  // Move the icon before the other children, so that it is drawn behind the label.
  icon->GetNode().SetFirst();
  if (icon->Get<Image>()) icon->GetRect()->SetSize(Vec2(width, height));
}

}  // namespace tansy
