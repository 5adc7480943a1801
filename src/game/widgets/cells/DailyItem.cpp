#include "game/widgets/cells/DailyItem.h"

#include "engine/ui/Text.h"

namespace tansy {

COMPONENT(DailyItem)
DERIVED_MEMBERS_OF(DailyItem, UIPanelBase)

void DailyItem::RefreshItem(SignType signType, const std::vector<MergeRewardItem>& mergeRewardItems) {
  const Ref<Node> icons = GetNode().FindChild("go");
  for (IconSlot& icon : icons_) icon.Clear();
  ClearChild(*icons);
  icons_ = std::vector<IconSlot>(mergeRewardItems.size());
  for (size_t i = 0; i < icons_.size(); ++i)
    icons_[i].ShowLater(mergeRewardItems[i].ShowRewardPrefabName(), icons,
                        [](Ref<SceneObject> icon) { icon->GetNode().SetLocalPosition(Vec3(0)); });

  const bool isActive = signType == SignType::Active;
  const std::pair<const char*, bool> parts[] = {
      {"img_landmark_finish", signType == SignType::Finish},
      {"img_noRewardDay/img_landmark_next", signType == SignType::Lock},
      {"img_rewardDay", isActive},
      {"img_noRewardDay", !isActive},
      {"txt_reward_count", isActive},
      {"text_noRewardday", !isActive},
  };
  for (const auto& [path, isVisible] : parts) GetNode().FindChild(path)->Object().SetActive(isVisible);
  if (mergeRewardItems.empty()) return;
  for (const char* const label : {"txt_reward_count", "text_noRewardday"})
    GetNode().FindChild(label)->Get<Text>()->SetText(IconSlot::CountText(mergeRewardItems.front().num));
}

}  // namespace tansy
