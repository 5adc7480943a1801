/*
 * Stacks the rows, staggers the times at which they start to slide, and scales the bar down when
 * too many rows are active. A status event leads to UpdateView, which shows or hides the active
 * rows. The rows call back through OnItemShow, OnItemSlideOut and OnItemHide, where the container
 * updates isActive, hands out start times and lets the rows move up or down. OnCreate has to run
 * first, because it initializes the rows and fills items.
 */
#include "game/map/buttons/MapButtonEntryContainer.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "engine/core/Screen.h"
#include "game/map/buttons/MapButtonEntryGroup.h"
#include "sdk/foundation/core/EventManager.h"

namespace tansy {

using Osprey::EventManager::EventManager;

COMPONENT(MapButtonEntryContainer)
MEMBERS_OF(MapButtonEntryContainer, debug, posXOutScreen, poxXInScreen, itemHeight, inCurveAction,
           outCurveAction, upCurveAction, groupExpandCurve, gapTime, _maxScale, _minScale, _scaleChangeSpeed)

void MapButtonEntryContainer::OnCreate() {
  _isShowing = IsMapFree();
  EventManager::RegisterEvent(BraeEnvController::StatusUpdateEvent, this,
                              &MapButtonEntryContainer::OnBraeEnvStatusChanged);
  _state = State::BigStay;
  _curScale = _maxScale;
  GetNode().SetLocalScale(_curScale);
  FitTo(static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height()));
  for (const Ref<Node>& child : GetNode().Children()) {
    const Ref<MapButtonEntryGroup> group = child->Get<MapButtonEntryGroup>();
    if (!group) continue;
    group->Init(static_cast<int32_t>(child->Index()));
    items.push_back(group);
    // The row is still in State::Hide, so this puts it at the hidden x at once instead of starting
    // a slide.
    group->SetMoveTargetX(poxXInScreen);
  }
}

void MapButtonEntryContainer::FitTo(float screenWidth, float screenHeight) {
  // At 1024 x 768 the limit is 1152, so the bar keeps its full size with any number of rows. At
  // 1920 x 1080 the limit is 1620, so the bar may shrink.
  _alwaysBigStay = screenWidth <= screenHeight * 1.5f;
}

// --- The map's status --------------------------------------------------------------------

bool MapButtonEntryContainer::IsMapFree() {
  const Ref<BraeEnvController> map = *BraeEnvController::current;
  return map && map->Status() == BraeEnvStatus::Normal;
}

void MapButtonEntryContainer::UpdateView() {
  if (_isShowing == IsMapFree()) return;
  _isShowing = !_isShowing;
  if (_isShowing)
    ShowAll();
  else
    HideAll();
}

void MapButtonEntryContainer::ShowAll() {
  for (const Ref<MapButtonEntryGroup>& group : ActiveItems()) group->Show(true);
}
void MapButtonEntryContainer::HideAll() {
  for (const Ref<MapButtonEntryGroup>& group : ActiveItems()) group->Hide(true);
}

// --- The bar's scale ---------------------------------------------------------------------

void MapButtonEntryContainer::OnFrame() {
  if (!_alwaysBigStay) {
    const bool isCrowded = GetActiveCount() > BIG_STAY_MAX_ITEM_COUNT;
    const bool isShrunk = _state == State::Shrinking || _state == State::SmallStay;
    // Changes only the direction; the scale itself moves from the next frame on. A fifth active
    // row turns BigStay into Shrinking. If a row leaves halfway, Shrinking becomes Expanding and
    // goes on from the current scale.
    if (_state != State::None && isCrowded != isShrunk) {
      _state = isCrowded ? State::Shrinking : State::Expanding;
      return;
    }
    if (_state == State::Shrinking || _state == State::Expanding) {
      const float step = Clock::Dt() * _scaleChangeSpeed;
      _curScale = std::clamp(_curScale + (isShrunk ? -step : step), _minScale, _maxScale);
      GetNode().SetLocalScale(_curScale);
      // The clamp yields the limit itself at the end, so the exact comparison holds. From 1 to 0.8
      // at speed 1 this takes 0.2 seconds.
      if (_curScale == (isShrunk ? _minScale : _maxScale))
        _state = isShrunk ? State::SmallStay : State::BigStay;
      return;
    }
  }
  SetEnabled(_entryTouchedThisFrame);
}

void MapButtonEntryContainer::BeginExpand() {
  if (_state != State::BigStay) _state = State::Expanding;
  SetEnabled(true);
}
void MapButtonEntryContainer::BeginShrink() {
  if (_state != State::SmallStay) _state = State::Shrinking;
  SetEnabled(true);
}

void MapButtonEntryContainer::AnyEntryTouched() {
  _entryTouchedThisFrame = true;
  SetEnabled(true);
}

// --- The rows ----------------------------------------------------------------------------

std::vector<Ref<MapButtonEntryGroup>> MapButtonEntryContainer::ActiveItems() const {
  std::vector<Ref<MapButtonEntryGroup>> active;
  for (const Ref<MapButtonEntryGroup>& group : items)
    if (group && group->isActive) active.push_back(group);
  return active;
}

int32_t MapButtonEntryContainer::GetActiveCount() const { return static_cast<int32_t>(ActiveItems().size()); }

void MapButtonEntryContainer::Collapse() {
  for (const Ref<MapButtonEntryGroup>& group : ActiveItems()) group->Collapse();
}
void MapButtonEntryContainer::UnFold() {
  for (const Ref<MapButtonEntryGroup>& group : ActiveItems()) group->UnFold();
}

float MapButtonEntryContainer::GetY(const MapButtonEntryGroup& group) const {
  int32_t count = 0;
  // Counts the active rows down to this one: the third gets 100 * (1 - 3) = -200. An inactive row
  // doesn't count itself, so isActive must be set before its place is asked for.
  for (const Ref<MapButtonEntryGroup>& other : ActiveItems()) count += other->index <= group.index;
  return itemHeight * static_cast<float>(1 - count);
}

void MapButtonEntryContainer::MoveAllUpOrDown() const {
  for (const Ref<MapButtonEntryGroup>& group : ActiveItems()) group->TryMoveUpOrDown();
}

float MapButtonEntryContainer::WaitForTurn(double& nextTime) const {
  // If three rows ask at time 10 with a gap of 0.07, they wait 0, 0.07 and 0.14 seconds. Once
  // nextTime has passed, a row starts without waiting.
  const double now = Clock::RealTime(), begin = std::max(now, nextTime);
  nextTime = begin + gapTime;
  return static_cast<float>(begin - now);
}

void MapButtonEntryContainer::OnItemShow(MapButtonEntryGroup& group) {
  // Marks the row even while the map is busy, so that ShowAll finds it when the map becomes free.
  group.isActive = true;
  if (_isShowing) OnItemForceShow(group);
}

void MapButtonEntryContainer::OnItemForceShow(MapButtonEntryGroup& group) {
  group.isActive = true;
  // Has to follow isActive, which GetY counts, and precede SetState: a row that is still hidden
  // jumps to its y and then slides in only sideways.
  group.SetMoveTargetY(GetY(group));
  group.delayTimeSlideInOut = WaitForTurn(nextShowTime);
  group.SetState(MapButtonEntryGroup::State::SlideIn);
  MoveAllUpOrDown();
  SetEnabled(true);
}

void MapButtonEntryContainer::OnItemSlideOut(MapButtonEntryGroup& group) {
  group.delayTimeSlideInOut = WaitForTurn(nextHideTime);
}

void MapButtonEntryContainer::OnItemHide(MapButtonEntryGroup& group) {
  // A row that keeps its place still counts in GetY, so the rows below it stay where they are.
  // Otherwise they move up into the gap.
  if (!group.notRemoveFromList) group.isActive = false;
  MoveAllUpOrDown();
  SetEnabled(true);
}

void MapButtonEntryContainer::SetAsFirstItem(MapButtonEntryGroup& group) {
  if (_isShowing) return;
  const auto place = std::find(items.begin(), items.end(), Ref<MapButtonEntryGroup>(&group));
  if (place != items.end()) std::rotate(items.begin(), place, place + 1);
  for (const Ref<MapButtonEntryGroup>& other : items) other->SetMoveTargetY(GetY(*other));
}

}  // namespace tansy
