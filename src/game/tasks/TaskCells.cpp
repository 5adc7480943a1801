/*
 * Fills the parts of a task row from lists of needs and rewards, and reports when those needs may
 * have changed. The index links the parts: need i belongs to icon place, background, count and
 * tick i. Places beyond the end of the list are emptied or hidden, so a row can be filled again
 * with a shorter list. Needs beyond the last place aren't shown.
 */
#include "game/tasks/TaskCells.h"

#include "engine/assets/Assets.h"
#include "engine/ui/Image.h"
#include "game/board/tips/ShowItemInfo.h"
#include "game/map/skins/SmallLook.h"
#include "game/shell/assets/AssetSystem.h"
#include "game/shell/names/Consts.h"
#include "game/shell/names/EventActionConsts.h"
#include "game/tasks/lists/TaskRewardItem.h"
#include "game/widgets/cells/MakeCell.h"
#include "sdk/foundation/core/EventManager.h"

namespace tansy {

void OnNeedsChanged(Component* listener, const std::function<void()>& changed) {
  using Osprey::EventManager::EventManager;
  EventManager::RegisterEvent(EventActionConsts::MapEvent_RefreshTaskNum, {listener, changed});
  for (const char* const coins : {EventActionConsts::MapEvent_AddCoin, EventActionConsts::MapEvent_SpendCoin})
    EventManager::RegisterEvent<int32_t>(coins, {listener, [changed](int32_t) { changed(); }});
}

void ShowPicture(const Ref<Image>& picture, const std::string& taskId) {
  const bool isInTown = ShowSmallLook(picture->Object().GetRect(), taskId, 0);
  // A look from the town leaves `sprite` null, which disables the image component but not its
  // object, whose rectangle holds the look.
  const auto sprite = isInTown ? nullptr : Assets::Load<Sprite>("Tasks[" + taskId + "]");
  picture->SetSprite(sprite);
  picture->SetEnabled(sprite != nullptr);
}

void NeedPlaces::Show(const std::vector<TaskNeed>& needs) const {
  for (size_t i = 0; i < backgrounds.size(); ++i) {
    const bool isNeeded = i < needs.size();
    backgrounds[i]->SetActive(isNeeded);
    // A row may have fewer count texts than backgrounds.
    if (i >= counts.size()) continue;
    counts[i]->Object().SetActive(isNeeded);
    if (isNeeded) counts[i]->SetText(needs[i].CountText());
  }
}

void ShowNeedIcons(const std::vector<Ref<Node>>& places, const std::vector<TaskNeed>& needs) {
  const AssetSystem& assets = AssetSystem::Instance();
  for (size_t i = 0; i < places.size(); ++i) {
    // Emptied before the check below, so that a place without a need loses its old icon too. With
    // two places and one need, the second place ends up empty.
    places[i]->DestroyChildren();
    if (i >= needs.size()) continue;
    assets.Instantiate(needs[i].icon, places[i], Vec3(0), Vec3(0), Vec3(0.7f));
    const Ref<SceneObject> info =
        assets.Instantiate(Consts::ShowItemInfo, places[i], Vec3(50), Vec3(0), Vec3(0.6f));
    if (info) info->Get<ShowItemInfo>()->RefreshPrefabName(needs[i].icon);
  }
}

void ShowTicks(const std::vector<Ref<SceneObject>>& ticks, const std::vector<TaskNeed>& needs) {
  for (size_t i = 0; i < ticks.size(); ++i) ticks[i]->SetActive(i < needs.size() && needs[i].IsMet());
}

void ShowRewards(std::vector<Ref<TaskRewardItem>>& cells, const Ref<Node>& parent,
                 const std::vector<MergeRewardItem>& rewards, RewardLook look) {
  // `Normal` passes false for both flags, so a reused cell loses an earlier complete or locked
  // look.
  ShowCells(cells, parent, rewards, [look](TaskRewardItem& cell, const MergeRewardItem& reward) {
    cell.GetNode().SetLocalScale(0.7f);
    cell.SetData(reward, look == RewardLook::Complete, look == RewardLook::Locked);
  });
}

}  // namespace tansy
