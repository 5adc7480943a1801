/*
 * Shows one card enlarged, with buttons to send or request it. On showing, `RefreshCard` looks up
 * the requested card, keeps it in `cardData`, draws it and lets `RefreshLeague` set the buttons.
 * The click handlers are connected once and act on whatever `cardData` holds at the tap, so that
 * field has to match the card on display.
 */
#include "game/events/cards/parcel/UIPanel_CardTip.h"

#include "base/Format.h"
#include "engine/assets/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/events/cards/CardFace.h"
#include "game/events/cards/CollectCardSystem.h"
#include "game/events/cards/UIPanel_CardTipData.h"

namespace tansy {

COMPONENT(UIPanel_CardTip)
DERIVED_MEMBERS_OF(UIPanel_CardTip, UIPanelBase, inactiveBg, inactiveBg_Commom, inactiveBg_Gold,
                   InActiveStars_Common, InActiveStars_Gold, activeBg, activeBg_Commom, activeBg_Gold,
                   activeStars, img_Card, t_CardName, t_ExcessiveCardNum, ExcessiveRoot, btn_Send,
                   btn_NotSend, t_Send, t_NotSend, t_HasSendCountToday, lackRoot, Btn_AskFor, Btn_NotAskFor,
                   t_AskFor, t_NotAskFor, t_AskForDesc)

void UIPanel_CardTip::OnInitUI() {
  UIPanelBase::OnInitUI();
  InitCard();
}

void UIPanel_CardTip::InitCard() {
  btn_Send->Clicked.Add(this, &UIPanel_CardTip::SendCard);
  Btn_AskFor->Clicked.Add(this, &UIPanel_CardTip::AskForCard);
  // The buttons for what can't be done still react to a tap. Each passes itself, so that the tip
  // appears at the button that was tapped.
  btn_NotSend->Clicked.Add(this, [this] { ExplainGoldenCard(btn_NotSend); });
  Btn_NotAskFor->Clicked.Add(this, [this] { ExplainGoldenCard(Btn_NotAskFor); });
}

Routine UIPanel_CardTip::OnShowUI() {
  if (const auto request = RequestAs<UIPanel_CardTipData>()) RefreshCard(request->cardName);
  co_await UIPanelBase::OnShowUI();
}

void UIPanel_CardTip::RefreshCard(const std::string& cardName) {
  const CollectCardSystem& cards = CollectCardSystem::Instance();
  const CardRef card = cards.Find(cardName);
  // Returns before `cardData` changes, so after an unknown name the picture and the buttons still
  // belong to the same card.
  if (!card) return;
  cardData = card;
  const bool isOwned = cards.Owns(cardName);
  CardFace{
      .owned = {activeBg, activeBg_Commom, activeBg_Gold, activeStars, activeStars},
      .missing = {inactiveBg, inactiveBg_Commom, inactiveBg_Gold, InActiveStars_Common, InActiveStars_Gold},
      .picture = img_Card,
      .name = t_CardName,
      .doubles = t_ExcessiveCardNum}
      .Show(*cardData, isOwned);
  // Has to follow the assignment of `cardData`, which `RefreshLeague` reads without a null check.
  RefreshLeague(isOwned);
}

void UIPanel_CardTip::RefreshLeague(bool isOwned) {
  CollectCardSystem& cards = CollectCardSystem::Instance();
  for (const Ref<Text>& text : {t_Send, t_NotSend}) text->SetText(Texts::Get("Obj/CollectCards/TeamSend"));
  for (const Ref<Text>& text : {t_AskFor, t_NotAskFor})
    text->SetText(Texts::Get("Obj/CollectCards/TeamRequest"));
  t_AskForDesc->SetText(Texts::Get("Obj/CollectCards/LessCard"));
  // With 2 cards sent and a limit of 5, the text ends in `:2/5`.
  t_HasSendCountToday->SetText(Texts::Get("Obj/CollectCards/TeamSend/Times") +
                               Format(":{0}/{1}", cards.HasSendCountToday(), cards.canMaxSendEveryday));
  // Owning the card selects the buttons for sending, and lacking it those for requesting, so one
  // of the two groups is visible at a time.
  ExcessiveRoot->SetActive(isOwned);
  lackRoot->SetActive(!isOwned);
  const bool canSend = cards.CanSend(cardData->cardName), canRequest = cards.CanRequest(cardData->cardName);
  // The two buttons of a pair get opposite states, so exactly one of them is active. The same
  // holds for the request buttons below.
  btn_Send->Object().SetActive(canSend);
  btn_NotSend->Object().SetActive(!canSend);
  Btn_AskFor->Object().SetActive(canRequest);
  Btn_NotAskFor->Object().SetActive(!canRequest);
  t_AskForDesc->Object().SetActive(canRequest);
}

void UIPanel_CardTip::SendCard() {
  // `cardData` is null until a card has been found for the first time.
  if (cardData) CollectCardSystem::Instance().SendCard(cardData->cardName);
}

void UIPanel_CardTip::AskForCard() {
  if (cardData) CollectCardSystem::Instance().AskForCard(cardData->cardName);
}

void UIPanel_CardTip::ExplainGoldenCard(const Ref<Button>& button) {
  // Sending or requesting can be refused for a card that isn't golden too. The tip would be wrong
  // then, so such a tap does nothing.
  if (cardData && cardData->isGold)
    CollectCardSystem::Instance().ShowTipWithPos("Obj/CollectCards/GoldNotSend",
                                                 button->GetNode().Position());
}

}  // namespace tansy
