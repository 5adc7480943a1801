#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/ui/controls/RecyclingList.h"

namespace tansy {

struct CollectionFrameData;
class CollectionsFrame;
class UIPanel_Collection;

/// The scrolling list of the chains on a page of the collection book. Rows differ in height.
class UIDrag_Collection : public Component, public RecyclingSource {
 public:
  using Frames = std::vector<std::shared_ptr<CollectionFrameData>>;

  Ref<RecyclingList> mScrollRect;
  /// The template of the rows.
  Ref<CollectionsFrame> frame;
  Frames frameDataArray;

  void Init(Ref<UIPanel_Collection> panel);
  /// Shows a row for each entry of `frames` in place of the previous rows. The list stays scrolled as far as
  /// before, or to its end if it is now shorter.
  void WrapContent(Frames frames);
  /// Scrolls the row with the index `itemIndex` to the top of the view, or as close to the top as the end of
  /// the list allows. If `act` is false, jumps there without an animation.
  void SpringToItem(int32_t itemIndex, bool act);

  int GetNumberOfCells(RecyclingView& view) override;
  float GetCellViewSize(RecyclingView& view, int dataIndex) override;
  Ref<RecyclingCell> GetCellView(RecyclingView& view, int dataIndex, int cellIndex) override;

  HAS_MEMBERS(UIDrag_Collection)

 private:
  Ref<UIPanel_Collection> panel_;
};

}  // namespace tansy
