/*
 * Turns the pages of a scroll view by setting its normalized position. `InitPageView` starts a
 * routine that fills `posList` a frame later. A drag or an index then picks an entry, and
 * `OnFrame` glides the content there. `isInit`, `isDrag` and `stopMove` decide whether a frame may
 * move the content.
 */
#include "game/events/cards/album/PageView.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "base/Log.h"
#include "base/Numbers.h"
#include "engine/core/Clock.h"

namespace tansy {

COMPONENT(PageView)
MEMBERS_OF(PageView, smooting, sensitivity)

namespace {

size_t ActiveChildrenOf(const Node& node) {
  const std::vector<Ref<Node>> children = node.Children();
  return static_cast<size_t>(
      std::ranges::count_if(children, [](const Ref<Node>& child) { return child->Object().ActiveSelf(); }));
}

}  // namespace

void PageView::PlacePages(const std::vector<Ref<Rect>>& pages) {
  const auto fill = [](Rect& rect, float from, float to) {
    rect.SetAnchors({from, 0}, {to, 1});
    rect.SetOffsetMin({0, 0});
    rect.SetOffsetMax({0, 0});
  };
  const auto count = static_cast<float>(pages.size());
  // Anchors are fractions of the parent, so 0 to 3 makes the content three views wide for three
  // pages, and page 1 then spans 1/3 to 2/3 of it.
  fill(*Get<ScrollView>()->Content(), 0, count);
  for (size_t i = 0; i < pages.size(); ++i)
    fill(*pages[i], static_cast<float>(i) / count, static_cast<float>(i + 1) / count);
}

void PageView::InitPageView(float gridWeith, int32_t defaultIndex) {
  currentPageIndex = defaultIndex;
  Start(FindPages(gridWeith));
}

Routine PageView::FindPages(float pageWidth) {
  co_await NextFrame();
  rect = Get<ScrollView>();
  width_ = GetRect()->Size().x;
  const float hidden = rect->Content()->Size().x - width_;
  const size_t count = ActiveChildrenOf(*rect->Content());
  posList.clear();
  // With four pages of 100 in a view of 100, 300 is hidden, so the positions are 0, 1/3, 2/3 and
  // 1. A single page takes the first case, which avoids dividing by a hidden width of 0.
  for (size_t i = 0; i < count; ++i)
    posList.push_back(i == 0 ? 0 : i + 1 == count ? 1 : static_cast<float>(i) * pageWidth / hidden);
  isInit = true;
}

void PageView::pageTo(int32_t index) {
  if (!isInit) return;
  if (!Has(index)) return Log::Error("There is no page " + std::to_string(index) + ".");
  // Ends a running glide, which would otherwise pull the content back to its old target.
  stopMove = true;
  SetPosition(posList[static_cast<size_t>(index)]);
  SetPageIndex(index);
}

void PageView::SetPageIndex(int32_t index) {
  if (isInit && std::exchange(currentPageIndex, index) != index) OnPageChanged.Raise(index);
}

void PageView::SetIndexMove(int32_t index) {
  if (!isInit || posList.empty()) return;
  SetPageIndex(index < 0 ? GetPageCount() - 1 : index < GetPageCount() ? index : 0);
  GlideToCurrentPage();
}

float PageView::DistanceToPage() const {
  const float place = isInit ? Position() * static_cast<float>(GetPageCount() - 1) : 0;
  return std::abs(place - std::round(place));
}

void PageView::GlideToCurrentPage() {
  if (!Has(currentPageIndex)) return;
  targethorizontal = posList[static_cast<size_t>(currentPageIndex)];
  startTime = 0;
  stopMove = false;
}

void PageView::OnFrame() {
  if (!isInit || isDrag) return;
  if (const float width = GetRect()->Size().x; std::exchange(width_, width) != width && Has(currentPageIndex))
    return SetPosition(posList[static_cast<size_t>(currentPageIndex)]);
  if (stopMove) return;
  startTime += Clock::Dt();
  // The step is a growing share of the remaining distance. With `smooting` at 2, the share reaches
  // 1 after 0.5 seconds and the glide ends.
  const float share = startTime * smooting, position = Position();
  // Don't move content that the player has dragged beyond its end, because the scroll view moves it back. Its
  // `Position` is limited to the range from 0 to 1, so it already equals the target.
  if (position != targethorizontal) SetPosition(position + ToShare(share) * (targethorizontal - position));
  stopMove = share >= 1;
}

void PageView::OnDragBegin(PointerEvent&) {
  if (!isInit) return;
  isDrag = true;
  startDragHorizontal = Position();
}

// Extends the swipe by its own length times `sensitivity`, then compares the current page with one
// neighbour. With pages at 0, 0.5 and 1, a drag from 0 to 0.15 aims at 0.3, which is nearer to
// 0.5, so the page turns. A tie keeps the current page.
void PageView::OnDragEnd(PointerEvent&) {
  if (!std::exchange(isDrag, false) || posList.empty()) return;
  const float end = Position(), aim = ToShare(end + (end - startDragHorizontal) * sensitivity);
  const int32_t current = std::clamp(currentPageIndex, 0, GetPageCount() - 1);
  const int32_t next = std::clamp(current + (aim > startDragHorizontal ? 1 : -1), 0, GetPageCount() - 1);
  const auto distance = [&](int32_t page) { return std::abs(posList[static_cast<size_t>(page)] - aim); };
  SetPageIndex(distance(current) > distance(next) ? next : current);
  GlideToCurrentPage();
}

void PageView::OnDragCancel() {
  if (std::exchange(isDrag, false)) GlideToCurrentPage();
}

}  // namespace tansy
