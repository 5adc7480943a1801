#pragma once

#include "base/Delegate.h"
#include "engine/ui/controls/RecyclingView.h"

namespace tansy {

/// Shows data one after another without laying it out: each cell is told where it
/// stands between the view's beginning and its end, and looks accordingly. The
/// selected one comes to rest in the middle.
class Carousel : public RecyclingView {
 public:
  /// The cell that a swipe or a scroll heads for changed.
  Multicast<int> Selected;

  void ScrollTo(int dataIndex, Jump how = {});
  int SelectedIndex() const { return selected_; }
  /// In cells: 1.5 is halfway between the second and the third.
  float Position() const { return position_; }

  void SetLoops(bool on) { loops_ = on; }

  void OnDragBegin(PointerEvent& event) override;
  void OnDragMove(PointerEvent& event) override;
  void OnDragEnd(PointerEvent& event) override;
  void OnDragCancel() override { Rest(); }

  HAS_MEMBERS(Carousel)

 protected:
  Ref<Node> CellParent() const override { return GetNode(); }
  void Place(RecyclingCell& cell) override;
  void LoadAnew() override;

 private:
  void MoveTo(float position);
  void Select(int dataIndex);
  void Rest();
  Routine Glide(float target, float seconds, Easing::Function ease);

  /// How many cells lie between the middle and either end.
  float Reach() const;

  /// How far apart two cells stand, as a share of the view.
  float interval_ = 0.5f;
  bool vertical_ = false;
  bool loops_ = false;

  float position_ = 0;
  int selected_ = -1;
  /// In cells, the latest movement counting most.
  float swiped_ = 0;
  RoutineHandle gliding_;
};

}  // namespace tansy
