/*
 * Fills a reward cell with the reward's icon, and shows one of three backgrounds together with its
 * own count.
 */
#include "game/tasks/lists/TaskRewardItem.h"

#include "engine/ui/Image.h"
#include "game/shell/rewards/MergeRewardItem.h"

namespace tansy {

COMPONENT(TaskRewardItem)
MEMBERS_OF(TaskRewardItem, bg_l, bg_c, bg_n, itemRoot, t_count_l, t_count_c, t_count_n)

void TaskRewardItem::SetData(const MergeRewardItem& reward, bool complete, bool isUnactive) {
  if (const Ref<SceneObject> icon = itemObj.Show(reward.ShowRewardPrefabName(), itemRoot)) {
    icon->GetNode().SetFirst();
    icon->GetNode().SetLocalPosition(Vec3(0));
    icon->GetNode().SetLocalScale(0.6f);
    if (const Ref<Image> image = icon->Get<Image>()) image->SetColor(Color(1, 1, 1, 0.7f));
  }
  // Locked wins over complete: if both flags are true, `bg_l` is shown.
  const Ref<SceneObject>& shown = isUnactive ? bg_l : complete ? bg_c : bg_n;
  const std::pair<const Ref<SceneObject>&, const Ref<Text>&> looks[] = {
      {bg_l, t_count_l}, {bg_c, t_count_c}, {bg_n, t_count_n}};
  for (const auto& [background, count] : looks) {
    background->SetActive(background == shown);
    // A single item needs no number: with `num` 1 all three counts are hidden, with 5 the one on
    // the shown background appears.
    count->Object().SetActive(background == shown && reward.num != 1);
    count->SetText(reward.ShowRewardCountTxt());
  }
}

}  // namespace tansy
