#include "engine/ui/controls/RecyclingList.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Clock.h"
#include "engine/ui/layout/Layout.h"

namespace tansy {

COMPONENT(RecyclingList)
MEMBERS_OF(RecyclingList, spacing_, loops_, startBias_)

void RecyclingList::OnCreate() {
  View().Changed.Add(this, [this](Vec2) { Update(); });
  View().Stopped.Add(this, [this] { ScrollingStopped.Raise(); });
}

// --- Where cells stand -----------------------------------------------------------------

float RecyclingList::StartOf(int place) const {
  // `place` is negative for a cell that lies before the beginning of the content. In a list that loops,
  // Renumber can move cells there.
  const int index = (place % count_ + count_) % count_;
  return Length() * static_cast<float>((place - index) / count_) + starts_[static_cast<size_t>(index)];
}

int RecyclingList::PlaceAt(float units) const {
  const int last = rounds_ * count_ - 1;
  if (!(units > 0)) return 0;
  if (!(units < Length() * static_cast<float>(rounds_))) return last;
  const float round = std::floor(units / Length());
  const auto next = std::upper_bound(starts_.begin(), starts_.end(), units - round * Length());
  return std::min(last, static_cast<int>(round) * count_ + static_cast<int>(next - starts_.begin()) - 1);
}

int RecyclingList::FirstVisible() const {
  return count_ > 0 && Length() > 0 ? PlaceAt(View().Scrolled(ScrollAxis()) + startBias_) % count_ : -1;
}

void RecyclingList::Place(RecyclingCell& cell) {
  const Ref<Rect> rect = cell.GetRect();
  if (!rect) return;
  const size_t index = static_cast<size_t>(cell.DataIndex());
  const float start = StartOf(cell.CellIndex()), size = starts_[index + 1] - starts_[index] - spacing_;
  const Vec2 pivot = rect->Pivot();
  if (ScrollAxis() == Axis::Vertical) {
    rect->SetAnchors({0, 1}, {1, 1});
    rect->SetSizeDelta({0, size});
    rect->SetAnchoredPos({0, -start - size * (1 - pivot.y)});
  } else {
    rect->SetAnchors({0, 0}, {0, 1});
    rect->SetSizeDelta({size, 0});
    rect->SetAnchoredPos({start + size * pivot.x, 0});
  }
}

// --- What is shown -----------------------------------------------------------------------

int RecyclingList::RoundsOfLoop() const {
  return 3 + 2 * static_cast<int>(std::min(View().ViewSize(ScrollAxis()) / Length(), 100.0f));
}

void RecyclingList::LoadAnew() {
  SetCellRange(0, 0);
  count_ = 0;
  starts_.assign(1, 0);
  Stop(jumpRoutine_);
  RecyclingSource* const source = Source();
  const Ref<Rect> content = View().Content();
  if (!source || !content) return;
  Layout::SettleFor(Object());
  const int count = std::max(0, source->GetNumberOfCells(*this));
  for (int i = 0; i < count; ++i) {
    const float size = source->GetCellViewSize(*this, i);
    starts_.push_back(starts_.back() + (size > 0 ? size : 0) + spacing_);
  }
  count_ = count;
  rounds_ = loops_ && Length() > 0 ? RoundsOfLoop() : 1;
  const float end = rounds_ > 1 || count == 0 ? 0 : spacing_;
  content->SetSize(ScrollAxis(), Length() * static_cast<float>(rounds_) - end);
  View().SetScrolled(ScrollAxis(), Length() * static_cast<float>(rounds_ / 2));
  Update();
}

void RecyclingList::Update() {
  RecyclingSource* const source = Source();
  if (!source || count_ == 0 || !(Length() > 0)) {
    SetCellRange(0, 0);
    return;
  }
  ReturnToMiddle();
  const float scrolled = View().Scrolled(ScrollAxis());
  const int first = PlaceAt(scrolled) - std::max(0, source->GetPreloadStart(*this));
  const int last =
      PlaceAt(scrolled + View().ViewSize(ScrollAxis())) + std::max(0, source->GetPreloadEnd(*this));
  SetCellRange(std::max(0, first), std::min(last + 1, rounds_ * count_));
}

void RecyclingList::ReturnToMiddle() {
  if (rounds_ == 1) return;
  // Before the player comes near an end of the content, move the view back to the middle. The player does not
  // notice, since the same data is repeated there.
  const auto most = static_cast<float>(rounds_);
  const float scrolled = View().Scrolled(ScrollAxis());
  const float round = std::clamp(std::floor(scrolled / Length()), -most, most);
  // If the view has grown since the last reload, it may need more repetitions of the data.
  if (const int rounds = RoundsOfLoop(); rounds != rounds_) {
    rounds_ = rounds;
    View().Content()->SetSize(ScrollAxis(), Length() * static_cast<float>(rounds));
    View().Shift(ScrollAxis(), scrolled - View().Scrolled(ScrollAxis()));
  }
  const int beyond = static_cast<int>(round) - rounds_ / 2;
  if (beyond == 0) return;
  const float units = -Length() * static_cast<float>(beyond);
  View().Shift(ScrollAxis(), units);
  Renumber(-beyond * count_);
  jumpFrom_ += units;
  jumpTo_ += units;
}

// --- Jumps ---------------------------------------------------------------------------------

void RecyclingList::JumpTo(int dataIndex, ListJump how) {
  if (dataIndex < 0 || dataIndex >= count_ || !(Length() > 0)) return;
  const size_t index = static_cast<size_t>(dataIndex);
  const float size = starts_[index + 1] - starts_[index] - (how.withSpacing ? 0 : spacing_);
  const float view = View().ViewSize(ScrollAxis());
  jumpFrom_ = View().Scrolled(ScrollAxis());
  jumpTo_ = starts_[index] + size * how.cellShare - view * how.viewShare;
  if (rounds_ > 1) {
    jumpTo_ += Length() * std::round((jumpFrom_ - jumpTo_) / Length());
  } else {
    // The content is longer than all cells if the list's owner shows something below the last cell.
    const Area content = View().Content()->LocalArea();
    const float end = ScrollAxis() == Axis::Vertical ? content.height : content.width;
    jumpTo_ = std::clamp(jumpTo_, 0.0f, std::max(0.0f, end - view));
  }
  Stop(jumpRoutine_);
  View().StopMoving();
  if (how.seconds > 0) {
    const float seconds = std::max(how.seconds, std::abs(jumpTo_ - jumpFrom_) / how.fastest);
    jumpRoutine_ = Start(Glide(seconds, Easing::Of(how.ease)));
  } else {
    View().SetScrolled(ScrollAxis(), jumpTo_);
    Update();
  }
}

Routine RecyclingList::Glide(float seconds, Easing::Function ease) {
  for (float time = 0; time < seconds;) {
    co_await NextFrame();
    // A jump ends when the player scrolls. While a finger only rests on the
    // view, the jump pauses, so that a tap hits the cell under the finger.
    if (View().IsMoving()) break;
    if (View().IsHeld()) continue;
    time += Clock::Dt();
    const float share = time < seconds ? ease(time / seconds) : 1;
    View().SetScrolled(ScrollAxis(), jumpFrom_ + (jumpTo_ - jumpFrom_) * share);
  }
  jumpRoutine_ = {};
  AnimationStopped.Raise();
}

}  // namespace tansy
