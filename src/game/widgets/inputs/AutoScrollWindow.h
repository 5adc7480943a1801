#pragma once

#include <cstdint>

#include "base/Delegate.h"
#include "base/EnumNames.h"
#include "engine/core/SceneObject.h"

namespace tansy {

/// A window on an endless row of cells. The cells are its children and have the same size. A cell that leaves
/// the window at one end is moved to the other end. The row is dragged by the player or scrolls
/// automatically. It always stops with a cell at the window's pivot.
class AutoScrollWindow : public Component {
 public:
  enum class Axis : int32_t { Vertical, Horizontal };

  int32_t CurrentIndex() const { return m_index; }
  int32_t CellCount() const { return static_cast<int32_t>(GetNode().ChildCount()); }

  /// Scrolls to a cell. After the last cell, the row continues with the first. Does nothing while the row is
  /// scrolling to a cell.
  virtual void MoveToIndex(int32_t ind);
  /// Adds a cell at the end of the row.
  virtual void AddChild(Ref<Rect> t);
  /// Ends a drag and scrolls to the nearest cell. Unused by this game.
  void ClearCurrentStep();
  /// Restarts the waiting time before the next automatic movement.
  void ClearTime() { currTimeDelta = 0; }
  /// Returns the child at this index. Returns null if there is none, or if it isn't an object of the
  /// interface.
  static Ref<Rect> GetChild(const Node& parent, int32_t index);
  /// Returns the part of a movement in the direction of the row.
  Vec2 CalculateOffset(Vec2 delta) const;

  void OnCreate() override;
  /// Rearranges the cells and switches automatic scrolling on.
  void OnActivate() override;
  void OnFrame() override;
  void OnDragBegin(PointerEvent& event) override;
  void OnDragMove(PointerEvent& event) override;
  void OnDragEnd(PointerEvent& event) override;
  void OnDragCancel() override { m_Dragging = false; }

  Vec2 CellSize{0, 0}, Spacing{0, 0};
  Axis MoveAxis = Axis::Vertical;
  /// Duration of scrolling to a cell, in sixtieths of a second.
  int32_t TweenStepCount = 10;
  /// Whether the row scrolls automatically. The player's first drag switches this off.
  bool AutoLoop = false;
  /// Seconds between two automatic movements.
  float LoopSpace = 1;
  /// Number of cells that an automatic movement scrolls. If negative, the row scrolls backwards.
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
  /// Returns -1 if there is a gap before the first cell, 1 if there is a gap after the last cell, otherwise
  /// 0.
  virtual int32_t GetBoundaryState() const;
  /// Closes the gap that `GetBoundaryState` has reported, with the cell from the other end of the row.
  virtual void LoopCell(int32_t dir);
  /// Returns the distance from the window's pivot to the cell that will stop there.
  virtual Vec2 CalcCorrectDeltaPos();
  virtual void TweenToCorrect(Vec2 delta);

 private:
  float Along(Vec2 v) const { return MoveAxis == Axis::Horizontal ? v.x : v.y; }
  float Pitch() const { return Along(CellSize + Spacing); }
  /// Returns the position that is `cells` cells after the given cell.
  Vec3 PlaceAfter(const Node& cell, float cells) const;
  bool MayDrag(const PointerEvent& event) const;
  void StopGliding();
  void Glide(Vec2 offset);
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
  /// Whether the last drag went in the positive direction. Reset when the row starts to scroll to a cell.
  bool isRight = false;
  /// Length of the last drag. Reset when the row starts to scroll to a cell.
  float distance = 0;
};
ENUM_NAMES(AutoScrollWindow::Axis, Vertical, Horizontal)

}  // namespace tansy
