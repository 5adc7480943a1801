/*
 * Runs one row of the bar as a state machine: Hide, SlideIn, Stay, SlideOut and back to Hide. Show
 * and ForceShow ask the container, which sets the delay and calls SetState; SetState records the
 * start and target, and OnFrame then moves the row until the slide ends in Stay or Hide. Moving up
 * or down runs on its own timer, so it can overlap a slide. Folding is separate from these states
 * and goes through SetExpanded, which keeps the arrow, the content's width and the buttons'
 * positions in step. Init must come before the other calls.
 */
#include "game/map/buttons/MapButtonEntryGroup.h"

#include <algorithm>
#include <utility>

#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/input/Pointer.h"
#include "engine/ui/controls/Button.h"
#include "game/map/buttons/MapButtonEntry.h"
#include "game/map/buttons/MapButtonGroupArrow.h"

namespace tansy {

COMPONENT(MapButtonEntryGroup)
MEMBERS_OF(MapButtonEntryGroup, itemWidth, _slideTime, _slideTimeOut, _moveUpTime)

void MapButtonEntryGroup::Init(int32_t place) {
  index = place;
  objectName = Name();
  _container = Object().GetInParents<MapButtonEntryContainer>();
  _arrow = Object().GetInChildren<MapButtonGroupArrow>(Search::All);
  if (const Ref<Button> button = _arrow->Get<Button>())
    button->Clicked.Add(this, &MapButtonEntryGroup::ArrowClick);
  _content = Object().GetInChildren<MapButtonEntryGroupContent>(Search::All);
  // The curves are read through _container, so the container must have been found by now.
  _content->Init(this, itemWidth, containerCurveIn(), containerCurveGroupExpand());
  for (const Ref<Node>& child : _content->GetNode().Child(0)->Children())
    entries.push_back(child->Get<MapButtonEntry>());
  // Needs the arrow, the content and the entries, so it comes last. It also gives the buttons
  // their first order and positions.
  SetExpanded(false);
}

// --- Showing and hiding ------------------------------------------------------------------

void MapButtonEntryGroup::Show(bool fromAutoShow) {
  // If a row is sliding out to be removed from the bar, the bar must not show it again.
  const bool isLeaving = fromAutoShow && _state == State::SlideOut && !notRemoveFromList;
  if ((_state == State::Hide || _state == State::SlideOut) && !isLeaving) {
    // A button needs the row, so a removal that is under way is cancelled. SetState can then turn
    // the slide around without passing through Hide.
    if (!fromAutoShow) notRemoveFromList = true;
    _container->OnItemShow(*this);
  }
  RefreshAfterActiveEntriesChanged();
  if (!fromAutoShow) RefreshEntriesTargetX();
}

void MapButtonEntryGroup::ForceShow() {
  if (_state == State::Hide || _state == State::SlideOut) {
    _container->SetAsFirstItem(*this);
    _container->OnItemForceShow(*this);
  }
  RefreshAfterActiveEntriesChanged();
  RefreshEntriesTargetX();
}

void MapButtonEntryGroup::Hide(bool keepsPlace) {
  // A removal can't be weakened. If the last button has gone, the row slides out with this flag
  // false; when the map then becomes busy, Hide(true) leaves it false and the row still loses its
  // place.
  notRemoveFromList = keepsPlace && (_state != State::SlideOut || notRemoveFromList);
  // SetState would return early for a row that is already hidden, so the container is told
  // directly and can give the place away.
  if (_state == State::Hide)
    _container->OnItemHide(*this);
  else
    SetState(State::SlideOut);
  SetExpanded(false);
  RefreshAfterActiveEntriesChanged();
}

void MapButtonEntryGroup::SetState(State s) {
  const bool comesBack = _state == State::SlideOut && (s == State::SlideIn || s == State::Stay);
  // The removal is completed first, so that the buttons and the container see the row reach Hide
  // before it slides in again. The inner call doesn't recurse further, because Hide isn't a state
  // of coming back.
  if (comesBack && !notRemoveFromList) {
    SetState(State::Hide);
    // `SetState(State::Hide)` has removed the row from the bar. Add the row again, since it slides back in.
    isActive = true;
  }
  if (s == _state) return;
  // The buttons are told before _state changes, so state() still returns the old state during
  // these calls.
  ChangedState(_state, s);
  // Must be set before SetMoveTargetX below, which would make a row in State::Hide jump to the
  // target.
  _state = s;
  TryMoveUpOrDown();
  if (s == State::Hide) _container->OnItemHide(*this);
  if (!IsSliding()) return;
  if (s == State::SlideOut) _container->OnItemSlideOut(*this);
  // `poxXInScreen` is the position of hidden rows, `posXOutScreen` that of visible ones.
  SetMoveTargetX(s == State::SlideOut ? _container->poxXInScreen : _container->posXOutScreen);
  // Starts from the current x, so a row that turns around halfway doesn't jump.
  _posBefroreMove = GetRect()->AnchoredPos().x;
  _slideTimeCur = 0;
  SetEnabled(true);
}

void MapButtonEntryGroup::ChangedState(State fromState, State toState) {
  // Goes through a copy, so the loop stays valid if a button's reaction sorts or changes entries.
  for (const Ref<MapButtonEntry>& entry : std::vector(entries))
    entry->OnGroupStateChanged(fromState, toState);
}

// --- Movement ----------------------------------------------------------------------------

void MapButtonEntryGroup::SetMoveTargetX(float x) {
  _targetAnchroedPos.x = x;
  if (_state == State::Hide) GetRect()->SetAnchoredPos({x, GetRect()->AnchoredPos().y});
}
void MapButtonEntryGroup::SetMoveTargetY(float y) {
  _targetAnchroedPos.y = y;
  if (_state == State::Hide) GetRect()->SetAnchoredPos({GetRect()->AnchoredPos().x, y});
}

void MapButtonEntryGroup::TryMoveUpOrDown() {
  if (!isActive || _state == State::Hide) return;
  const float y = _container->GetY(*this), now = GetRect()->AnchoredPos().y;
  if (y == now) return;
  _targetAnchroedPos.y = y;
  // Starts again from the current y with the full time, so a new target during a move causes no
  // jump.
  _posBefroreMoveY = now;
  _moveUpTimeCur = 0;
  SetEnabled(true);
}

void MapButtonEntryGroup::OnFrame() {
  // The delay holds back everything below, including moves up or down. The early return leaves the
  // component enabled, so the countdown goes on.
  if (delayTimeSlideInOut > 0) {
    delayTimeSlideInOut -= Clock::Dt();
    return;
  }
  if (IsForDevelopers()) ReadDeveloperKeys();
  MoveUpOrDown();
  UpdateSlide();
  // An unfolded row stays enabled although it stands still, because OnLateFrame waits for the tap
  // that folds it.
  SetEnabled(IsSliding() || _moveUpTimeCur < _moveUpTime || _expanded || arrowClicked || IsForDevelopers());
}

void MapButtonEntryGroup::MoveUpOrDown() {
  if (_moveUpTimeCur >= _moveUpTime) return;
  _moveUpTimeCur = std::min(_moveUpTimeCur + Clock::Dt(), _moveUpTime);
  const float share = _container->upCurveAction.Evaluate(_moveUpTimeCur / _moveUpTime);
  const float y = _posBefroreMoveY + (_targetAnchroedPos.y - _posBefroreMoveY) * share;
  GetRect()->SetAnchoredPos({GetRect()->AnchoredPos().x, y});
}

void MapButtonEntryGroup::UpdateSlide() {
  if (!IsSliding()) return;
  const float seconds = _state == State::SlideIn ? _slideTime : _slideTimeOut;
  _slideTimeCur = std::min(_slideTimeCur + Clock::Dt(), seconds);
  // The curve gives the distance that is left, hence the subtraction. From 0 to -350 with 0.4
  // left, the share is 0.6 and x is -210.
  const float share = 1 - containerCurveIn().Evaluate(_slideTimeCur / seconds);
  const float x = _posBefroreMove + (_targetAnchroedPos.x - _posBefroreMove) * share;
  GetRect()->SetAnchoredPos({x, GetRect()->AnchoredPos().y});
  if (_slideTimeCur >= seconds) SetState(_state == State::SlideIn ? State::Stay : State::Hide);
}

bool MapButtonEntryGroup::IsForDevelopers() const {
  return _container && _container->debug && objectName.find("Debug") != std::string::npos;
}

void MapButtonEntryGroup::ReadDeveloperKeys() {
  // Compares parts of the name, so "Debug1" also matches a row called "Debug10". S and H act on
  // each developer row, A and B only on the matching ones.
  const auto isCalled = [this](const char* name) { return objectName.find(name) != std::string::npos; };
  if (Input::KeyWentDown("S"))
    Show(false);
  else if (Input::KeyWentDown("H") || (Input::KeyWentDown("A") && isCalled("Debug1")) ||
           (Input::KeyWentDown("B") && isCalled("Debug2")))
    Hide(false);
}

// --- Folding -----------------------------------------------------------------------------

void MapButtonEntryGroup::SetExpanded(bool on) {
  // Set before RefreshEntriesTargetX, which chooses the distance between the buttons by it.
  _expanded = on;
  _arrow->SetToLeft(on);
  if (on)
    _content->Expand(GetActiveEntriesCount());
  else
    _content->Collapse();
  RefreshEntriesTargetX();
  if (on) SetEnabled(true);
}

void MapButtonEntryGroup::Collapse() {
  if (_expanded) SetExpanded(false);
}

void MapButtonEntryGroup::UnFold() {
  if (isActive && !_expanded && (_state == State::SlideIn || _state == State::Stay)) SetExpanded(true);
}

void MapButtonEntryGroup::ArrowClick() {
  arrowClicked = true;
  SetEnabled(true);
  SetExpanded(!_expanded);
}

void MapButtonEntryGroup::OnLateFrame() {
  // Releasing the pointer on the arrow is a tap too. Without arrowClicked, the row would fold in
  // the same frame in which ArrowClick unfolded it.
  if (!arrowClicked && Pointer::WentUp()) Collapse();
  arrowClicked = false;
}

void MapButtonEntryGroup::AnyEntryTouched() { _container->AnyEntryTouched(); }

// --- Buttons -----------------------------------------------------------------------------

int32_t MapButtonEntryGroup::GetActiveEntriesCount() const {
  return static_cast<int32_t>(std::count_if(entries.begin(), entries.end(), [](const auto& entry) {
    return entry->state() == MapButtonEntry::State::Showing;
  }));
}

void MapButtonEntryGroup::RefreshAfterActiveEntriesChanged() {
  const int32_t count = GetActiveEntriesCount();
  _content->RefreshAfterActiveEntriesChanged(count);
  _arrow->UpdataVisible(count);
}

void MapButtonEntryGroup::RefreshEntriesTargetX() {
  // The stable sort keeps buttons that compare as equal in their order, so they don't swap places
  // on a refresh.
  std::stable_sort(entries.begin(), entries.end(),
                   [](const auto& a, const auto& b) { return a->CompareTo(b) < 0; });
  // Additional distance between the buttons of a folded row. It moves all buttons except the first out of the
  // visible content area.
  constexpr float FoldedGap = 170;
  // With a width of 130, the buttons of an unfolded row stand at 0, 130 and 260, those of a folded
  // row at 0, 300 and 600.
  const float step = _expanded ? itemWidth : itemWidth + FoldedGap;
  for (size_t i = 0; i < entries.size(); ++i) entries[i]->SetTargetPosX(step * static_cast<float>(i));
}

void MapButtonEntryGroup::OnItemHide(MapButtonEntry& /*entry*/) {
  // The button must have left State::Showing before this call, or it is still counted. Hide folds
  // the row and refreshes it itself, so nothing else is needed here.
  if (GetActiveEntriesCount() == 0) return Hide(false);
  RefreshAfterActiveEntriesChanged();
  RefreshEntriesTargetX();
}

void MapButtonEntryGroup::OnContentStateChanged(MapButtonEntryGroupContent::State from,
                                                MapButtonEntryGroupContent::State to) {
  for (const Ref<MapButtonEntry>& entry : std::vector(entries)) entry->OnContentStateChanged(from, to);
}

}  // namespace tansy
