/*
 * Draws a card from a pack in its owned look, and uses the saved number of copies to decide
 * whether it is tagged as new.
 */
#include "game/events/cards/parcel/Item_OpenPackageCard.h"

#include "engine/assets/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/events/cards/CardFace.h"
#include "game/events/cards/CollectCardSystem.h"
#include "game/widgets/cells/ShowTag.h"

namespace tansy {

COMPONENT(Item_OpenPackageCard)
MEMBERS_OF(Item_OpenPackageCard, activeBg_Commom, activeBg_Gold, img_Card, activeStars, t_CardName, t_IsNew)

void Item_OpenPackageCard::RefreshCard(const std::string& cardName) {
  const CollectCardSystem& cards = CollectCardSystem::Instance();
  const CardRef card = cards.Find(cardName);
  if (!card) return;
  // `Show` is told that the card is owned, so no look for a missing card is given. The first entry
  // is empty because this view has no root object to switch.
  CardFace{.owned = {{}, activeBg_Commom, activeBg_Gold, activeStars, activeStars},
           .picture = img_Card,
           .name = t_CardName}
      .Show(*card, true);
  // The count has to include the card being shown: 1 means a first copy and gives the tag, 2 means
  // a duplicate.
  const int32_t* const copies = cards.saveCardDic.Find(cardName);
  ShowTag(t_IsNew, copies && *copies == 1 ? Texts::Get("Obj/CollectCards/New") : "");
}

}  // namespace tansy
