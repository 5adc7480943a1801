/*
 * Draws the stages of an event as marks along its progress bar. `ShowAll` gets a mark for each
 * stage, fills it through `SetRewards`, places it by its share of the whole, and then switches it
 * to the open or the completed look. Marks are reused between calls, so `SetRewards` has to
 * replace what an earlier call left behind.
 */
#include "game/events/theme_tasks/UI_ThemeTask_StageReward.h"

#include "engine/ui/layout/Layout.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/tips/ShowItemInfo.h"
#include "game/events/dress_up/PreviewDressUp.h"
#include "game/shell/rewards/MergeRewardItem.h"
#include "game/widgets/bars/ShowProgress.h"
#include "game/widgets/cells/MakeCell.h"

namespace tansy {

COMPONENT(UI_ThemeTask_StageReward)
MEMBERS_OF(UI_ThemeTask_StageReward, rewardGo, compeleteGo, text_rate, tips, img_preview, tip, btn_info)

void UI_ThemeTask_StageReward::SetRewards(const std::string& reward, int32_t threshold) {
  text_rate->SetText(std::to_string(threshold));
  const std::string picture = MergeRewardItem{reward, 1, {}}.ShowRewardPrefabName();
  if (const Ref<SceneObject> icon = item.Show(picture, rewardGo->GetNode())) {
    icon->GetNode().SetLocalPosition({0, 15, 0});
    icon->GetNode().SetLocalScale(0.8f);
  }
  const auto definition = MergeItemDefinition::Find(reward);
  // Rewards that are not items of the board, such as gems, have no description.
  btn_info->Object().SetActive(definition != nullptr);
  if (!definition) return;
  const bool isDecoration = definition->CategoryType == MergeItemCategoryType::dressUp;
  img_preview->SetActive(isDecoration);
  // Other items of the board keep the component that describes them, and it only needs the new
  // name.
  if (!isDecoration) return tips->RefreshPrefabName(reward);
  // A tap on a decoration previews it in the town. Remove the component that would show a description.
  if (tips) tips->DestroyComponent();
  // A reused mark may still have the handler of an earlier call. Without this, one tap would start
  // several previews.
  btn_info->Clicked.Clear();
  // The name is copied into the handler, because the tap comes long after `definition` has left
  // scope.
  btn_info->Clicked.Add(this, [this, name = definition->PrefabName] { SetPreviewDressUp(name); });
}

void UI_ThemeTask_StageReward::ShowReward() {
  rewardGo->SetActive(true);
  compeleteGo->SetActive(false);
}

void UI_ThemeTask_StageReward::Compelete() {
  rewardGo->SetActive(false);
  compeleteGo->SetActive(true);
}

void UI_ThemeTask_StageReward::SetPreviewDressUp(const std::string& itemName) const {
  PreviewDressUp::ShowInTown(itemName);
}

void UI_ThemeTask_StageReward::ShowAll(Marks& marks, const Ref<Rect>& bar,
                                       const OrderedMap<int32_t, std::string>& stages, int32_t reached,
                                       int32_t whole) {
  ShowCells(marks, bar, stages, [&](UI_ThemeTask_StageReward& mark, const auto& stage) {
    const auto& [threshold, reward] = stage;
    mark.SetRewards(reward, threshold);
    Layout::PlaceByHand(bar->Object(), bar->Size());
    const Area area = bar->LocalArea();
    // On a bar that starts at x = -200 and is 400 wide, a stage at 30 of 120 points has the share
    // 0.25 and lands at x = -100.
    mark.GetNode().SetLocalPosition({area.x + ShareOf(threshold, whole) * area.width, 0, 0});
    // Reaching the number exactly is enough: with 30 points, the stage at 30 is complete.
    if (reached < threshold)
      mark.ShowReward();
    else
      mark.Compelete();
  });
}

Vec3 UI_ThemeTask_StageReward::PlaceOf(const Marks& marks, size_t stage) {
  return stage < marks.size() && marks[stage] ? marks[stage]->GetNode().Position() : Vec3(0);
}

}  // namespace tansy
