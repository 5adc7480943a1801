/*
 * Shows one card in its owned or missing look. `InitCard` has to run first, because the other
 * methods read the stored card without a null check. A tap raises an event with the card's name
 * instead of opening a panel here.
 */
#include "game/events/cards/album/Item_CollectCard.h"

#include <utility>

#include "engine/assets/Texts.h"
#include "game/events/cards/CardFace.h"
#include "game/events/cards/CollectCardSystem.h"
#include "sdk/foundation/core/EventManager.h"

namespace tansy {

COMPONENT(Item_CollectCard)
MEMBERS_OF(Item_CollectCard, btn_ShowInfo, inactiveBg, inactiveBg_Commom, inactiveBg_Gold, activeBg,
           activeBg_Commom, activeBg_Gold, img_Card, activeStars, InActiveStars_Common, InActiveStars_Gold,
           t_CardName, newCardTag, t_New, t_ExcessiveCardNum)

void Item_CollectCard::InitCard(CardRef card) {
  cardData = std::move(card);
  t_New->SetText(Texts::Get("Obj/CollectCards/New"));
  btn_ShowInfo->Clicked.Add(this, &Item_CollectCard::ShowCardInfoClick);
}

void Item_CollectCard::RefreshCard(const std::function<void()>& cardActiveCB) {
  const bool isOwned = CollectCardSystem::Instance().Owns(cardData->cardName);
  // `activeStars` fills two places because an owned card uses the same stars whether it is plain
  // or golden, while a missing card has a set for each.
  const CardFace face{
      .owned = {activeBg, activeBg_Commom, activeBg_Gold, activeStars, activeStars},
      .missing = {inactiveBg, inactiveBg_Commom, inactiveBg_Gold, InActiveStars_Common, InActiveStars_Gold},
      .picture = img_Card,
      .name = t_CardName,
      .doubles = t_ExcessiveCardNum};
  face.Show(*cardData, isOwned);
  // Called without a test for empty, so the caller has to pass a callable function.
  if (isOwned) cardActiveCB();
}

void Item_CollectCard::RefreshIsNew() {
  newCardTag->SetActive(CollectCardSystem::Instance().IsNewCard(cardData->cardName));
}

void Item_CollectCard::ShowCardInfoClick() {
  Osprey::EventManager::EventManager::ExecuteEvent(CollectCardSystem::Event_OpenCardInfoPanel,
                                                   cardData->cardName);
}

}  // namespace tansy
