/*
 * Shows a card that can be chosen for a joker, and passes a tap on as a request to confirm the
 * choice. `RefreshCard` stores the choice in fields, and the handler from `InitCard` reads them
 * only at the tap. A cell can therefore be refreshed for another card without connecting its
 * button again.
 */
#include "game/events/cards/parcel/Item_ChooseCard.h"

#include "engine/assets/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/controls/Button.h"
#include "game/events/cards/CardFace.h"
#include "game/events/cards/CollectCardSystem.h"
#include "game/widgets/cells/ShowTag.h"
#include "sdk/foundation/core/EventManager.h"

namespace tansy {

namespace {

constexpr const char* OneMissingTerm = "Obj/CollectCards/SetCompleted1";

}  // namespace

COMPONENT(Item_ChooseCard)
MEMBERS_OF(Item_ChooseCard, btn_Choose, img_Card, t_CardName, onlyLackOne, t_IsNew, t_LackOne, InActiveRoot,
           goldBg_InActive, commonBg_InActive, inActiveStars_Common, inActiveStars_Gold, activeRoot,
           goldBg_Active, commonBg_Active, activeStars, t_ExcessiveNum)

void Item_ChooseCard::InitCard() {
  btn_Choose->Clicked.Add(this, [this] {
    Osprey::EventManager::EventManager::ExecuteEvent(CollectCardSystem::Event_OpenConfirmChoose, isGoldJokey,
                                                     cardName, lackOnlyOne);
  });
}

void Item_ChooseCard::RefreshCard(bool goldJokey, const std::string& name, bool isLastOne) {
  isGoldJokey = goldJokey;
  cardName = name;
  lackOnlyOne = isLastOne;
  const CollectCardSystem& cards = CollectCardSystem::Instance();
  const CardRef card = cards.Find(name);
  // An unknown name leaves the card's former look in place.
  if (!card) return;
  const bool isOwned = cards.Owns(name);
  // An owned card uses the same stars for both kinds, so `activeStars` is given twice, while a
  // missing card has a set for each kind. The form `{0}` shows the bare count of spare copies,
  // such as 2.
  CardFace{
      .owned = {activeRoot, commonBg_Active, goldBg_Active, activeStars, activeStars},
      .missing = {InActiveRoot, commonBg_InActive, goldBg_InActive, inActiveStars_Common, inActiveStars_Gold},
      .picture = img_Card,
      .name = t_CardName,
      .doubles = t_ExcessiveNum,
      .doublesForm = "{0}",
      .missingInColour = true}
      .Show(*card, isOwned);
  onlyLackOne->SetActive(isLastOne);
  t_LackOne->SetText(Texts::Get(OneMissingTerm));
  // New means here that the player doesn't own the card, not that they haven't looked at it yet.
  ShowTag(t_IsNew, isOwned ? "" : Texts::Get("Obj/CollectCards/New"));
}

}  // namespace tansy
