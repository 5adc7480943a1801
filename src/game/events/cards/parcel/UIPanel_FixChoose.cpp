/*
 * Asks for a last confirmation before a joker is exchanged for a card, then plays the card's
 * flight into the album. `RefreshPanel` stores the kind of joker, the card and whether the group
 * lacks only one card, and `Confirm` works from these fields. The exchange is made before the
 * flight starts, so the animation has no part in what the player gets.
 */
#include "game/events/cards/parcel/UIPanel_FixChoose.h"

#include "engine/assets/Texts.h"
#include "engine/tween/Sequence.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "game/events/cards/CollectCardSystem.h"
#include "game/events/cards/UIPanel_FixChooseData.h"
#include "game/shell/audio/AudioManager.h"
#include "game/shell/panels/UISystem.h"
#include "game/widgets/cells/MakeCell.h"

namespace tansy {

namespace {

constexpr const char* ThisOneTerm = "Obj/CollectCards/JokerTip7";

}  // namespace

COMPONENT(UIPanel_FixChoose)
DERIVED_MEMBERS_OF(UIPanel_FixChoose, UIPanelBase, t_CardYouWant, btn_Confirm, t_Confim, btn_Cancel, t_Cancel,
                   trans_ItemParent, trans_CardStore)

void UIPanel_FixChoose::OnInitUI() {
  UIPanelBase::OnInitUI();
  InitPanel();
}

void UIPanel_FixChoose::InitPanel() {
  TakeBy(btn_Confirm, [this] { Confirm(); });
  HideBy(btn_Cancel);
  item_ChooseCard = MakeCell<Item_ChooseCard>(trans_ItemParent);
}

Routine UIPanel_FixChoose::OnShowUI() {
  if (const auto request = RequestAs<UIPanel_FixChooseData>()) {
    RefreshPanel(request->isGoldJokey, request->cardName, request->onlyLackOne);
    Open();
  }
  co_await UIPanelBase::OnShowUI();
}

void UIPanel_FixChoose::RefreshPanel(bool goldJokey, const std::string& name, bool isLastOne) {
  t_CardYouWant->SetText(Texts::Get(ThisOneTerm));
  t_Confim->SetText(Texts::Get("Obj/CollectCards/Confirm"));
  t_Cancel->SetText(Texts::Get("Obj/CollectCards/Cancel"));
  isGoldJokey = goldJokey;
  cardName = name;
  lackOnlyOne = isLastOne;
  if (item_ChooseCard) item_ChooseCard->RefreshCard(isGoldJokey, cardName, lackOnlyOne);
}

void UIPanel_FixChoose::OnSecond() {
  if (!CollectCardSystem::Instance().HasJokeyCard(isGoldJokey)) UISystem::Instance().HideUI(this);
}

void UIPanel_FixChoose::Confirm() {
  CollectCardSystem& cards = CollectCardSystem::Instance();
  // Checks again, because the joker can be gone since `OnSecond` last looked. Nothing is exchanged
  // then.
  if (!cards.HasJokeyCard(isGoldJokey)) return Open();
  // Must be worked out before the exchange, which can change what `Owns` returns. If 8 of 9 cards
  // are owned and the ninth is chosen, this is true. A second copy of an owned card gives false,
  // although `lackOnlyOne` may be set.
  const bool fillsPage = lackOnlyOne && !cards.Owns(cardName);
  cards.ExchangeJokeyToCard(isGoldJokey, cardName);
  if (cards.RefreshCardGroupView) cards.RefreshCardGroupView();
  // The reward for a full page is offered at once, and the flight would cover it.
  if (!fillsPage) FlyIntoAlbum();
  // Has to come after `FlyIntoAlbum`, which takes the card and the album out of this panel. The
  // list includes this panel itself.
  for (const char* const panel :
       {CollectCardSystem::UIPanel_GetjokerCard, CollectCardSystem::UIPanel_ChooseNow,
        CollectCardSystem::UIPanel_JokerCardChoose, CollectCardSystem::UIPanel_FixChoose})
    UISystem::Instance().HideUI(panel);
}

void UIPanel_FixChoose::FlyIntoAlbum() {
  if (!item_ChooseCard) return;
  constexpr float FlightSeconds = 0.4f;
  const Ref<Node> card = item_ChooseCard->GetNode(), album = trans_CardStore;
  // Show the card as owned while it flies.
  item_ChooseCard->RefreshCard(isGoldJokey, cardName, false);
  for (const Ref<Node>& part : {album, card}) {
    // Move the card and the album out of the panel, because the panel is hidden before the card has arrived.
    part->SetParent(UISystem::Instance().topRootTran);
    // Lets taps through to the panels below while the card and the album are on top of them.
    part->Object().GetOrAdd<CanvasGroup>()->SetBlocksHits(false);
  }
  const Vec3 target = album->Position();
  // The album pops up in 0.25 seconds, and the card then flies and shrinks for 0.4. The middle
  // point of the arc has the album's x and the card's own height, so the card sets out sideways
  // and bends towards the album. The callbacks hold the nodes and not the panel, which is already
  // hidden when they run.
  Sequence()
      .Append(Tween::Scale(album, 1, 0.25f).Ease(Ease::OutBack))
      .Append(Tween::Arc(card, {target.x, card->Position().y, target.z}, target, FlightSeconds)
                  .Ease(Ease::InQuad))
      .Join(Tween::Scale(card, 0.15f, FlightSeconds).Ease(Ease::InQuad))
      .Call(album.Get(),
            [card] {
              card->Object().Destroy();
              AudioManager::PlayEffect(&AudioClipSO::Get_Good);
            })
      .Append(Tween::Punch(album, Vec3(0.16f), 0.2f))
      .Append(Tween::Scale(album, 0, 0.2f).Ease(Ease::InBack))
      .OnComplete(album.Get(), [album] { album->Object().Destroy(); });
}

}  // namespace tansy
