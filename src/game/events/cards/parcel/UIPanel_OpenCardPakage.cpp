/*
 * Leads the player through opening a pack, as a chain of states from `Closed` over `Opening` and
 * `Open` to `Leaving`. `RefreshPanel` sets everything back to `Closed`, and taps move on through
 * `TryGoOn`, so a step can't be started twice. `OpenPack` and `FlyIntoAlbum` play the timed parts.
 * Between them, `OnOpenComplete` has the system open the pack and reveals the cards, so the flight
 * just shows a result that is already settled.
 */
#include "game/events/cards/parcel/UIPanel_OpenCardPakage.h"

#include <algorithm>
#include <utility>

#include "engine/assets/Texts.h"
#include "engine/tween/Tween.h"
#include "game/events/cards/CollectCardSystem.h"
#include "game/events/cards/UIPanel_OpenCardPakageData.h"
#include "game/shell/audio/AudioManager.h"
#include "game/shell/panels/UISystem.h"

namespace tansy {

COMPONENT(UIPanel_OpenCardPakage)
DERIVED_MEMBERS_OF(UIPanel_OpenCardPakage, UIPanelBase, t_CardPack, skeletonGraphic, btn_TapToOpen,
                   t_TapToOpen, btn_TapToClaim, t_TapToClaim, itemRootCanvas, items, trans_CardStore,
                   trans_CardStoreTarget, center, offsetX, offectY)

namespace {

/// The positions of the cards, for packs of 1 to 4 cards. Relative to `center`, in units of `offsetX` and
/// `offectY`.
const std::vector<Vec2> Places[] = {
    {{0, 0}}, {{-1, 0}, {1, 0}}, {{-1, 1}, {1, 1}, {0, -1}}, {{-1, 1}, {1, 1}, {-1, -1}, {1, -1}}};
// A new layout in `Places` raises this limit by itself. The layout for n cards must stand at index
// n - 1, where `Reveal` looks it up.
constexpr size_t MostCards = std::size(Places);
/// Seconds in which the cards come out of the pack.
constexpr float RevealSeconds = 0.2f;

}  // namespace

void UIPanel_OpenCardPakage::OnInitUI() {
  UIPanelBase::OnInitUI();
  InitPanel();
}

void UIPanel_OpenCardPakage::InitPanel() {
  btn_TapToOpen->Clicked.Add(this, [this] {
    if (IsTooLate()) return UISystem::Instance().HideUI(this);
    if (TryGoOn(State::Closed, State::Opening)) Start(OpenPack());
  });
  btn_TapToClaim->Clicked.Add(this, [this] {
    if (TryGoOn(State::Open, State::Leaving)) Start(FlyIntoAlbum());
  });
  if (!BgCloseBtn) return;
  // Drops the handlers that the button already has. Otherwise they would run beside `TapBeside`
  // and bypass the check of the state.
  BgCloseBtn->Clicked.Clear();
  BgCloseBtn->Clicked.Add(this, &UIPanel_OpenCardPakage::TapBeside);
}

bool UIPanel_OpenCardPakage::IsTooLate() const {
  // False for an unknown pack, whatever the state of the season.
  return packageDef && CollectCardSystem::Instance().collectActivityState != ActivityModuleState::Success;
}

bool UIPanel_OpenCardPakage::TryGoOn(State from, State to) {
  if (IsHiding || state_ != from) return false;
  AudioManager::PlayEffect(&AudioClipSO::Button);
  state_ = to;
  return true;
}

void UIPanel_OpenCardPakage::TapBeside() {
  // Before the opening, a tap beside the pack closes the panel. Once the cards are out, it does
  // the same as `btn_TapToClaim`. During the two animations it does nothing.
  if (state_ == State::Closed) UISystem::Instance().HideUI(this);
  if (TryGoOn(State::Open, State::Leaving)) Start(FlyIntoAlbum());
}

Routine UIPanel_OpenCardPakage::OnShowUI() {
  if (const auto request = RequestAs<UIPanel_OpenCardPakageData>())
    RefreshPanel(request->cardPackName, request->openPackAction);
  co_await UIPanelBase::OnShowUI();
}

void UIPanel_OpenCardPakage::RefreshPanel(const std::string& packageName, std::function<void()> opened) {
  t_CardPack->SetText(Texts::Get("Obj/CollectCards/CardPack"));
  t_TapToOpen->SetText(Texts::Get("Obj/CollectCards/NewCard/Open"));
  t_TapToClaim->SetText(Texts::Get("Obj/CollectCards/NewCard/Collect"));
  cardPackageName = packageName;
  openPackAction = std::move(opened);
  state_ = State::Closed;
  btn_TapToOpen->Object().SetActive(true);
  btn_TapToClaim->Object().SetActive(false);
  itemRootCanvas->SetAlpha(0);
  trans_CardStore->SetLocalScale(0);
  // Cells of an earlier pack must not stay active, because `FlyIntoAlbum` sends off all cells that
  // are.
  for (const Ref<Item_OpenPackageCard>& card : items) card->Object().SetActive(false);
  const CardRef* const package = CollectCardSystem::Instance().cardPackageDic.Find(packageName);
  packageDef = package ? *package : nullptr;
  if (!packageDef) return;
  skeletonGraphic->SetSkin(std::to_string(packageDef->rarity));
  skeletonGraphic->Play(0, "idel_1", true);
}

Routine UIPanel_OpenCardPakage::OpenPack() {
  btn_TapToOpen->Object().SetActive(false);
  skeletonGraphic->Play(0, "open", false);
  co_await Seconds(0.5f);
  AudioManager::PlayEffect(&AudioClipSO::Break_Box);
  co_await Seconds(0.7f);
  // If the player has closed the panel during the opening animation, the pack stays unopened.
  if (!IsHiding) OnOpenComplete();
}

void UIPanel_OpenCardPakage::OnOpenComplete() {
  // Asked again, because the season can end during the 1.2 seconds of the opening animation.
  if (IsTooLate()) return UISystem::Instance().HideUI(this);
  state_ = State::Open;
  t_CardPack->GetNode().Parent()->Object().SetActive(false);
  btn_TapToClaim->Object().SetActive(true);
  // This button is at the place of `btn_TapToOpen`. A late tap there would send the photos away unseen.
  UISystem::Instance().IgnoreTapsBriefly();
  skeletonGraphic->Play(0, "idel_2", true);
  // The pack shrinks and moves to the place where the album will appear.
  const Ref<Node> pack = skeletonGraphic->GetNode();
  Tween::Scale(pack, 0.6f, RevealSeconds);
  Tween::LocalY(pack, trans_CardStoreTarget->LocalPosition().y, RevealSeconds);
  if (!packageDef) return;
  // From here on the pack is opened, even if the panel is closed before the cards have landed.
  // `openPackAction` runs after that, so it isn't called for a pack that stayed closed.
  const std::vector<std::string> cards = CollectCardSystem::Instance().OpenCardPackage(cardPackageName);
  if (openPackAction) openPackAction();
  Reveal(cards);
}

void UIPanel_OpenCardPakage::Reveal(const std::vector<std::string>& cards) {
  itemRootCanvas->SetAlpha(1);
  // The smallest of the three numbers keeps all indexes in range: 5 cards with 4 cells show 4.
  // With no cards the loop doesn't run, so `count - 1` is never worked out for 0.
  const size_t count = std::min({cards.size(), items.size(), MostCards});
  for (size_t i = 0; i < count; ++i) {
    items[i]->RefreshCard(cards[i]);
    const Ref<Node> card = items[i]->GetNode();
    card->Object().SetActive(true);
    card->SetLocalScale(0.2f);
    card->SetLocalPosition(Vec3(0));
    // With the default distances, the first of three cards lands at (0 - 210, 300 + 290) = (-210,
    // 590) and the third at (0, 300 - 290) = (0, 10).
    const Vec2 place = center + Places[count - 1][i] * Vec2(offsetX, offectY);
    Tween::LocalPosition(card, {place, 0}, RevealSeconds);
    Tween::Scale(card, 1, RevealSeconds);
  }
  AudioManager::PlayEffect(&AudioClipSO::Produce);
}

Routine UIPanel_OpenCardPakage::FlyIntoAlbum() {
  constexpr float FlightSeconds = 0.4f;
  btn_TapToClaim->Object().SetActive(false);
  Tween::Scale(skeletonGraphic->GetNode(), 0, 0.2f);
  trans_CardStore->SetLocalPosition(trans_CardStoreTarget->LocalPosition());
  Tween::Scale(trans_CardStore, 1, 0.25f).Ease(Ease::OutBack);
  co_await Seconds(0.2f);
  for (const Ref<Item_OpenPackageCard>& item : items) {
    // Skips the cells that `Reveal` left unused, so that a small pack causes no empty waits.
    if (!item->Object().ActiveSelf()) continue;
    const Ref<Node> card = item->GetNode();
    const Vec3 album = trans_CardStoreTarget->Position();
    Tween::Arc(card, {album.x, card->Position().y, album.z}, album, FlightSeconds).Ease(Ease::InQuad);
    Tween::Scale(card, 0.15f, FlightSeconds).Ease(Ease::InQuad).OnComplete(this, [this, item] {
      item->Object().SetActive(false);
      Tween::Punch(trans_CardStore, Vec3(0.16f), 0.2f, "card");
      AudioManager::PlayEffect(&AudioClipSO::Get_Good);
    });
    co_await Seconds(0.1f);
  }
  // Waits until the last card has landed and the album has stopped shaking. Four cards start at 0,
  // 0.1, 0.2 and 0.3 seconds, and the last lands at 0.7 and shakes the album until 0.9. The loop
  // ends at 0.4, and this wait of 0.55 lasts until 0.95.
  co_await Seconds(FlightSeconds + 0.15f);
  Tween::Scale(trans_CardStore, 0, 0.2f).Ease(Ease::InBack);
  co_await Seconds(0.2f);
  OfferRewards();
  UISystem::Instance().HideUI(this);
}

void UIPanel_OpenCardPakage::OfferRewards() {
  // Does nothing if no check is set.
  if (const auto check = CollectCardSystem::Instance().CheckCompleteGroupByOpenPackage) check();
}

Routine UIPanel_OpenCardPakage::OnHideUI() {
  co_await UIPanelBase::OnHideUI();
  // Also offer the rewards if the panel was closed before the cards have reached the album.
  OfferRewards();
}

}  // namespace tansy
