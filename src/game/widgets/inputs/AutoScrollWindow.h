#pragma once

#include <cstdint>

#include "base/Delegate.h"
#include "base/EnumNames.h"
#include "engine/core/SceneObject.h"

namespace tansy {

/// A carousel: a window through which the player sees a part of an endless row of cells. The cells are its
/// children and have the same size. A cell that leaves the window at one end of the row is moved to the other
/// end. The player can drag the row, and it also scrolls automatically. It always stops with a cell at the
/// window's pivot.
class AutoScrollWindow : public Component {
 public:
  enum class Axis : int32_t { Vertical, Horizontal };

  int32_t CurrentIndex() const { return m_index; }
  int32_t CellCount() const { return static_cast<int32_t>(GetNode().ChildCount()); }

  /// Scrolls to the cell with this index. Does nothing if the row is already scrolling to a cell.
  virtual void MoveToIndex(int32_t ind);
  /// Adds a cell at the end of the row.
  virtual void AddChild(Ref<Rect> t);
  /// Ends a drag and scrolls to the nearest cell. Unused by this game.
  void ClearCurrentStep();
  /// Sets the time since the last automatic movement to 0, so that the next one happens `LoopSpace` seconds
  /// from now.
  void ClearTime() { currTimeDelta = 0; }
  /// Returns the child at this index. Returns null if there is none, or if it isn't a UI object.
  static Ref<Rect> GetChild(const Node& parent, int32_t index);
  /// Returns the part of a movement that goes along the row: only its `x` for a horizontal row, only its `y`
  /// for a vertical row.
  Vec2 CalculateOffset(Vec2 delta) const;

  void OnCreate() override;
  /// Places the cells next to each other and switches automatic scrolling on.
  void OnActivate() override;
  void OnFrame() override;
  void OnDragBegin(PointerEvent& event) override;
  void OnDragMove(PointerEvent& event) override;
  void OnDragEnd(PointerEvent& event) override;
  void OnDragCancel() override { m_Dragging = false; }

  Vec2 CellSize{0, 0}, Spacing{0, 0};
  Axis MoveAxis = Axis::Vertical;
  /// How long it takes to scroll to a cell, in sixtieths of a second.
  int32_t TweenStepCount = 10;
  /// Whether the row scrolls automatically. The player's first drag switches this off.
  bool AutoLoop = false;
  /// Seconds between two automatic movements.
  float LoopSpace = 1;
  /// Number of cells by which the row scrolls in each automatic movement. If negative, the row scrolls
  /// backwards.
  int32_t LoopDir = 1;
  /// Whether the player may drag the row.
  bool Drag = true;
  Delegate<int32_t> OnIndexChange;
  /// Called with the index of the current cell when the row has stopped.
  Delegate<int32_t> OnRest;

  HAS_MEMBERS(AutoScrollWindow)

 protected:
  virtual bool EnsureListCanAdjust() { return !m_Dragging && ContentIsLongerThanRect(); }
  virtual bool ContentIsLongerThanRect();
  /// Returns on which side of the window a cell is missing: -1 before the first cell, 1 after the last cell,
  /// 0 if the cells fill the window.
  virtual int32_t GetBoundaryState() const;
  /// Closes a gap by moving a cell from the other end of the row. `dir` is the result of `GetBoundaryState`.
  virtual void LoopCell(int32_t dir);
  /// Chooses the cell at which the row will stop, and returns its distance from the window's pivot.
  virtual Vec2 CalcCorrectDeltaPos();
  virtual void TweenToCorrect(Vec2 delta);

 private:
  float Along(Vec2 v) const { return MoveAxis == Axis::Horizontal ? v.x : v.y; }
  float Pitch() const { return Along(CellSize + Spacing); }
  /// Returns the position that is `cells` cells after the given cell.
  Vec3 PlaceAfter(const Node& cell, float cells) const;
  bool MayDrag(const PointerEvent& event) const;
  void StopGliding();
  void StartGliding(Vec2 offset);
  void ReadIndex();

  Ref<Rect> header;
  bool m_Dragging = false;
  bool m_IsNormalizing = false;
  Vec2 m_CurrentPos{0, 0};
  float m_currentStep = 0;
  Vec2 m_PrePos{0, 0}, onBeginPos{0, 0};
  int32_t m_index = 0, m_preIndex = 0;
  bool contentCheckCache = true;
  float currTimeDelta = 0;
  /// Whether the last drag went to the right or upwards. Reset when the row starts to scroll to a cell.
  bool isRight = false;
  /// Length of the last drag; negative if it went to the left or downwards. Reset when the row starts to
  /// scroll to a cell.
  float distance = 0;
};
ENUM_NAMES(AutoScrollWindow::Axis, Vertical, Horizontal)

}  // namespace tansy
