/*
 * Fills one cell of the album's front page from its group. `InitCardGroup` has to run first,
 * because it stores the group that the refresh methods and the tap handler read. A tap only raises
 * an event with the group's name, and a listener opens the page.
 */
#include "game/events/cards/album/Item_CardGroup.h"

#include <algorithm>

#include "engine/assets/Texts.h"
#include "game/events/cards/CollectCardSystem.h"
#include "game/widgets/bars/ShowProgress.h"
#include "game/widgets/cells/ShowTag.h"
#include "sdk/foundation/core/EventManager.h"

namespace tansy {

COMPONENT(Item_CardGroup)
MEMBERS_OF(Item_CardGroup, btn_OpenCardPanel, img_GroupCard, t_GroupName, t_Complete, slider_CollectProgress,
           t_CollectProgress, redPoint, t_NewCards, tapes, pile)

void Item_CardGroup::InitCardGroup(const CardGroupData& group) {
  groupData = group;
  spriteName = CollectCardSystem::Instance().GetSpriteNameWithAtlas(group.groupName);
  img_GroupCard->SetSprite(Assets::Load<Sprite>(spriteName));
  btn_OpenCardPanel->Clicked.Add(this, &Item_CardGroup::OpenCardPanelClick);
  const size_t place = GetNode().Index();
  // The position chooses the decoration. Of three tapes, the pile at position 4 shows tape 1,
  // since 4 % 3 is 1, and it tilts by -2 because 4 is even. Without tapes the loop doesn't run, so
  // nothing is divided by zero.
  for (size_t i = 0; i < tapes.size(); ++i) tapes[i]->SetActive(i == place % tapes.size());
  pile->SetLocalEuler({0, 0, place % 2 == 0 ? -2 : 3});
}

void Item_CardGroup::RefreshCardGroup() {
  const int32_t owned = CollectCardSystem::Instance().OwnedIn(groupData);
  const auto all = static_cast<int32_t>(groupData.cardList.size());
  // A group without cards counts as full, since 0 >= 0.
  const bool isFull = owned >= all;
  t_GroupName->SetText(Texts::Get(groupData.key_GroupName));
  slider_CollectProgress->Object().SetActive(!isFull);
  ShowProgress(slider_CollectProgress, t_CollectProgress, owned, all);
  ShowTag(t_Complete, isFull ? Texts::Get("Obj/CollectCards/Completed") : "");
}

void Item_CardGroup::RefreshRedPoint() {
  const CollectCardSystem& cards = CollectCardSystem::Instance();
  redPoint->SetActive(cards.IsOwnNewThisGroup(groupData.groupName));
  const auto isNew = [&cards](const CardRef& card) { return cards.IsNewCard(card->cardName); };
  t_NewCards->SetText(std::to_string(std::ranges::count_if(groupData.cardList, isNew)));
}

void Item_CardGroup::OpenCardPanelClick() {
  Osprey::EventManager::EventManager::ExecuteEvent(CollectCardSystem::Event_OpenCollectCardPanel,
                                                   groupData.groupName);
}

}  // namespace tansy
