#pragma once

#include <memory>
#include <vector>

#include "engine/ui/controls/RecyclingList.h"

namespace tansy {

struct TaskItem;
class TypeTaskCell;

/// Fills the scrolling list of one area's tasks with cells. Unused while the side boards are switched off.
class TypeTaskScrollController : public Component, public RecyclingSource {
 public:
  using Tasks = std::vector<std::shared_ptr<const TaskItem>>;

  Ref<RecyclingList> scroller;
  /// The template of the cells.
  Ref<TypeTaskCell> cellViewPrefab;
  int preloadStart = 0, preloadEnd = 0;

  void OnBegin() override;
  /// Replaces the tasks in the list and scrolls to its top.
  void SetData(Tasks tasks);
  void SetScrollable(bool on);

  int GetNumberOfCells(RecyclingView& view) override;
  float GetCellViewSize(RecyclingView& view, int dataIndex) override;
  Ref<RecyclingCell> GetCellView(RecyclingView& view, int dataIndex, int cellIndex) override;
  int GetPreloadStart(RecyclingView& /*view*/) override { return preloadStart; }
  int GetPreloadEnd(RecyclingView& /*view*/) override { return preloadEnd; }

  HAS_MEMBERS(TypeTaskScrollController)

 private:
  Tasks _data;
};

}  // namespace tansy
