/*
 * Feeds the tasks of a list to a recycling view, which asks back for the number, size and content
 * of its cells. `SetData` swaps the tasks and reloads the view.
 */
#include "game/tasks/lists/TypeTaskScrollController.h"

#include "base/Format.h"
#include "game/tasks/lists/TypeTaskCell.h"

namespace tansy {

COMPONENT(TypeTaskScrollController)
MEMBERS_OF(TypeTaskScrollController, scroller, cellViewPrefab, preloadStart, preloadEnd)

void TypeTaskScrollController::OnBegin() { scroller->SetSource(this); }

void TypeTaskScrollController::SetData(Tasks tasks) {
  _data = std::move(tasks);
  scroller->Reload();
}

void TypeTaskScrollController::SetScrollable(bool on) { scroller->Get<ScrollView>()->SetEnabled(on); }

int TypeTaskScrollController::GetNumberOfCells(RecyclingView& /*view*/) {
  return static_cast<int>(_data.size());
}

float TypeTaskScrollController::GetCellViewSize(RecyclingView& /*view*/, int /*dataIndex*/) { return 260; }

// The cell may have shown another task before, so its name and its task are both set anew each
// time. `dataIndex` must be below the number that `GetNumberOfCells` returns, since it indexes
// `_data` directly.
Ref<RecyclingCell> TypeTaskScrollController::GetCellView(RecyclingView& view, int dataIndex,
                                                         int /*cellIndex*/) {
  const Ref<RecyclingCell> cell = view.TakeCell(*cellViewPrefab);
  cell->Object().SetName(Format("Cell_{0}", dataIndex));
  static_cast<TypeTaskCell&>(*cell).SetData(_data[static_cast<size_t>(dataIndex)]);
  return cell;
}

}  // namespace tansy
