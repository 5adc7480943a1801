/*
 * Fills a page with a cell for each card, the group's progress and its reward. `InitPage` has to
 * run first, because it makes the cells and stores the group that `RefreshPage` reads.
 * `DestroyCard` empties the page again, after which `InitPage` builds it anew.
 */
#include "game/events/cards/album/UI_CollectCardPage.h"

#include <utility>

#include "engine/assets/Texts.h"
#include "game/board/tips/ShowItemInfo.h"
#include "game/events/cards/CardRewards.h"
#include "game/events/cards/CollectCardSystem.h"
#include "game/events/cards/album/Item_CollectCard.h"
#include "game/events/cards/album/UIPanel_CollectCard.h"
#include "game/widgets/bars/ShowProgress.h"
#include "game/widgets/cells/MakeCell.h"

namespace tansy {

COMPONENT(UI_CollectCardPage)
MEMBERS_OF(UI_CollectCardPage, t_GroupHead, t_SuperStory, notCompleteRoot, t_RewardDesc, rewardParents,
           t_RewardNums, showItemInfos, slider_Progress, t_Progress, t_CompleteGroup, itemGroup)

void UI_CollectCardPage::InitPage(const CardGroupData& groupData, const std::vector<CardRef>& cardDataList,
                                  const Ref<UIPanel_CollectCard>& panel) {
  uIPanel_CollectCard = panel;
  // Existing cells mean that the page is already built. Until `DestroyCard` is called, further
  // calls only replace the panel.
  if (!itemList.empty()) return;
  cardGroupData = groupData;
  assetKey = CollectCardSystem::Instance().GetSpriteNameWithAtlas(groupData.groupName);
  t_GroupHead->SetSprite(Assets::Load<Sprite>(assetKey));
  for (const CardRef& card : cardDataList)
    if (const auto cell = MakeCell<Item_CollectCard>(itemGroup)) {
      cell->InitCard(card);
      itemList.push_back(cell);
    }
  const std::vector<MergeRewardItem> rewards = CardRewards(groupData.groupName);
  rewards_.Show(rewards, rewardParents, t_RewardNums);
  ShowItemInfo::ExplainBags(showItemInfos, rewards);
}

void UI_CollectCardPage::RefreshPage() {
  int32_t owned = 0;
  // Each cell gets a callback that adds one to `owned`. With nine cells and seven calls, the
  // progress is 7 of 9 and the reward stays visible.
  for (const Ref<Item_CollectCard>& card : itemList) card->RefreshCard([&owned] { ++owned; });
  const auto all = static_cast<int32_t>(itemList.size());
  const bool isFull = owned == all;
  t_CompleteGroup->Object().SetActive(isFull);
  t_CompleteGroup->SetText(Texts::Get("Obj/CollectCards/SetCompleted"));
  notCompleteRoot->SetActive(!isFull);
  t_RewardDesc->SetText(Texts::Get("Obj/CollectCards/SetReward"));
  ShowProgress(slider_Progress, t_Progress, owned, all);
  t_SuperStory->SetText(Texts::Get(cardGroupData.key_GroupName));
  RefreshCardIsNew();
}

void UI_CollectCardPage::RefreshCardIsNew() {
  // The marks are set before the cards are saved as not new, or the save could clear them before
  // the player sees them. Neighbouring pages are filled ahead of time, so their cards aren't saved
  // yet.
  for (const Ref<Item_CollectCard>& card : itemList) card->RefreshIsNew();
  if (uIPanel_CollectCard && uIPanel_CollectCard->CurShowGroupName() == cardGroupData.groupName)
    CollectCardSystem::Instance().TrySetCardNotNew(cardGroupData.groupName);
}

void UI_CollectCardPage::DestroyCard() {
  // Empties `itemList` before destroying the cells, so the list never holds a destroyed cell and
  // the next `InitPage` makes new ones.
  for (const Ref<Item_CollectCard>& card : std::exchange(itemList, {})) card->Object().Destroy();
}

}  // namespace tansy
