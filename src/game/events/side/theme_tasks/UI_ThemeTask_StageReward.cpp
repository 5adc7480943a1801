/*
 * Places the rewards of the stages along a progress bar and shows each as pending or completed.
 * ShowAll takes a mark per stage from a list that it reuses between calls, fills it through
 * SetRewards and positions it by its threshold. A mark explains its item with a tip, except for a
 * decoration, where a tap closes the event's panel and previews the piece in the town.
 */
#include "game/events/side/theme_tasks/UI_ThemeTask_StageReward.h"

#include "engine/ui/layout/Layout.h"
#include "game/board/items/MergeItemDefinition.h"
#include "game/board/tips/ShowItemInfo.h"
#include "game/map/decorations/DressupSystem.h"
#include "game/map/screen/UIPanel_LevelSelect.h"
#include "game/shell/manager/GameManager.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"
#include "game/widgets/cells/MakeCell.h"

namespace tansy {

COMPONENT(UI_ThemeTask_StageReward)
MEMBERS_OF(UI_ThemeTask_StageReward, rewardGo, compeleteGo, text_rate, tips, img_preview, tip, btn_info)

void UI_ThemeTask_StageReward::SetRewards(const std::string& reward, int32_t threshold) {
  text_rate->SetText(std::to_string(threshold));
  if (const Ref<SceneObject> icon = item.Show(reward, rewardGo->GetNode())) {
    icon->GetNode().SetLocalPosition({0, 15, 0});
    icon->GetNode().SetLocalScale(0.8f);
  }
  const auto definition = MergeItemDefinition::Find(reward);
  // For an item without a definition, the number and any icon are already set, while the tip and
  // the tap are left as they were.
  if (!definition) return;
  const bool isDecoration = definition->CategoryType == MergeItemCategoryType::dressUp;
  img_preview->SetActive(isDecoration);
  if (!isDecoration) return tips->RefreshPrefabName(reward, nullptr);
  // A tap shows the decoration itself instead of words about it.
  if (tips) tips->DestroyComponent();
  // A reused mark still has the handler of its last filling, so clear it, or one tap would open
  // several previews. The new handler keeps its own copy of the name, because it runs long after
  // this call.
  btn_info->Clicked.Clear();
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
  std::string indicatorId;
  int32_t look = 0;
  // Look the decoration up before hiding the panel, so that an unknown item changes nothing on the
  // screen.
  if (!DressupSystem::Instance().GetDressInfoByMergeItemName(itemName, indicatorId, look)) return;
  UISystem::Instance().HideUI(Consts::UIPanel_DressUpActiveMain_Christmas);
  if (const Ref<UIPanel_LevelSelect> town = GameManager::Instance()->uIPanel_LevelSelect)
    town->PreviewDress(indicatorId, look);
}

void UI_ThemeTask_StageReward::ShowAll(Marks& marks, const Ref<Rect>& bar,
                                       const OrderedMap<int32_t, std::string>& stages, int32_t reached,
                                       int32_t whole) {
  size_t used = 0;
  for (const auto& [threshold, reward] : stages) {
    const auto mark = TakeCell(marks, used, bar);
    if (!mark) break;
    mark->SetRewards(reward, threshold);
    // With a threshold of 50 and a whole of 200, the share is 0.25. On an area that starts at -200
    // and is 400 wide, the mark then stands at -100. A whole of 0 puts the marks at the left edge
    // instead of dividing by zero.
    const float share = whole > 0 ? static_cast<float>(threshold) / static_cast<float>(whole) : 0;
    Layout::PlaceByHand(bar->Object(), bar->Size());
    const Area area = bar->LocalArea();
    mark->GetNode().SetLocalPosition({area.x + share * area.width, 0, 0});
    // Reaching the threshold exactly already counts as completed.
    if (reached < threshold)
      mark->ShowReward();
    else
      mark->Compelete();
  }
  // Marks from an earlier call with more stages are hidden and kept for later.
  for (; used < marks.size(); ++used) marks[used]->Object().SetActive(false);
}

}  // namespace tansy
