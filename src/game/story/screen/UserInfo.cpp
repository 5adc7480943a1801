/*
 * Decides which counters the top bar shows, by combining requests from outside with amounts that
 * are still on their way. Each change of either ends in `UpdateActive`, which works out the
 * visible counters, passes the old and new state to their cells and then refreshes the numbers.
 * The last open request replaces the base request instead of adding to it, while delayed amounts
 * are added to whichever applies.
 */
#include "game/story/screen/UserInfo.h"

#include <utility>

#include "game/shell/manager/GameManager.h"
#include "game/story/screen/CounterCell.h"
#include "game/story/screen/EnergyPropertyBaseView.h"
#include "game/story/screen/GoldPropertyView.h"
#include "game/story/screen/StarPropertyView.h"
#include "game/widgets/legacy/UIManager.h"

namespace tansy {

COMPONENT(UserInfo)
MEMBERS_OF(UserInfo, goldView, goldPropertyView, goldPlusView, starView, starPropertyView, starIcon, goldIcon,
           _defaultEnergyPropertyView, _currEnergyPropertyView)

Ref<UserInfo> UserInfo::Current() { return UIManager::Find<UserInfo>(); }

void UserInfo::OnCreate() {
  // If the bar isn't accepted into the cache, it stays without listeners and doesn't update.
  if (!UIManager::Instance()->AddCacheSceneObject(Ref<UserInfo>(*this))) return;
  starPropertyView->onDelayInfoChanged.Add(this, &UserInfo::PropertyInfoChanged);
  _defaultEnergyPropertyView->onDelayInfoChanged.Add(this, &UserInfo::PropertyInfoChanged);
  goldPropertyView->onDelayInfoChanged.Add(this, &UserInfo::PropertyInfoChanged);
  goldView->actionFinishCallback = {this, &UserInfo::GoldButtonActionFinishCallback};
  UpdateActive();
}

// Besides a visible counter this needs a loaded user, because the counters take their amounts from
// the user's data.
bool UserInfo::IsActive() const {
  if (!_currShowHeart && !_currShowGold && !_currShowStar) return false;
  const Ref<GameManager> game = GameManager::Instance();
  return game && game->User;
}

Ref<EnergyPropertyBaseView> UserInfo::energyPropertyView() const {
  return _currEnergyPropertyView ? _currEnergyPropertyView : _defaultEnergyPropertyView;
}

// --- Requests -------------------------------------------------------------------------

void UserInfo::SetBase(const Params& params) {
  if (params == _baseParams) return;
  _baseParams = params;
  UpdateActive();
}

void UserInfo::Show(const Params& params) {
  // Showing a request again moves it to the end, so the list holds no duplicates and one `Hide`
  // withdraws it completely.
  std::erase(_paramses, params);
  _paramses.push_back(params);
  UpdateActive();
}

void UserInfo::Hide(const Params& params) {
  if (std::erase(_paramses, params)) UpdateActive();
}

void UserInfo::Reset() {
  // `_propertyParams` is left alone, so counters that await a delayed amount stay visible after a
  // reset.
  _baseParams = nullptr;
  _paramses.clear();
  UpdateActive();
}

void UserInfo::PropertyInfoChanged() {
  // `HasDelayInfo` ignores amounts whose arrival time is unknown, so those don't force a counter
  // to appear.
  _propertyParams.showHeart = energyPropertyView()->HasDelayInfo();
  _propertyParams.showGold = goldPropertyView->HasDelayInfo();
  _propertyParams.showStar = starPropertyView->HasDelayInfo();
  UpdateActive();
}

// --- The counters -----------------------------------------------------------------------

void UserInfo::UpdateActive() {
  // With requests A and then B, B rules; after `Hide(B)` it is A, and after `Hide(A)` the base. A
  // null request counts as one that shows nothing.
  const Params& ruling = _paramses.empty() ? _baseParams : _paramses.back();
  const UserInfoParams wish = ruling ? *ruling : UserInfoParams();
  // `exchange` stores the new state and returns the old one, which the cells below need to tell a
  // change from a repeat.
  const bool heartBefore = std::exchange(_currShowHeart, _propertyParams.showHeart || wish.showHeart);
  const bool goldBefore = std::exchange(_currShowGold, _propertyParams.showGold || wish.showGold);
  const bool starBefore = std::exchange(_currShowStar, _propertyParams.showStar || wish.showStar);

  // Plus buttons follow the request alone, so a counter that is visible only because of a delayed
  // amount gets none.
  energyPropertyView()->OnPramasChanged(wish.showHeartPlus, _currShowHeart, heartBefore);
  CounterCell{goldView, goldPlusView}.UpdateVisibility(wish.showGoldPlus, _currShowGold, goldBefore);
  CounterCell{starView}.UpdateVisibility(false, _currShowStar, starBefore);
  UpdateView();
}

void UserInfo::UpdateView() {
  if (!IsActive()) return;
  energyPropertyView()->UpdateView();
  goldPropertyView->UpdateView();
  starPropertyView->UpdateView();
}

void UserInfo::GoldButtonActionFinishCallback(bool interrupt) {
  CounterCell{goldView, goldPlusView}.ActionFinished(interrupt);
}

}  // namespace tansy
