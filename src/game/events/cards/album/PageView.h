#pragma once

#include <cstdint>
#include <vector>

#include "base/Delegate.h"
#include "engine/ui/controls/ScrollView.h"

namespace tansy {

/// A component that divides the scroll view on its object into pages side by side, each as wide as the view.
/// A swipe moves to the next page.
///
/// The scroll view has to scroll horizontally and without inertia. The panel calls `PlacePages` and
/// `InitPageView` once it has created the pages.
class PageView : public Component {
 public:
  /// Raised with the index of the new page, before the content has reached it.
  Multicast<int32_t> OnPageChanged;

  /// Places the pages side by side in the content. They stay as wide as the view when its width changes.
  void PlacePages(const std::vector<Ref<Rect>>& pages);
  /// Prepares the pages, which can be moved one frame later. `gridWeith` is the width of a page.
  void InitPageView(float gridWeith, int32_t defaultIndex);
  /// Jumps to a page.
  void pageTo(int32_t index);
  /// Sets the current page without moving the content.
  void SetPageIndex(int32_t index);
  /// Glides to a page. After the last page follows the first, and the other way round.
  void SetIndexMove(int32_t index);
  int32_t GetPageCount() const { return static_cast<int32_t>(posList.size()); }
  int32_t GetPageIndex() const { return currentPageIndex; }
  /// Returns the distance from the nearest page: 0 on a page, 0.5 halfway between two.
  float Unrest() const;

  void OnFrame() override;
  void OnDragBegin(PointerEvent& event) override;
  void OnDragEnd(PointerEvent& event) override;
  void OnDragCancel() override;

  HAS_MEMBERS(PageView)

 private:
  Routine FindPages(float pageWidth);
  float Position() const { return rect->NormalizedPosition(Axis::Horizontal); }
  void SetPosition(float position) { rect->SetNormalizedPosition(Axis::Horizontal, position); }
  bool Has(int32_t index) const { return index >= 0 && index < GetPageCount(); }
  void GlideToCurrentPage();

  Ref<ScrollView> rect;
  /// The scroll position of each page, from 0 at the left end to 1 at the right end.
  std::vector<float> posList;
  int32_t currentPageIndex = -1;
  float targethorizontal = 0;
  float startDragHorizontal = 0;
  /// Seconds since the glide began.
  float startTime = 0;
  bool isInit = false;
  bool isDrag = false;
  bool stopMove = true;
  /// The width of the view when the page was last placed.
  float width_ = 0;

  /// The glide takes 1 / `smooting` seconds.
  float smooting = 2;
  /// The share of a swipe's length that is added to it when the target page is chosen.
  float sensitivity = 1;
};

}  // namespace tansy
