#pragma once

#include "base/Delegate.h"
#include "engine/ui/controls/RecyclingView.h"
#include "engine/ui/controls/ScrollView.h"

namespace tansy {

/// Where a list stands after a jump.
struct ListJump : Jump {
  /// The point of the view, 0 its beginning and 1 its end, at which the point of
  /// the cell, counted alike, will lie.
  float viewShare = 0;
  float cellShare = 0;
  /// Whether the gap after the cell counts as a part of it.
  bool withSpacing = true;
};

/// A list of thousands of data in a scroll view on the same object, along its axis.
/// Only the cells near the view exist. A reload begins at the top.
class RecyclingList final : public RecyclingView {
 public:
  /// The player's scrolling came to rest; a jump that took time ended.
  Multicast<> ScrollingStopped;
  Multicast<> AnimationStopped;

  /// To the nearest such cell where the list goes round.
  void JumpTo(int dataIndex, ListJump how = {});
  bool IsJumping() const { return jumping_.IsRunning(); }
  /// The data index of the first cell that is seen; -1 without any.
  int FirstVisible() const;

  void SetSpacing(float spacing) { spacing_ = spacing; }
  /// After the last cell comes the first. Holds from the next reload on, like the spacing.
  void SetLoops(bool on) { loops_ = on; }
  /// How many units of a cell may be seen without it counting as the first visible one.
  void SetStartBias(float units) { startBias_ = units; }

  void OnCreate() override;

  HAS_MEMBERS(RecyclingList)

 protected:
  Ref<Node> CellParent() const override { return View().Content(); }
  void Place(RecyclingCell& cell) override;
  void LoadAnew() override;

 private:
  ScrollView& View() const { return *Get<ScrollView>(); }
  Axis Line() const { return View().Scrolls(Axis::Vertical) ? Axis::Vertical : Axis::Horizontal; }
  float Length() const { return starts_.empty() ? 0 : starts_.back(); }
  float StartOf(int place) const;
  int PlaceAt(float units) const;
  void Update();
  /// So many that a loop never shows an end.
  int RoundsOfLoop() const;
  void GoRound();
  Routine Glide(float seconds, Easing::Function ease);

  float spacing_ = 0;
  bool loops_ = false;
  float startBias_ = 0;

  /// Where each cell begins, with its gap, and where the last one ends.
  std::vector<float> starts_;
  /// How often the data stands in the content, so that there always is a next cell.
  int rounds_ = 1;
  float jumpFrom_ = 0;
  float jumpTo_ = 0;
  RoutineHandle jumping_;
};

}  // namespace tansy
