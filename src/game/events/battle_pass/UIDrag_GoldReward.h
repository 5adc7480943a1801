#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/ui/controls/RecyclingList.h"

namespace tansy {

/// The data of a row of `UIDrag_GoldReward`.
struct BatterPassItemData {
  int32_t realIndex = 0;
  int32_t itemHeight = 0;
  /// The row that showed this data last. It may show other data by now.
  Ref<RecyclingCell> item;
};

/// A scrolling list whose rows are created and filled by the panel that owns it. It is a component of the
/// list's content; the `RecyclingList` of the viewport requests rows when they scroll into view, and reuses
/// them.
class UIDrag_GoldReward : public Component, public RecyclingSource {
 public:
  using Create = std::function<Ref<RecyclingCell>(const std::string& name, const Ref<Node>& parent)>;
  using Refresh = std::function<void(const Ref<RecyclingCell>& row, int32_t index)>;

  std::vector<BatterPassItemData> itemArray;
  /// Creates a row from the template `name` below `parent`. If it returns null, only this row is left out.
  Create createItem;
  /// Fills a row, which may have shown other data before.
  Refresh onRefreshItem;
  Ref<Node> mTrans;
  Ref<Rect> mPanel;
  Ref<ScrollView> mScrollRect;

  /// Replaces the list's data by `records`, and scrolls to the top.
  virtual void Init(const Ref<SceneObject>& viewport, std::vector<BatterPassItemData> records,
                    const std::string& rowTemplate, Create create, Refresh refresh);
  /// Refreshes the rows that exist now without scrolling.
  void WrapContent();
  /// Scrolls the row to the top of the view, or as close as the end of the list allows.
  void SpringToItem(int32_t index, float seconds = 0);
  void UpdateItem(const Ref<RecyclingCell>& row, int32_t index) { onRefreshItem(row, index); }

  int GetNumberOfCells(RecyclingView& view) override;
  float GetCellViewSize(RecyclingView& view, int dataIndex) override;
  Ref<RecyclingCell> GetCellView(RecyclingView& view, int dataIndex, int cellIndex) override;
  /// Creates one row above the visible ones in advance, because parts of a row extend beyond its bounds, such
  /// as the lock on its corner.
  int GetPreloadStart(RecyclingView& /*view*/) override { return 1; }
  /// Creates one row below the visible ones in advance, because parts of a row extend beyond its bounds.
  int GetPreloadEnd(RecyclingView& /*view*/) override { return 1; }

 private:
  std::string rowTemplate_;
};

}  // namespace tansy
