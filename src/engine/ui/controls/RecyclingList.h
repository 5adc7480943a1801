#pragma once

#include <limits>

#include "base/Delegate.h"
#include "engine/ui/controls/RecyclingView.h"
#include "engine/ui/controls/ScrollView.h"

namespace tansy {

/// How a list jumps to a cell, and where in the view the cell lies afterwards.
struct ListJump : Jump {
  /// The point of the view to which the jump brings the cell: 0 is the beginning of the view, 1 its end.
  float viewShare = 0;
  /// The point of the cell that is moved to `viewShare`: 0 is the beginning of the cell, 1 its end.
  float cellShare = 0;
  /// Whether the gap after the cell counts as part of the cell when `cellShare` is applied.
  bool withSpacing = true;
  /// The highest average speed of an animated jump, in units per second. A long jump takes longer than
  /// `seconds` to keep to it.
  float fastest = std::numeric_limits<float>::infinity();
};

/// A list of any length in the ScrollView on the same object, along its scroll axis.
/// Only the cells near the visible part exist. A reload returns to the beginning.
class RecyclingList final : public RecyclingView {
 public:
  /// Raised when the list comes to rest after the player has scrolled it.
  Multicast<> ScrollingStopped;
  /// Raised at the end of a jump that was animated.
  Multicast<> AnimationStopped;

  /// Scrolls to the cell that shows the entry `dataIndex`. If the list loops, it scrolls in the shorter
  /// direction.
  void JumpTo(int dataIndex, ListJump how = {});
  bool IsJumping() const { return jumpRoutine_.IsRunning(); }
  /// Returns the data index of the first visible cell, or -1 if the list is empty.
  int FirstVisible() const;

  void SetSpacing(float spacing) { spacing_ = spacing; }
  /// Sets whether the list loops, so that the first cell follows after the last one. Takes effect with the
  /// next reload, as does a new spacing.
  void SetLoops(bool on) { loops_ = on; }
  /// Makes `FirstVisible` skip a cell if no more than `units` of it are still visible.
  void SetStartBias(float units) { startBias_ = units; }

  void OnCreate() override;

  HAS_MEMBERS(RecyclingList)

 protected:
  Ref<Node> CellParent() const override { return View().Content(); }
  void Place(RecyclingCell& cell) override;
  void LoadAnew() override;

 private:
  ScrollView& View() const { return *Get<ScrollView>(); }
  Axis ScrollAxis() const { return View().Scrolls(Axis::Vertical) ? Axis::Vertical : Axis::Horizontal; }
  float Length() const { return starts_.empty() ? 0 : starts_.back(); }
  float StartOf(int place) const;
  int PlaceAt(float units) const;
  void Update();
  /// Returns how often the data has to be repeated so that a looping list never shows an end.
  int RoundsOfLoop() const;
  void ReturnToMiddle();
  Routine Glide(float seconds, Easing::Function ease);

  float spacing_ = 0;
  bool loops_ = false;
  float startBias_ = 0;

  /// The position of each cell in the content, in units. The last entry is the end of the last cell,
  /// including the gap after it.
  std::vector<float> starts_;
  /// How often the data is repeated in the content. 1 unless the list loops.
  int rounds_ = 1;
  float jumpFrom_ = 0;
  float jumpTo_ = 0;
  RoutineHandle jumpRoutine_;
};

}  // namespace tansy
