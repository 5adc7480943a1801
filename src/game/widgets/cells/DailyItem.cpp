/*
 * Fills a calendar cell from a state and a list of rewards. `RefreshItem` can run repeatedly on
 * one cell: it drops the previous icons, starts loading new ones, switches the parts that suit the
 * state, and then replaces the counts. Both count labels are filled, although only one is visible
 * in a given state.
 */
#include "game/widgets/cells/DailyItem.h"

#include "engine/ui/Text.h"

namespace tansy {

COMPONENT(DailyItem)
DERIVED_MEMBERS_OF(DailyItem, UIPanelBase)

void DailyItem::RefreshItem(SignType signType, const std::vector<MergeRewardItem>& mergeRewardItems) {
  const Ref<Node> icons = GetNode().FindChild("go");
  // Clear the slots before destroying the children, so that pending loads are cancelled and the
  // slots give up their icons first.
  for (IconSlot& icon : icons_) icon.Clear();
  ClearChild(*icons);
  icons_ = std::vector<IconSlot>(mergeRewardItems.size());
  for (size_t i = 0; i < icons_.size(); ++i)
    icons_[i].ShowLater(mergeRewardItems[i].ShowRewardPrefabName(), icons,
                        [](Ref<SceneObject> icon) { icon->GetNode().SetLocalPosition(Vec3(0)); });

  const bool isActive = signType == SignType::Active;
  // A finished day shows `img_noRewardDay` as well, so the mark for locked days inside it needs
  // its own condition.
  const std::pair<const char*, bool> parts[] = {
      {"img_landmark_finish", signType == SignType::Finish},
      {"img_noRewardDay/img_landmark_next", signType == SignType::Lock},
      {"img_rewardDay", isActive},
      {"img_noRewardDay", !isActive},
      {"txt_reward_count", isActive},
      {"text_noRewardday", !isActive},
  };
  for (const auto& [path, isVisible] : parts) GetNode().FindChild(path)->Object().SetActive(isVisible);
  // Destroy the copies from the previous call, or they would remain beneath the new counts.
  for (const Ref<SceneObject>& count : moreCounts_) count->Destroy();
  moreCounts_.clear();
  for (const char* const label : {"txt_reward_count", "text_noRewardday"})
    ShowCounts(GetNode().FindChild(label), mergeRewardItems);
}

void DailyItem::ShowCounts(const Ref<Node>& label, const std::vector<MergeRewardItem>& rewards) {
  for (size_t i = 0; i < rewards.size(); ++i) {
    Ref<SceneObject> count = &label->Object();
    if (i > 0) moreCounts_.push_back(count = label->Object().Clone(&GetNode()));
    count->Get<Text>()->SetText(IconSlot::CountText(rewards[i].num));
    // Each count gets an equal part of the width: with 3 rewards, the second spans from 1/3 to
    // 2/3. The vertical anchors stay as they are.
    const float share = 1 / static_cast<float>(rewards.size()), left = share * static_cast<float>(i);
    Rect& place = *count->Get<Rect>();
    place.SetAnchors({left, place.AnchorMin().y}, {left + share, place.AnchorMax().y});
  }
}

}  // namespace tansy
