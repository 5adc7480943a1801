#pragma once

#include "base/Delegate.h"
#include "engine/ui/controls/RecyclingView.h"

namespace tansy {

/// Shows any number of entries in a row, with the selected one in the middle. The carousel does
/// not place its cells: it tells each cell its position in the view, and the cell arranges itself.
class Carousel : public RecyclingView {
 public:
  /// Raised with the data index when another entry is selected, by a swipe, ScrollTo or a reload. The cell
  /// of this entry may still be moving to the middle.
  Multicast<int> Selected;

  void ScrollTo(int dataIndex, Jump how = {});
  int SelectedIndex() const { return selected_; }
  /// The position of the view's middle, in cells: 1.5 is halfway between the second and the third cell.
  float Position() const { return position_; }

  void SetLoops(bool on) { loops_ = on; }

  void OnDragBegin(PointerEvent& event) override;
  void OnDragMove(PointerEvent& event) override;
  void OnDragEnd(PointerEvent& event) override;
  void OnDragCancel() override { SnapToCell(); }

  HAS_MEMBERS(Carousel)

 protected:
  Ref<Node> CellParent() const override { return GetNode(); }
  void Place(RecyclingCell& cell) override;
  void LoadAnew() override;

 private:
  void MoveTo(float position);
  void Select(int dataIndex);
  void SnapToCell();
  Routine Glide(float target, float seconds, Easing::Function ease);

  /// Returns the number of cells between the middle of the view and either end.
  float CellsToEdge() const;

  /// The distance between two cells, as a fraction of the view's length.
  float interval_ = 0.5f;
  bool vertical_ = false;
  bool loops_ = false;

  float position_ = 0;
  int selected_ = -1;
  /// How far the finger has moved in the last few frames, in cells. If this is a lot when the finger lifts,
  /// the carousel moves on by one more cell.
  float swipeDistance_ = 0;
  RoutineHandle glideRoutine_;
};

}  // namespace tansy
