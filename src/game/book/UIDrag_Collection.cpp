/*
 * Supplies the scrolling list with its rows: the number of entries, the height of each and a
 * filled frame for an index all come from `frameDataArray`. Call `Init` before `WrapContent`,
 * since the frames are handed the panel that it stores.
 */
#include "game/book/UIDrag_Collection.h"

#include <algorithm>

#include "game/book/CollectionFrameData.h"
#include "game/book/CollectionsFrame.h"
#include "game/book/UIPanel_Collection.h"

namespace tansy {

COMPONENT(UIDrag_Collection)
MEMBERS_OF(UIDrag_Collection, mScrollRect, frame)

void UIDrag_Collection::Init(Ref<UIPanel_Collection> panel) {
  panel_ = panel;
  mScrollRect->SetSource(this);
}

void UIDrag_Collection::WrapContent(Frames frames) {
  ScrollView& list = *mScrollRect->Get<ScrollView>();
  const float place = list.Scrolled(Axis::Vertical);
  frameDataArray = std::move(frames);
  mScrollRect->Reload();
  const float end = list.Content()->LocalArea().height - list.ViewSize(Axis::Vertical);
  // `end` is negative if the rows don't fill the view, so 0 then becomes the upper limit. With
  // 1000 units of content, a view of 600 and an old place of 700, the list stops at 400.
  list.SetScrolled(Axis::Vertical, std::clamp(place, 0.0f, std::max(0.0f, end)));
}

void UIDrag_Collection::SpringToItem(int32_t itemIndex, bool act) {
  constexpr float ShortestGlide = 1.5f, UnitsPerSecond = 5000;
  ListJump jump;
  jump.seconds = act ? ShortestGlide : 0;
  jump.fastest = UnitsPerSecond;
  mScrollRect->JumpTo(itemIndex, jump);
}

int UIDrag_Collection::GetNumberOfCells(RecyclingView& /*view*/) {
  return static_cast<int>(frameDataArray.size());
}

float UIDrag_Collection::GetCellViewSize(RecyclingView& /*view*/, int dataIndex) {
  return frameDataArray[static_cast<size_t>(dataIndex)]->height;
}

Ref<RecyclingCell> UIDrag_Collection::GetCellView(RecyclingView& view, int dataIndex, int /*cellIndex*/) {
  const Ref<RecyclingCell> cell = view.TakeCell(*frame);
  static_cast<CollectionsFrame&>(*cell).SetupFrameInformation(panel_,
                                                              frameDataArray[static_cast<size_t>(dataIndex)]);
  return cell;
}

}  // namespace tansy
