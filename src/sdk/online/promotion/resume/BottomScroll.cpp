/*
 * Supplies a recycling list with a cell for each promoted app, and moves the list on by itself.
 * `SetData` stores the apps, tells the swipe component how many there are, reloads the list and
 * starts the loop in `AdvanceByItself`. When the list stops moving, its events save the time in
 * `_scrollTime`. The loop reads that time, so that it doesn't move the slides again too soon.
 */
#include "sdk/online/promotion/resume/BottomScroll.h"

#include "engine/core/Clock.h"
#include "engine/ui/Text.h"
#include "sdk/online/promotion/CrossPromotionSystem.h"
#include "sdk/online/promotion/resume/BottomFlickSnap.h"
#include "sdk/online/promotion/resume/PloverUI_ResumePromotion_BottomItemRoot.h"

namespace tansy {

COMPONENT(BottomScroll)
MEMBERS_OF(BottomScroll, _scroller, flickSnap, cellViewTemplate, txt_Title)

namespace {

constexpr float SlideWidth = 1472;
/// A slide that moves out of view counts as hidden once at most this many units of its width are visible.
constexpr float StartBias = 3;

constexpr float SecondsToFirst = 3;
constexpr float SecondsOfRest = 4;

}  // namespace

void BottomScroll::OnBegin() {
  _scroller->SetStartBias(StartBias);
  _scroller->ScrollingStopped.Add(this, [this] { _scrollTime = Clock::Time(); });
  _scroller->AnimationStopped.Add(this, [this] {
    _scrollTime = Clock::Time();
    ShowTitle();
  });
  _scroller->SetSource(this);
}

void BottomScroll::SetData(std::vector<BottomScrollItem> items) {
  _data = std::move(items);
  flickSnap->MaxDataElements = static_cast<int>(_data.size());
  _scroller->Reload();
  // Without this, a second call would leave two loops running, and both would move the slides.
  Stop(advanceRoutine_);
  advanceRoutine_ = Start(AdvanceByItself());
}

Routine BottomScroll::AdvanceByItself() {
  co_await NextFrame();
  co_await NextFrame();
  ShowTitle();
  co_await Seconds(SecondsToFirst);
  while (!_data.empty()) {
    // If the slides stopped at second 10, the loop looks again every second until second 14, or
    // longer if they have moved again by then.
    if (Clock::Time() < _scrollTime + SecondsOfRest) {
      co_await Seconds(1);
      continue;
    }
    // After the last slide comes the first: with 3 slides, slide 2 leads to (2 + 1) % 3 = 0.
    const int next = (_scroller->FirstVisible() + 1) % static_cast<int>(_data.size());
    _scroller->JumpTo(next, {{.seconds = 0.3f, .ease = Ease::OutQuad}});
    co_await Seconds(SecondsOfRest);
  }
}

void BottomScroll::ShowTitle() {
  const int seen = _scroller->FirstVisible();
  // A negative index can't be used in `_data`, so the title stays as it is.
  if (seen < 0) return;
  const AppInfo& app = _data[static_cast<size_t>(seen)].appInfo;
  txt_Title->SetText(CrossPromotionSystem::Instance()->GetLocalizedText(app.nameKey));
}

int BottomScroll::GetNumberOfCells(RecyclingView& /*view*/) { return static_cast<int>(_data.size()); }

float BottomScroll::GetCellViewSize(RecyclingView& /*view*/, int /*dataIndex*/) { return SlideWidth; }

Ref<RecyclingCell> BottomScroll::GetCellView(RecyclingView& view, int dataIndex, int /*cellIndex*/) {
  const Ref<RecyclingCell> cell = view.TakeCell(*cellViewTemplate);
  cell->Object().SetName(std::to_string(dataIndex));
  static_cast<PloverUI_ResumePromotion_BottomItemRoot&>(*cell).SetData(
      _data[static_cast<size_t>(dataIndex)].appInfo);
  return cell;
}

}  // namespace tansy
