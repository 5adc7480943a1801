/*
 * Animates the width of a row's content area between one button and all of its buttons. Expand,
 * Collapse and RefreshAfterActiveEntriesChanged set a target through ChangeTo, and OnFrame moves
 * the width there and ends in Expanded or Collapsed. Each change of state goes through the row to
 * its buttons, so Init must set the row first.
 */
#include "game/map/buttons/MapButtonEntryGroupContent.h"

#include <cmath>
#include <utility>

#include "engine/core/Clock.h"
#include "game/map/buttons/MapButtonEntryGroup.h"

namespace tansy {

COMPONENT(MapButtonEntryGroupContent)

void MapButtonEntryGroupContent::Init(Ref<MapButtonEntryGroup> group, float itemWidth,
                                      Curve collapseSpeedCurve, Curve expandSpeedCurve) {
  _group = group;
  _itemWidth = itemWidth;
  _collapseSpeedCurve = std::move(collapseSpeedCurve);
  _expandSpeedCurve = std::move(expandSpeedCurve);
  // None counts neither as folded nor as unfolded, so the first Collapse or Expand after Init
  // takes effect.
  _state = State::None;
  GetRect()->SetSize(Axis::Horizontal, itemWidth);
}

void MapButtonEntryGroupContent::Expand(int32_t childCount) {
  if (TestState(State::Expanding) || TestState(State::Expanded)) return;
  ChangeTo(_itemWidth * static_cast<float>(childCount), State::Expanding);
}

void MapButtonEntryGroupContent::Collapse() {
  if (!IsFolded()) ChangeTo(_itemWidth, State::Collapsing);
}

void MapButtonEntryGroupContent::RefreshAfterActiveEntriesChanged(int32_t childCount) {
  // Also uses Expanding when the row gets narrower: from three buttons to two, the width goes from
  // 390 to 260.
  if (!IsFolded()) ChangeTo(_itemWidth * static_cast<float>(childCount), State::Expanding);
}

void MapButtonEntryGroupContent::ChangeTo(float width, State moving) {
  _targetWidth = width;
  // The current width is the start, so a change of direction halfway goes on from there.
  _widthBeforeChange = GetRect()->Size().x;
  SetState(moving);
  // `SetState` resets the time only if the state changes. The animation to the new width must start at 0 in
  // any case; otherwise the width would jump.
  _stateTime = 0;
  SetEnabled(true);
}

void MapButtonEntryGroupContent::SetState(State s) {
  if (TestState(s)) return;
  _stateTime = 0;
  // _state is already new when the row is told, so contentState() agrees with the second argument.
  const State before = std::exchange(_state, s);
  _group->OnContentStateChanged(before, s);
}

void MapButtonEntryGroupContent::OnFrame() {
  const bool isExpanding = TestState(State::Expanding);
  if (!isExpanding && !TestState(State::Collapsing)) return SetEnabled(false);
  _stateTime += Clock::Dt();
  const float time = _stateTime / CHANGE_TIME, way = _targetWidth - _widthBeforeChange;
  // If the width is already right, the change ends in this frame instead of after the full time.
  const bool isThere = time >= 1 || std::abs(way) < 0.001f;
  const float share = isExpanding ? _expandSpeedCurve.Evaluate(time) : 1 - _collapseSpeedCurve.Evaluate(time);
  GetRect()->SetSize(Axis::Horizontal, isThere ? _targetWidth : _widthBeforeChange + way * share);
  if (isThere) SetState(isExpanding ? State::Expanded : State::Collapsed);
}

}  // namespace tansy
