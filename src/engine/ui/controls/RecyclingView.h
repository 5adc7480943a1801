#pragma once

#include <vector>

#include "engine/core/ReferenceFields.h"
#include "engine/tween/Ease.h"

namespace tansy {

class RecyclingView;

/// One cell of a view that only keeps those near what is seen. Game cells derive
/// from it; the same one shows other data as the player scrolls.
class RecyclingCell : public Component {
 public:
  /// Of the data it shows, and its place in the view: they differ where the data
  /// goes round. -1 while it waits to be used again.
  int DataIndex() const { return dataIndex_; }
  int CellIndex() const { return cellIndex_; }

  /// Where the cell of a carousel stands: 0 at the view's beginning, 1 at its end.
  virtual void UpdatePosition(float /*position*/) {}

 private:
  friend class RecyclingView;
  int dataIndex_ = -1;
  int cellIndex_ = -1;
  uint64_t model_ = 0;
};

/// Says what a recycling view shows. A base beside Component.
class RecyclingSource {
 public:
  virtual int GetNumberOfCells(RecyclingView& view) = 0;
  /// Along the line. Carousels don't ask.
  virtual float GetCellViewSize(RecyclingView& /*view*/, int /*dataIndex*/) { return 0; }
  /// A cell from TakeCell, filled with this data.
  virtual Ref<RecyclingCell> GetCellView(RecyclingView& view, int dataIndex, int cellIndex) = 0;
  /// How many cells to keep ready before the first that is seen, and after the last.
  virtual int GetPreloadStart(RecyclingView& /*view*/) { return 0; }
  virtual int GetPreloadEnd(RecyclingView& /*view*/) { return 0; }

 protected:
  ~RecyclingSource() = default;
};

/// How a jump comes about: at once, or in some seconds.
struct Jump {
  float seconds = 0;
  Ease ease = Ease::OutQuad;
};

/// Base of the views that get by with a handful of cells for thousands of data.
class RecyclingView : public Component {
 public:
  /// A component that is a RecyclingSource too. Its data is shown at once.
  void SetSource(Ref<Component> source);
  /// Asks for everything anew. A source may call it while it fills a cell: it then comes
  /// right after.
  void Reload();
  /// For the source: one that is free, or a copy of the model, which is never
  /// shown itself.
  Ref<RecyclingCell> TakeCell(RecyclingCell& model);
  /// For a source that makes its cells itself: one of those that is free. None when it has to make another.
  Ref<RecyclingCell> TakeFree() { return TakeFree(0); }
  /// The cell index of the first cell that is kept; -1 without any.
  int FirstLive() const { return cells_.empty() ? -1 : first_; }

 protected:
  RecyclingSource* Source() const { return dynamic_cast<RecyclingSource*>(source_.Get()); }
  virtual Ref<Node> CellParent() const = 0;
  virtual void Place(RecyclingCell& cell) = 0;
  virtual void LoadAnew() = 0;

  /// Keeps the cells from `first` up to, but without `end`.
  void Keep(int first, int end);
  void PlaceAll();
  /// Every cell stands for the one that many places further on.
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
  /// A reload that had to wait is due, or runs now.
  bool isReloadDue_ = false;
  bool isReloadingLate_ = false;
};

}  // namespace tansy
