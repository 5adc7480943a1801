/*
 * Lays out the packs of the cycle gift on a path of cards, counts down the time left, and moves
 * the cards forward after a pack is taken. `CurrentItemList` holds the cards by place:
 * `RefreshCard` resets it when the panel is shown, and `ShowNextCardTween` moves the first card to
 * its end. `Fill` links place and pack, and gives each card the callback that starts the next
 * move.
 */
#include "game/economy/cyclegift/UIPanel_CycleGift.h"

#include <array>

#include "engine/assets/Texts.h"
#include "engine/tween/Tween.h"
#include "game/board/player/PlayerData.h"
#include "game/economy/cyclegift/UI_CycleGift_Card.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/MapEntry.h"
#include "game/shell/panels/UISystem.h"
#include "game/shell/time/MyTimer.h"
#include "sdk/foundation/core/TimerSystem.h"
#include "sdk/online/activities/cyclegift2/Activity_CycleGift2.h"

namespace tansy {

COMPONENT(UIPanel_CycleGift)
DERIVED_MEMBERS_OF(UIPanel_CycleGift, UIPanelBase, tmp_title, t_LeftTime, btn_close, cardItems)

namespace {

constexpr const char* PanelName = Consts::UIPanel_CycleGift;
/// Coordinates of the seven cards. The first card, at the top left, shows the pack that the player can take
/// now. The next packs follow on a winding path: to the right in the top row, to the left in the middle row,
/// and to the right in the bottom row. The seventh card is outside the panel, at `Beyond`.
constexpr float Left = -248, Right = 251, Beyond = 748, Top = 365, Middle = -40, Bottom = -450;
const std::array<Vec3, 7> cardPosition{Vec3(Left, Top, 0),     Vec3(Right, Top, 0),   Vec3(Right, Middle, 0),
                                       Vec3(Left, Middle, 0),  Vec3(Left, Bottom, 0), Vec3(Right, Bottom, 0),
                                       Vec3(Beyond, Bottom, 0)};

Wording TimeLeft() { return MyTimer::TextUntil(Activity_CycleGift2::Instance().ActivityData.EndDate); }

const AddMapEntry CycleGiftEntry({.button = "Btn_CycleGift",
                                  .tap = MapEntry::Opens(PanelName),
                                  .isShown = &UIPanel_CycleGift::IsOnOffer,
                                  .label = &TimeLeft});

}  // namespace

bool UIPanel_CycleGift::IsOnOffer() {
  const Activity_CycleGift2& gifts = Activity_CycleGift2::Instance();
  return gifts.HasCycleGift() && PlayerData::Level() >= gifts.ActivityConfig.OpenLevel;
}

void UIPanel_CycleGift::OnInitUI() {
  UIBase::OnInitUI();
  HideBy(btn_close);
}

Routine UIPanel_CycleGift::OnShowUI() {
  RefreshCard();
  // Remembers the end date of the offer that is being shown. If this offer ends or one with a
  // different end date replaces it, the panel closes. `IsHiding` prevents a second request while
  // the panel is already closing.
  const auto countDown = [this, end = Activity_CycleGift2::Instance().GetCurrentInfo().endDate] {
    const auto& activity = Activity_CycleGift2::Instance();
    if (!IsHiding && (!activity.HasCycleGift() || activity.GetCurrentInfo().endDate != end))
      return UISystem::Instance().HideUI(this);
    t_LeftTime->SetText(TimeLeft());
  };
  Osprey::Timer::TimerSystem::Instance()->OnUpdatePerSecond.Add(this, countDown);
  // Fills in the label right away instead of leaving it until the first tick of the timer.
  countDown();
  co_await UIPanelBase::OnShowUI();
}

void UIPanel_CycleGift::RefreshCard() {
  const auto& gifts = Activity_CycleGift2::Instance().GetCurrentInfo();
  tmp_title->SetText(Texts::Get(gifts.title));
  CurrentItemList = cardItems;
  for (size_t place = 0; place < CurrentItemList.size(); ++place) {
    UI_CycleGift_Card& card = *CurrentItemList[place];
    card.Object().SetActive(!gifts.cycleGiftPacks.empty() && place < cardPosition.size());
    if (!card.Object().ActiveSelf()) continue;
    Fill(card, place);
    card.GetNode().SetLocalPosition(cardPosition[place]);
    // `ShowNextCardTween` shrinks the taken card to 0, so the scale is restored here in case that
    // move was cut short.
    card.GetNode().SetLocalScale(1);
  }
}

void UIPanel_CycleGift::Fill(UI_CycleGift_Card& card, size_t place) {
  const auto& gifts = Activity_CycleGift2::Instance().GetCurrentInfo();
  const size_t count = gifts.cycleGiftPacks.size();
  // There are no packs if the offer ends while the cards are moving.
  if (count == 0) return;
  // Wraps around at the end of the series. With 8 packs and `currentIndex` 6, place 3 shows pack
  // (6 + 3) % 8 = 1. If there are fewer packs than cards, some packs appear more than once.
  const size_t index = (static_cast<size_t>(gifts.currentIndex) + place) % count;
  card.Refresh(gifts.currentIndex, static_cast<int32_t>(index), static_cast<int32_t>(count) - 1,
               gifts.cycleGiftPacks[index], [self = Ref<UIPanel_CycleGift>(this)] {
                 if (self) self->ShowCardTween();
               });
}

void UIPanel_CycleGift::AllowTaps(bool on) {
  for (const Ref<UI_CycleGift_Card>& card : CurrentItemList) card->btn_buy->SetInteractable(on);
}

void UIPanel_CycleGift::ShowCardTween() {
  // Disables the buttons before the routine's first pause, so that no other pack can be tapped
  // during the waits.
  AllowTaps(false);
  Start(ShowNextCardTween());
}

Routine UIPanel_CycleGift::ShowNextCardTween() {
  co_await Seconds(1);
  const std::function<bool()> isOnTop = [] {
    Ref<UIPanel_CycleGift> panel;
    return UISystem::Instance().IsFirstUI(PanelName, panel);
  };
  co_await Until(isOnTop);
  co_await Seconds(0.3f);
  const auto& activity = Activity_CycleGift2::Instance();
  // The offer may have ended during the waits above.
  if (CurrentItemList.empty() || activity.InitState() != ActivityModuleState::Success ||
      activity.GetCurrentInfo().cycleGiftPacks.empty())
    co_return;

  const Ref<UI_CycleGift_Card> taken = CurrentItemList.front();
  CurrentItemList.erase(CurrentItemList.begin());
  Tween::Scale(taken->GetNode(), 0, 0.3f);
  co_await Seconds(0.3f);
  for (size_t place = 0; place < CurrentItemList.size(); ++place) {
    Fill(*CurrentItemList[place], place);
    Tween::LocalPosition(CurrentItemList[place]->GetNode(), cardPosition[place], 0.5f);
  }
  // `Fill` has just enabled these buttons again through the card's `Refresh`, so they must be
  // disabled once more while the cards slide.
  AllowTaps(false);
  co_await Seconds(0.5f);
  taken->GetNode().SetLast();
  // With seven cards, six are in the list at this point, so the taken card gets place 6, outside
  // the panel, where it regains its full size unseen. It must join the list only afterwards,
  // because the size of the list serves as its place.
  Fill(*taken, CurrentItemList.size());
  taken->GetNode().SetLocalPosition(cardPosition[CurrentItemList.size()]);
  taken->GetNode().SetLocalScale(1);
  CurrentItemList.push_back(taken);
  AllowTaps(true);
}

}  // namespace tansy
