#include "game/widgets/inputs/AutoScrollWindow.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <optional>
#include <utility>

#include "engine/core/Clock.h"
#include "engine/input/Pointer.h"
#include "engine/ui/Image.h"
#include "engine/ui/Mask.h"

namespace tansy {

COMPONENT(AutoScrollWindow)
MEMBERS_OF(AutoScrollWindow, CellSize, Spacing, MoveAxis, TweenStepCount, LoopSpace, LoopDir, Drag)

// --- The row -----------------------------------------------------------------------------

void AutoScrollWindow::OnCreate() {
  if (!Get<Mask>()) Object().Add<Mask>()->SetShowGraphic(false);
  GetOrAdd<Image>();
}

void AutoScrollWindow::OnActivate() {
  AutoLoop = true;
  for (int32_t i = 0; i < CellCount(); ++i) {
    const Ref<Rect> cell = GetChild(GetNode(), i);
    cell->SetLocalPosition(Vec3(CalculateOffset(Vec2(1, 1)) * (Pitch() * static_cast<float>(i)), 0));
    cell->SetSize(CellSize);
  }
  header = GetChild(GetNode(), 0);
  StopGliding();
}

Ref<Rect> AutoScrollWindow::GetChild(const Node& parent, int32_t index) {
  const bool exists = index >= 0 && static_cast<size_t>(index) < parent.ChildCount();
  return exists ? parent.Child(static_cast<size_t>(index))->GetRect() : Ref<Rect>();
}

Vec2 AutoScrollWindow::CalculateOffset(Vec2 delta) const {
  return MoveAxis == Axis::Horizontal ? Vec2(delta.x, 0) : Vec2(0, delta.y);
}

Vec3 AutoScrollWindow::PlaceAfter(const Node& cell, float cells) const {
  return Vec3(Vec2(cell.LocalPosition()) + CalculateOffset(CellSize + Spacing) * cells, 0);
}

void AutoScrollWindow::AddChild(Ref<Rect> t) {
  if (!t) return;
  const Ref<Rect> last = GetChild(GetNode(), CellCount() - 1);
  t->SetParent(GetNode(), Keep::Local);
  t->SetLast();
  t->SetLocalPosition(last ? PlaceAfter(*last, 1) : Vec3(0, 0, 0));
  if (!last) header = t;
}

bool AutoScrollWindow::ContentIsLongerThanRect() {
  const float row = Pitch() * static_cast<float>(CellCount()) - Along(Spacing);
  return contentCheckCache = Along(GetRect()->Size()) < row;
}

int32_t AutoScrollWindow::GetBoundaryState() const {
  const auto low = [this](const Rect& rect) { return Along(Vec2(rect.WorldCorners()[0])); };
  const auto high = [this](const Rect& rect) { return Along(Vec2(rect.WorldCorners()[2])); };
  const Ref<Rect> window = GetRect();
  if (low(*GetChild(GetNode(), 0)) >= low(*window)) return -1;
  return high(*GetChild(GetNode(), CellCount() - 1)) < high(*window) ? 1 : 0;
}

void AutoScrollWindow::LoopCell(int32_t dir) {
  if (dir == 0) return;
  const Ref<Rect> first = GetChild(GetNode(), 0), last = GetChild(GetNode(), CellCount() - 1);
  if (dir > 0) {
    first->SetLast();
    first->SetLocalPosition(PlaceAfter(*last, 1));
  } else {
    last->SetFirst();
    last->SetLocalPosition(PlaceAfter(*first, -1));
  }
}

void AutoScrollWindow::TweenToCorrect(Vec2 delta) {
  for (const Ref<Node>& cell : GetNode().Children())
    cell->SetLocalPosition(cell->LocalPosition() + Vec3(delta, 0));
}

// --- The movement of the row -------------------------------------------------------------

void AutoScrollWindow::OnFrame() {
  const bool isAtRest = !AutoLoop && !m_IsNormalizing && !m_Dragging;
  if (isAtRest || !header || !ContentIsLongerThanRect()) return;
  // Move cells to the other end of the row until there is no gap. In a long frame, the row may have moved by
  // more than one cell.
  const int32_t gap = GetBoundaryState();
  for (int32_t i = 0; i < CellCount() && gap != 0 && GetBoundaryState() == gap; ++i) LoopCell(gap);

  if (m_IsNormalizing && EnsureListCanAdjust()) {
    const auto steps = static_cast<float>(TweenStepCount);
    if (m_currentStep >= steps) {
      StopGliding();
      return OnRest(m_index);
    }
    const float before = m_currentStep;
    m_currentStep += Clock::Dt() * 60;
    if (m_currentStep > steps - 0.01f) m_currentStep = steps;
    TweenToCorrect(m_CurrentPos * ((before - m_currentStep) / steps));
  }
  if (AutoLoop && !m_IsNormalizing && EnsureListCanAdjust() && CellCount() > 1) {
    currTimeDelta += Clock::Dt();
    if (currTimeDelta > LoopSpace) {
      currTimeDelta = 0;
      MoveToIndex(m_index + LoopDir);
    }
  }
  ReadIndex();
}

void AutoScrollWindow::ReadIndex() {
  // The next cell becomes the current one shortly before it arrives at the window's pivot, where cells stop.
  // So divide by slightly less than the distance between two cells.
  const auto cells = static_cast<int32_t>(Along(Vec2(header->LocalPosition())) / (Pitch() - 1));
  m_index = cells <= 0 ? -cells : CellCount() - cells;
  if (m_index != m_preIndex) OnIndexChange(m_index);
  m_preIndex = m_index;
}

void AutoScrollWindow::StopGliding() {
  m_IsNormalizing = false;
  m_currentStep = 0;
  m_CurrentPos = {0, 0};
}

void AutoScrollWindow::StartGliding(Vec2 offset) {
  m_IsNormalizing = true;
  m_currentStep = 0;
  m_CurrentPos = offset;
}

void AutoScrollWindow::MoveToIndex(int32_t ind) {
  if (m_IsNormalizing || ind == m_index) return;
  StartGliding(CalcCorrectDeltaPos() +
               CalculateOffset(CellSize + Spacing) * static_cast<float>(ind - m_index));
  m_index = ind;
}

void AutoScrollWindow::ClearCurrentStep() {
  ClearTime();
  m_Dragging = false;
  StartGliding(CalcCorrectDeltaPos());
}

Vec2 AutoScrollWindow::CalcCorrectDeltaPos() {
  // After a drag, the row goes on for up to four times the length of the drag, and stops at the last cell
  // within this distance. Without a drag, or if there is no such cell, it stops at the nearest cell.
  const float reach = std::abs(std::exchange(distance, 0.0f)) * 4;
  // A row that moves to the right or upwards reaches its cells in reverse order, so the last cell that it
  // reaches is the first child within the distance.
  const bool takesFirst = std::exchange(isRight, false);
  std::optional<Vec2> reached;
  Vec2 nearest{0, 0};
  float least = std::numeric_limits<float>::max();
  for (const Node* cell : GetNode().ChildList()) {
    const Vec2 place(cell->LocalPosition());
    const float away = std::abs(place.x) + std::abs(place.y);
    if (away < least) nearest = place;
    least = std::min(least, away);
    if (away <= reach && !(reached && takesFirst)) reached = place;
  }
  return reached.value_or(nearest);
}

// --- Drags -------------------------------------------------------------------------------

bool AutoScrollWindow::MayDrag(const PointerEvent& event) const {
  return Drag && contentCheckCache && event.primary && IsActive();
}

void AutoScrollWindow::OnDragBegin(PointerEvent& event) {
  const std::optional<Vec2> point = MayDrag(event) ? event.PointOn(*GetRect()) : std::nullopt;
  if (!point) return;
  m_Dragging = true;
  onBeginPos = m_PrePos = *point;
}

void AutoScrollWindow::OnDragMove(PointerEvent& event) {
  const std::optional<Vec2> point =
      MayDrag(event) && CellCount() > 1 ? event.PointOn(*GetRect()) : std::nullopt;
  if (!point) return;
  StopGliding();
  TweenToCorrect(CalculateOffset(*point - m_PrePos));
  m_PrePos = *point;
}

void AutoScrollWindow::OnDragEnd(PointerEvent& event) {
  if (!Drag || !contentCheckCache) return;
  if (const std::optional<Vec2> point = MayDrag(event) ? event.PointOn(*GetRect()) : std::nullopt) {
    distance = Along(*point - onBeginPos);
    isRight = distance > 0;
  }
  m_Dragging = false;
  StartGliding(CalcCorrectDeltaPos());
  AutoLoop = false;
}

}  // namespace tansy
