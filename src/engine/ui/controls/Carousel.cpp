/*
 * Scrolls a row of cells by changing `position_`, which swipes, ScrollTo and Glide all do through
 * MoveTo. MoveTo requests the cells in view and has them placed. When a swipe ends, SnapToCell
 * chooses an entry and hands it to ScrollTo, which starts the glide and selects the entry at once.
 */
#include "engine/ui/controls/Carousel.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Clock.h"
#include "engine/core/Lifecycle.h"
#include "engine/core/Screen.h"
#include "engine/input/Pointer.h"

namespace tansy {

COMPONENT(Carousel)
MEMBERS_OF(Carousel, interval_, vertical_, loops_)

float Carousel::CellsToEdge() const { return 0.5f / (interval_ > 0.01f ? interval_ : 0.01f); }

void Carousel::LoadAnew() {
  Stop(glideRoutine_);
  SetCellRange(0, 0);
  count_ = Source() ? std::max(0, Source()->GetNumberOfCells(*this)) : 0;
  // No entry has this index, so Select(0) raises `Selected` even if entry 0 was selected before.
  selected_ = -1;
  MoveTo(0);
  Select(0);
}

void Carousel::MoveTo(float position) {
  position_ = position;
  // With an interval of 0.5, the edges are 1 cell away: position 0 gives the range -1 to 2, end
  // excluded. Without loops it is cut to start at 0.
  const int first = static_cast<int>(std::ceil(position - CellsToEdge()));
  const int end = static_cast<int>(std::floor(position + CellsToEdge())) + 1;
  if (loops_ && count_ > 0)
    SetCellRange(first, end);
  else
    SetCellRange(std::clamp(first, 0, count_), std::clamp(end, 0, count_));
  PlaceAll();
}

void Carousel::Place(RecyclingCell& cell) {
  // The view runs from 0 to 1 with its middle at 0.5. At an interval of 0.5 and position 2, cell 3
  // gets 1.
  const float position = 0.5f + (static_cast<float>(cell.CellIndex()) - position_) / (2 * CellsToEdge());
  Lifecycle::CallGuarded(cell, "UpdatePosition", [&] { cell.UpdatePosition(position); });
}

void Carousel::Select(int dataIndex) {
  if (count_ == 0 || dataIndex == selected_) return;
  selected_ = dataIndex;
  Selected.Raise(dataIndex);
}

void Carousel::ScrollTo(int dataIndex, Jump how) {
  if (dataIndex < 0 || dataIndex >= count_) return;
  const auto count = static_cast<float>(count_);
  auto target = static_cast<float>(dataIndex);
  // Take the nearest repetition of the entry: with 5 entries, going from position 4 to entry 0
  // gives target 5, one step on instead of four back.
  if (loops_) target += count * std::round((position_ - target) / count);
  Stop(glideRoutine_);
  if (how.seconds > 0) {
    glideRoutine_ = Start(Glide(target, how.seconds, Easing::Of(how.ease)));
  } else {
    MoveTo(target);
    // If filling a cell has caused a reload, the carousel shows the first entry again. Don't select the entry
    // `dataIndex` then.
    if (position_ != target) return;
  }
  Select(dataIndex);
}

Routine Carousel::Glide(float target, float seconds, Easing::Function ease) {
  const float start = position_;
  for (float time = 0; time < seconds;) {
    co_await NextFrame();
    time += Clock::Dt();
    MoveTo(time < seconds ? start + (target - start) * ease(time / seconds) : target);
  }
}

// --- Swipes ------------------------------------------------------------------------------

void Carousel::OnDragBegin(PointerEvent&) {
  Stop(glideRoutine_);
  swipeDistance_ = 0;
}

void Carousel::OnDragMove(PointerEvent& event) {
  const Vec2 size = GetRect() ? GetRect()->Size() : Vec2(0, 0);
  const float view = std::max(vertical_ ? size.y : size.x, 1.0f);
  // Dragging across the whole view moves by 1 / interval cells. A finger moving left goes forward.
  const float moved =
      (vertical_ ? event.delta.y : -event.delta.x) / Screen::PixelsPerUnit() / view * 2 * CellsToEdge();
  // Halving the old value makes earlier movement fade, so a finger that slows down loses its
  // swing.
  swipeDistance_ = swipeDistance_ / 2 + moved;
  const float last = static_cast<float>(count_) - 1;
  MoveTo(loops_ ? position_ + moved : std::clamp(position_ + moved, -0.25f, std::max(0.0f, last) + 0.25f));
}

void Carousel::OnDragEnd(PointerEvent&) { SnapToCell(); }

void Carousel::SnapToCell() {
  if (count_ == 0) return;
  // After a quick swipe, move one cell further than the finger did.
  const float here = std::round(position_);
  // From 2.3 with a swipe distance of 0.3, this rounds 3.2 to 3, while a finger at rest would stay
  // at 2.
  const int target =
      static_cast<int>(std::clamp(std::round(position_ + 3 * swipeDistance_), here - 1, here + 1));
  // Looping positions can be negative: with 5 entries, -1 becomes 4.
  ScrollTo(loops_ ? (target % count_ + count_) % count_ : std::clamp(target, 0, count_ - 1),
           {.seconds = 0.25f});
}

}  // namespace tansy
