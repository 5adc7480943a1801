#pragma once

#include <cstdint>
#include <vector>

#include "base/Delegate.h"
#include "engine/ui/controls/ScrollView.h"

namespace tansy {

/// Turns the scroll view on its object into pages side by side, each as wide as the view: a swipe leads
/// to the next one, onto which the content glides.
///
/// The scroll view scrolls across and without inertia. Once the pages are there their panel calls
/// `PlacePages` and `InitPageView`.
class PageView : public Component {
 public:
  /// Another page shows, or is about to.
  Multicast<int32_t> OnPageChanged;

  /// Lays them side by side in the content. They stay as wide as the view when that gets another width.
  void PlacePages(const std::vector<Ref<Rect>>& pages);
  /// The pages can be turned one frame later. `gridWeith` is how wide one is.
  void InitPageView(float gridWeith, int32_t defaultIndex);
  /// At once.
  void pageTo(int32_t index);
  /// Without moving.
  void SetPageIndex(int32_t index);
  /// Gliding. Beyond the last page comes the first, and before that the last.
  void SetIndexMove(int32_t index);
  int32_t GetPageCount() const { return static_cast<int32_t>(posList.size()); }
  int32_t GetPageIndex() const { return currentPageIndex; }
  /// How far the view is from the nearest page: 0 on it, 0.5 halfway to the next one.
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
  /// Of each page, from 0 at the left end to 1 at the right one.
  std::vector<float> posList;
  int32_t currentPageIndex = -1;
  float targethorizontal = 0;
  float startDragHorizontal = 0;
  /// Since the content began to glide.
  float startTime = 0;
  bool isInit = false;
  bool isDrag = false;
  bool stopMove = true;
  /// The view's width for which the page was brought into place.
  float width_ = 0;

  /// Gliding lasts one second divided by this.
  float smooting = 2;
  /// How much farther a swipe counts than it went.
  float sensitivity = 1;
};

}  // namespace tansy
