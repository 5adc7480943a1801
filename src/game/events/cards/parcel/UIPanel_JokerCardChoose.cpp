/*
 * Lists the groups that have cards for a joker, and counts down the time that is left.
 * `CreateFrame` collects the groups in `groups_`, and the recycling list then asks this panel for
 * the number, height and content of its rows, by index into that vector. `RefreshUI` sets the
 * labels around the list. The switch for missing cards changes a setting in `CollectCardSystem`,
 * after which both are run again.
 */
#include "game/events/cards/parcel/UIPanel_JokerCardChoose.h"

#include "base/Format.h"
#include "engine/assets/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/events/cards/CollectCardSystem.h"
#include "game/events/cards/UIPanel_JokerCardChooseData.h"
#include "game/events/cards/parcel/UI_ChooseCardGroup.h"
#include "game/shell/panels/UISystem.h"
#include "sdk/foundation/core/EventManager.h"
#include "sdk/foundation/core/TimerSystem.h"

namespace tansy {

namespace {

constexpr const char* OnlyMissingTerm = "Obj/CollectCards/JokerTip1";

}  // namespace

COMPONENT(UIPanel_JokerCardChoose)
DERIVED_MEMBERS_OF(UIPanel_JokerCardChoose, UIPanelBase, btn_Close, btn_ShowTip, commomCard, goldCard,
                   scrollRect, cardGroup, btn_OnlyShowDontHaveCard, OnlyShowDontHaveCardTag, t_CountDownTime,
                   t_ChooseYouWant, t_OnlyShowLack, nothing, img_Nothing, t_Nothing)

void UIPanel_JokerCardChoose::OnInitUI() {
  UIPanelBase::OnInitUI();
  InitUI();
}

void UIPanel_JokerCardChoose::InitUI() {
  HideBy(btn_Close);
  btn_ShowTip->Clicked.Add(this, [] {
    Osprey::EventManager::EventManager::ExecuteEvent(CollectCardSystem::Event_OpenGuidePanel);
  });
  btn_OnlyShowDontHaveCard->Clicked.Add(this, [this] {
    CollectCardSystem& cards = CollectCardSystem::Instance();
    // The setting has to change first, because `CreateFrame` filters by it through
    // `UI_ChooseCardGroup::CardsFor`.
    cards.SetOnlyShowDontHaveCard(!cards.IsOnlyShowDontHaveCard);
    CreateFrame();
    RefreshUI();
  });
}

Routine UIPanel_JokerCardChoose::OnShowUI() {
  if (const auto request = RequestAs<UIPanel_JokerCardChooseData>()) {
    jokerCardName = request->JokerName;
    // Must be known before `CreateFrame`, since the kind of joker decides which cards and groups
    // are listed.
    isGoldJoker = CollectCardSystem::Instance().IsGoldJokeyCard(jokerCardName);
    CreateFrame();
    RefreshUI();
  }
  // Only now, because `RefreshLeftTime` closes the panel if it doesn't know the joker yet.
  Osprey::Timer::TimerSystem::Instance()->OnUpdatePerSecond.Add(this,
                                                                &UIPanel_JokerCardChoose::RefreshLeftTime);
  co_await UIPanelBase::OnShowUI();
}

void UIPanel_JokerCardChoose::CreateFrame() {
  groups_.clear();
  // A group without a fitting card would be a row with a head and nothing to choose. For a common
  // joker, this leaves out a group whose cards are all golden.
  for (const auto& [name, group] : CollectCardSystem::Instance().cardGroupDic)
    if (!UI_ChooseCardGroup::CardsFor(group, isGoldJoker).empty()) groups_.push_back(group);
  // Comes after `groups_` is filled, because the list takes its number of rows from there.
  scrollRect->SetSource(this);
  ShowNothing();
}

void UIPanel_JokerCardChoose::ShowNothing() {
  nothing->SetActive(groups_.empty());
  const CollectCardSystem& cards = CollectCardSystem::Instance();
  // The list can be empty although the album isn't full: if only golden cards are missing and
  // owned ones are hidden, a common joker has nothing to become.
  const bool isFull = cards.IsAlbumFull();
  t_Nothing->SetText(
      Texts::Get(isFull ? "Obj/CollectCards/AlbumCompleted" : "Obj/CollectCards/OnlyGoldenMissing"));
  img_Nothing->SetSprite(Assets::Load<Sprite>(isFull ? cards.seasonBookName() : "Joker_GoldenCard"));
}

float UIPanel_JokerCardChoose::GetCellViewSize(RecyclingView& /*view*/, int dataIndex) {
  const CardGroupData& group = groups_[static_cast<size_t>(dataIndex)];
  // Uses the same filter as the row itself, so that the height fits the cards shown.
  return UI_ChooseCardGroup::HeightFor(UI_ChooseCardGroup::CardsFor(group, isGoldJoker).size());
}

Ref<RecyclingCell> UIPanel_JokerCardChoose::GetCellView(RecyclingView& view, int dataIndex,
                                                        int /*cellIndex*/) {
  const Ref<RecyclingCell> row = view.TakeCell(*cardGroup);
  row->Object().SetName(Format("ChooseCardItem_{0}", dataIndex));
  // The cast holds because the cell is taken for the template `cardGroup`, which is a
  // `UI_ChooseCardGroup`.
  static_cast<UI_ChooseCardGroup&>(*row).RefreshPage(groups_[static_cast<size_t>(dataIndex)], isGoldJoker);
  return row;
}

void UIPanel_JokerCardChoose::RefreshUI() {
  const CollectCardSystem& cards = CollectCardSystem::Instance();
  t_OnlyShowLack->SetText(Texts::Get(OnlyMissingTerm));
  OnlyShowDontHaveCardTag->SetActive(cards.IsOnlyShowDontHaveCard);
  goldCard->SetActive(isGoldJoker);
  commomCard->SetActive(!isGoldJoker);
  t_ChooseYouWant->SetText(
      Texts::Get(isGoldJoker ? "Obj/CollectCards/GoldenJokerCard" : "Obj/CollectCards/CommonJokerCard"));
  RefreshLeftTime();
}

void UIPanel_JokerCardChoose::RefreshLeftTime() {
  const CollectCardSystem& cards = CollectCardSystem::Instance();
  // Contrary to what the name suggests, true means here that the joker can still be used. False
  // closes the panel.
  if (!cards.CheckJokeyCardOutOfTime(jokerCardName)) return UISystem::Instance().HideUI(this);
  t_CountDownTime->SetText(cards.TimeUntil(cards.GetRecentJokeyCardLeftTime()));
}

}  // namespace tansy
