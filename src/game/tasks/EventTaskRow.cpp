#include "game/tasks/EventTaskRow.h"

#include <algorithm>
#include <utility>

#include "engine/assets/Texts.h"
#include "engine/tween/Tween.h"
#include "game/shell/names/Terms.h"
#include "game/tasks/TaskCells.h"
#include "game/tasks/lists/TaskRewardItem.h"

namespace tansy {

MEMBERS_OF(EventTaskRow, root_N, t_TaskDesc_N, itemBg_N, t_ItemCount_N, btn_Goto1, t_Goto1, root_C,
           t_TaskDesc_C, itemBg_C, t_ItemCount_C, btn_Complete, t_Complete, itemRoot, completeTag,
           rewardsGroup)

bool EventTaskRow::Draw(const Wording& description, const std::vector<TaskNeed>& needs,
                        const std::vector<MergeRewardItem>& rewards) {
  const bool isReady = std::ranges::all_of(needs, &TaskNeed::IsMet);
  ShowNeedIcons(itemRoot, needs);
  ShowTicks(completeTag, needs);
  root_N->SetActive(!isReady);
  root_C->SetActive(isReady);
  btn_Goto1->Object().SetActive(!isReady);
  btn_Complete->Object().SetActive(isReady);
  for (const Ref<Text>& text : {t_TaskDesc_N, t_TaskDesc_C}) text->SetText(description);
  t_Goto1->SetText(Texts::Get(Terms::ToTheBoard));
  t_Complete->SetText(Texts::Get(Terms::DoIt));
  NeedPlaces{itemBg_N, t_ItemCount_N}.Show(needs);
  NeedPlaces{itemBg_C, t_ItemCount_C}.Show(needs);
  // Hides the count, such as "1/2", of each need that is met; a tick is shown instead.
  for (size_t i = 0; i < std::min(needs.size(), t_ItemCount_N.size()); ++i)
    t_ItemCount_N[i]->Object().SetActive(!needs[i].IsMet());

  rewardsGroup->Object().SetActive(!rewards.empty());
  // The row has space for three rewards. If there are more, they are shown smaller, so that they don't cover
  // the things that the task needs.
  rewardsGroup->SetLocalScale(std::min(1.0f, 3.0f / static_cast<float>(rewards.size())));
  ShowRewards(rewardItemList, rewardsGroup, rewards, isReady ? RewardLook::Complete : RewardLook::Normal);
  return isReady;
}

void EventTaskRow::Appear() {
  GetNode().SetLocalScale(0);
  Tween::Scale(GetNode(), 1, 0.3f);
}

void EventTaskRow::Vanish(std::function<void()> then) {
  Tween::StopAll(GetNode());
  Tween::Scale(GetNode(), 0, 0.5f).OnComplete(this, [this, then = std::move(then)] {
    Object().SetActive(false);
    GetNode().SetLocalScale(1);
    then();
  });
}

}  // namespace tansy
