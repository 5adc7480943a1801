#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/ui/controls/RecyclingList.h"

namespace tansy {

struct CollectionFrameData;
class CollectionsFrame;
class UIPanel_Collection;

/// The list of a page of the collection book: its chains, each as high as it is.
class UIDrag_Collection : public Component, public RecyclingSource {
 public:
  using Frames = std::vector<std::shared_ptr<CollectionFrameData>>;

  Ref<RecyclingList> mScrollRect;
  /// The frames are copies of it.
  Ref<CollectionsFrame> frame;
  Frames frameDataArray;

  void Init(Ref<UIPanel_Collection> panel);
  /// Shows these from the top.
  void WrapContent(Frames frames);
  /// Brings that frame to the top of the view, or as near as the end allows: at once, or gliding there.
  void SpringToItem(int32_t itemIndex, bool act);

  int GetNumberOfCells(RecyclingView& view) override;
  float GetCellViewSize(RecyclingView& view, int dataIndex) override;
  Ref<RecyclingCell> GetCellView(RecyclingView& view, int dataIndex, int cellIndex) override;

  HAS_MEMBERS(UIDrag_Collection)

 private:
  Ref<UIPanel_Collection> panel_;
};

}  // namespace tansy
