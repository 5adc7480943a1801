#pragma once

#include <cstdint>
#include <vector>

#include "base/Delegate.h"
#include "engine/ui/controls/ScrollView.h"

namespace tansy {

/// Divides the scroll view on its object into pages side by side, each as wide as the view. A swipe moves to
/// the next page.
///
/// The scroll view has to scroll horizontally and without inertia. The panel calls `PlacePages` and
/// `InitPageView` once it has created the pages.
class PageView : public Component {
 public:
  /// Raised with the index of the new page as soon as the content starts to move there.
  Multicast<int32_t> OnPageChanged;

  /// Places the pages side by side in the content. If the width of the view changes, the pages are resized.
  void PlacePages(const std::vector<Ref<Rect>>& pages);
  /// Calculates the scroll positions of the pages. This takes one frame; until then, `pageTo` does nothing.
  /// `gridWeith` is the width of a page. `defaultIndex` is the current page; -1 for none, so that the first
  /// `pageTo` always raises `OnPageChanged`.
  void InitPageView(float gridWeith, int32_t defaultIndex);
  /// Shows a page immediately, without an animation.
  void pageTo(int32_t index);
  /// Sets the current page without moving the content.
  void SetPageIndex(int32_t index);
  /// Animates the content to move to a page. An index beyond the last page means the first page, and a
  /// negative index the last page. Unused by this game.
  void SetIndexMove(int32_t index);
  int32_t GetPageCount() const { return static_cast<int32_t>(posList.size()); }
  int32_t GetPageIndex() const { return currentPageIndex; }
  /// Returns how far the content is from the nearest page, in pages: 0 on a page, 0.5 halfway between two.
  float DistanceToPage() const;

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
  /// Seconds since the content started to move to the current page.
  float startTime = 0;
  bool isInit = false;
  bool isDrag = false;
  bool stopMove = true;
  /// The width of the view in the last frame. If it changes, the current page is shown at its new position.
  float width_ = 0;

  /// Speed of the movement to a page, which takes 1 / `smooting` seconds.
  float smooting = 2;
  /// How easily a swipe turns the page. With a higher value, a shorter swipe is enough.
  float sensitivity = 1;
};

}  // namespace tansy
