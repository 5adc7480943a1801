#pragma once

#include <vector>

#include "engine/core/ReferenceFields.h"
#include "engine/tween/Ease.h"

namespace tansy {

class RecyclingView;

/// Base of the cells in a RecyclingView. The view only keeps cells near its
/// visible part, and uses them again for other data as the player scrolls.
class RecyclingCell : public Component {
 public:
  /// Returns the index of the data that the cell shows, or -1 while the cell is not used.
  int DataIndex() const { return dataIndex_; }
  /// Returns the index of the cell's place in the view, or -1 while the cell is not used. Differs from the
  /// data index in a view that loops.
  int CellIndex() const { return cellIndex_; }

  /// Called by Carousel with the position of the cell: 0 is the beginning of the view, 1 its end.
  virtual void UpdatePosition(float /*position*/) {}

 private:
  friend class RecyclingView;
  int dataIndex_ = -1;
  int cellIndex_ = -1;
  uint64_t model_ = 0;
};

/// Provides the data of a RecyclingView. A component implements it as a second base class.
class RecyclingSource {
 public:
  virtual int GetNumberOfCells(RecyclingView& view) = 0;
  /// Returns the length of the cell along the scroll axis. Not called by Carousel.
  virtual float GetCellViewSize(RecyclingView& /*view*/, int /*dataIndex*/) { return 0; }
  /// Returns a cell that shows this data, taken from RecyclingView::TakeCell or TakeFree.
  virtual Ref<RecyclingCell> GetCellView(RecyclingView& view, int dataIndex, int cellIndex) = 0;
  /// Returns how many cells to keep ready before the first visible one.
  virtual int GetPreloadStart(RecyclingView& /*view*/) { return 0; }
  /// Returns how many cells to keep ready after the last visible one.
  virtual int GetPreloadEnd(RecyclingView& /*view*/) { return 0; }

 protected:
  ~RecyclingSource() = default;
};

/// How a view scrolls to another position. If `seconds` is 0, it jumps there immediately.
struct Jump {
  float seconds = 0;
  Ease ease = Ease::OutQuad;
};

/// Base of the views that show any number of entries with a handful of cells.
class RecyclingView : public Component {
 public:
  /// Sets the component that provides the data, and shows its data immediately. The component must implement
  /// RecyclingSource.
  void SetSource(Ref<Component> source);
  /// Reads all data from the source again. If the source calls this while it fills a cell, the reload is
  /// postponed until the cell is filled.
  void Reload();
  /// Called by the source to get a cell that looks like `model`. Returns an earlier copy of `model` that is
  /// not in use, or makes a new copy. `model` itself is never shown.
  Ref<RecyclingCell> TakeCell(RecyclingCell& model);
  /// Called by a source that creates its cells itself. Returns an
  /// unused cell, or null if the source has to create another one.
  Ref<RecyclingCell> TakeFree() { return TakeFree(0); }
  /// Returns the cell index of the first existing cell, or -1 if there is none.
  int FirstLive() const { return cells_.empty() ? -1 : first_; }

 protected:
  RecyclingSource* Source() const { return dynamic_cast<RecyclingSource*>(source_.Get()); }
  virtual Ref<Node> CellParent() const = 0;
  virtual void Place(RecyclingCell& cell) = 0;
  virtual void LoadAnew() = 0;

  /// Makes the view consist of the cells from `first` up to, but not including, `end`. Fills those that are
  /// missing and releases all others.
  void SetCellRange(int first, int end);
  void PlaceAll();
  /// Adds `places` to the cell index of every cell and moves the cells there. They continue to show the same
  /// data.
  void Renumber(int places);

  int count_ = 0;

 private:
  Ref<RecyclingCell> TakeFree(uint64_t model);
  void Release(const Ref<RecyclingCell>& cell);
  Ref<RecyclingCell> Fill(int place);

  Ref<Component> source_;
  std::vector<Ref<RecyclingCell>> cells_;
  std::vector<Ref<RecyclingCell>> spare_;
  int first_ = 0;
  bool isFilling_ = false;
  /// Whether a reload was postponed and still has to run.
  bool isReloadDue_ = false;
  /// Whether a postponed reload is running.
  bool isReloadingLate_ = false;
};

}  // namespace tansy
