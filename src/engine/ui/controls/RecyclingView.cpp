#include "engine/ui/controls/RecyclingView.h"

#include <algorithm>
#include <utility>

#include "base/Errors.h"
#include "engine/core/Lifecycle.h"

namespace tansy {

void RecyclingView::SetSource(Ref<Component> source) {
  source_ = source;
  if (source && !Source()) throw ArgumentError(source->Type().fullName + " is no source of cells.");
  // Load the data now, since earlier calls of Reload had no effect without a source.
  Reload();
}

void RecyclingView::Reload() {
  if (!isFilling_) {
    LoadAnew();
    return;
  }
  // A postponed reload can't cause another one. Otherwise, a source that calls Reload for every cell would
  // never finish.
  isReloadDue_ = !isReloadingLate_;
}

Ref<RecyclingCell> RecyclingView::TakeFree(uint64_t model) {
  const auto free = std::find_if(spare_.begin(), spare_.end(), [model](const Ref<RecyclingCell>& one) {
    return one && one->model_ == model;
  });
  if (free == spare_.end()) return {};
  const Ref<RecyclingCell> cell = *free;
  spare_.erase(free);
  cell->Object().SetActive(true);
  return cell;
}

Ref<RecyclingCell> RecyclingView::TakeCell(RecyclingCell& model) {
  if (const Ref<RecyclingCell> free = TakeFree(model.ReferenceId())) return free;
  if (model.Object().ActiveInScene()) model.Object().SetActive(false);
  const Ref<RecyclingCell> cell = model.Object().Clone(CellParent())->Get<RecyclingCell>();
  cell->model_ = model.ReferenceId();
  cell->Object().SetActive(true);
  return cell;
}

void RecyclingView::Release(const Ref<RecyclingCell>& cell) {
  if (!cell || cell->Object().IsDestroyed()) return;
  cell->dataIndex_ = cell->cellIndex_ = -1;
  spare_.push_back(cell);
}

Ref<RecyclingCell> RecyclingView::Fill(int place) {
  RecyclingSource* const source = Source();
  if (!source) return {};
  Ref<RecyclingCell> cell;
  const int index = (place % count_ + count_) % count_;
  Lifecycle::CallGuarded(*source_, "GetCellView", [&] { cell = source->GetCellView(*this, index, place); });
  if (!cell) return {};
  cell->dataIndex_ = index;
  cell->cellIndex_ = place;
  Place(*cell);
  return cell;
}

void RecyclingView::SetCellRange(int first, int end) {
  const int oldFirst = first_, oldEnd = first_ + static_cast<int>(cells_.size());
  // Ignore a call that is made while the source fills a cell, since the loops below are still running then.
  if (isFilling_ || (first == oldFirst && end == oldEnd)) return;
  isFilling_ = true;
  std::vector<Ref<RecyclingCell>> cells(static_cast<size_t>(std::max(0, end - first)));
  for (int place = oldFirst; place < oldEnd; ++place) {
    const Ref<RecyclingCell>& cell = cells_[static_cast<size_t>(place - oldFirst)];
    if (place >= first && place < end)
      cells[static_cast<size_t>(place - first)] = cell;
    else
      Release(cell);
  }
  // Stop as soon as a reload is due, since the data of the remaining cells may no longer exist.
  for (int place = first; place < end && !isReloadDue_; ++place)
    if (place < oldFirst || place >= oldEnd) cells[static_cast<size_t>(place - first)] = Fill(place);
  // Hide the unused cells only now, since the loop above may have used some of them again.
  for (const Ref<RecyclingCell>& cell : std::vector(spare_))
    if (cell) cell->Object().SetActive(false);
  cells_ = std::move(cells);
  first_ = first;
  isFilling_ = false;
  if (!std::exchange(isReloadDue_, false)) return;
  isReloadingLate_ = true;
  Lifecycle::CallGuarded(*this, "Reload", [this] { LoadAnew(); });
  isReloadingLate_ = false;
}

void RecyclingView::PlaceAll() {
  // Loop by index, since placing a cell may cause a reload, which replaces `cells_`.
  for (size_t i = 0; i < cells_.size(); ++i)
    if (const Ref<RecyclingCell> cell = cells_[i]) Place(*cell);
}

void RecyclingView::Renumber(int places) {
  first_ += places;
  for (const Ref<RecyclingCell>& cell : cells_)
    if (cell) cell->cellIndex_ += places;
  PlaceAll();
}

}  // namespace tansy
