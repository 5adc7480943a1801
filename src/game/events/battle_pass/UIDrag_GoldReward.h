#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/ui/controls/RecyclingList.h"

namespace tansy {

/// One row of such a list.
struct BatterPassItemData {
  int32_t realIndex = 0;
  int32_t itemHeight = 0;
  /// Shows this data while it is near enough to be seen.
  Ref<RecyclingCell> item;
};

/// A scrolling list whose rows a panel makes and fills by itself. It lies on the list's content; the
/// `RecyclingList` of the view around it asks for the rows near what is seen, and uses them again.
class UIDrag_GoldReward : public Component, public RecyclingSource {
 public:
  using Create = std::function<Ref<RecyclingCell>(const std::string& name, const Ref<Node>& parent)>;
  using Refresh = std::function<void(const Ref<RecyclingCell>& row, int32_t index)>;

  std::vector<BatterPassItemData> itemArray;
  /// Makes a row of the template below the parent; none costs that row alone.
  Create createItem;
  /// Fills it. The row may have shown other data before.
  Refresh onRefreshItem;
  Ref<Node> mTrans;
  Ref<Rect> mPanel;
  Ref<ScrollView> mScrollRect;

  /// Shows the records from the top, in place of those before.
  virtual void Init(const Ref<SceneObject>& viewport, std::vector<BatterPassItemData> records,
                    const std::string& rowTemplate, Create create, Refresh refresh);
  /// Fills the rows that exist anew, where they are.
  void WrapContent();
  /// Brings that row to the top of the view, or as near as the list's end allows.
  void SpringToItem(int32_t index, float seconds = 0);
  void UpdateItem(const Ref<RecyclingCell>& row, int32_t index) { onRefreshItem(row, index); }

  int GetNumberOfCells(RecyclingView& view) override;
  float GetCellViewSize(RecyclingView& view, int dataIndex) override;
  Ref<RecyclingCell> GetCellView(RecyclingView& view, int dataIndex, int cellIndex) override;
  /// What stands out of a row, like a lock on its corner, is seen before the row is.
  int GetPreloadStart(RecyclingView& /*view*/) override { return 1; }
  int GetPreloadEnd(RecyclingView& /*view*/) override { return 1; }

 private:
  std::string rowTemplate_;
};

}  // namespace tansy
