/*
 * Takes a star rating and chooses what opens next. `StarBtnClick` stores the rating in `starNum`,
 * which all instances share and `UIPanel_Suggest` also reads; `RateBtnClick` acts on it. The
 * visible stars are tracked separately in `showStar`, so `PlayStarAction` animates only the
 * difference from the previous number.
 */
#include "game/profile/rating/UIPanel_Evaluate.h"

#include <algorithm>
#include <cstdlib>

#include "engine/assets/Texts.h"
#include "engine/tween/Sequence.h"
#include "engine/ui/Text.h"
#include "game/profile/settings/AppPages.h"
#include "game/shell/names/Consts.h"
#include "game/shell/panels/UISystem.h"
#include "sdk/foundation/bridge/KestrelSdk.h"

namespace tansy {

COMPONENT(UIPanel_Evaluate)
DERIVED_MEMBERS_OF(UIPanel_Evaluate, UIPanelBase, t_Title, btn_Close, t_Desc, btn_Rate, t_Rate, btn_Star,
                   star)

namespace {

constexpr const char* RateUsTerm = "Obj/Other/Text4";
constexpr const char* HowDoYouLikeItTerm = "Obj/RateUs/Text1";

constexpr const char* StarTween = "starAction";
constexpr int MostStars = 5;
/// The lowest number of stars that counts as a good rating. Players who give fewer stars are asked what could
/// be better.
constexpr int GoodRating = 4;

}  // namespace

void UIPanel_Evaluate::OnInitUI() {
  UIPanelBase::OnInitUI();
  HideBy(btn_Close);
  btn_Rate->Clicked.Add(this, &UIPanel_Evaluate::RateBtnClick);
  for (size_t i = 0; i < btn_Star.size(); ++i)
    btn_Star[i]->Clicked.Add(this, [this, i] { StarBtnClick(static_cast<int>(i)); });
}

Routine UIPanel_Evaluate::OnShowUI() {
  t_Title->SetText(Texts::Get(RateUsTerm));
  t_Rate->SetText(Texts::Get(RateUsTerm));
  t_Desc->SetText(Texts::Get(HowDoYouLikeItTerm));
  // Hide all stars before the panel opens, so that the animation below starts from 0.
  ResetSatr();
  co_await UIPanelBase::OnShowUI();
  PlayStarAction(MostStars, 0.3f);
}

void UIPanel_Evaluate::StarBtnClick(int index) {
  starNum->stars = index + 1;
  btn_Rate->Object().SetActive(true);
  PlayStarAction(index + 1, 0);
}

void UIPanel_Evaluate::PlayStarAction(int num, float delay) {
  constexpr float Seconds = 0.5f, Apart = 0.2f;
  // Stop the running animation first, or it would keep changing the scales that are set below.
  Tween::StopById(StarTween);
  const int shown = std::exchange(showStar, num);
  // A tap can interrupt the previous animation of the stars. Skip to the end of that animation before the new
  // one starts.
  for (int i = 0; i < static_cast<int>(star.size()); ++i) star[i]->SetLocalScale(i < shown ? 1 : 0);
  if (num == shown) return;
  const bool come = num > shown;
  const Sequence stars;
  for (int k = 0; k < std::abs(num - shown); ++k) {
    // Stars come in ascending order and go in descending order: from 2 to 5, the indexes are 2, 3,
    // 4; from 5 to 2, they are 4, 3, 2.
    const Ref<Node>& one = star[come ? shown + k : shown - 1 - k];
    // With a delay of 0.3, five stars start at 0.3, 0.5, 0.7, 0.9 and 1.1 seconds, and the last
    // one ends at 1.6.
    stars.Insert(delay + Apart * static_cast<float>(k),
                 Tween::Scale(one, come ? 1.0f : 0.0f, Seconds).Ease(come ? Ease::OutBack : Ease::InBack));
  }
  stars.Id(StarTween);
}

void UIPanel_Evaluate::ResetSatr() {
  showStar = 0;
  for (const Ref<Node>& one : star) one->SetLocalScale(0);
}

void UIPanel_Evaluate::RateBtnClick() {
  // A second tap while the panel is closing must not open the next page again.
  if (IsHiding) return;
  // 3 stars open `UIPanel_Suggest`; 4 stars open the app page. If `RatedApp` is empty, a good
  // rating just closes the panel.
  if (starNum->stars < GoodRating)
    UISystem::Instance().ShowUI(Consts::UIPanel_Suggest, UIShowLayer::TopPopup);
  else if (const std::string app = AppPages::RatedApp; !app.empty())
    Osprey::KestrelSdk::Instance().GetApp(app);
  UISystem::Instance().HideUI(this);
}

}  // namespace tansy
